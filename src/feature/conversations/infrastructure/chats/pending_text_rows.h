#pragma once

#include "core/database/tables/chat_tables.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/pending_texts.h"

// In the order of writing.
std::vector<UnsentTextEntityData> readUnsentTexts(SqlConnection& connection);

void storeUnsentText(SqlConnection& connection, const PendingText& text);

// Called before texts are sent, because from then on the history may contain them. Stores and
// returns the newest message id known at that moment.
QString storeNewestKnownId(SqlConnection& connection, const QList<qint64>& ids);

// The earliest time that the server can have given to a text, if its clock is up to two minutes
// behind.
QDateTime earliestArrival(const QDateTime& writtenAt);

void removeUnsentText(SqlConnection& connection, qint64 id);

// Stores a refused text, which the composer of its chat then shows again. If the text's id isn't
// higher than all stored ids, the text gets a new one.
void storeRefusedText(SqlConnection& connection, const RefusedText& refused);

// Finds texts that arrived although their acknowledgement was lost, stores them as sent and returns
// their ids. A message from the history matches a text if it has the same content, is newer than
// the id stored before sending and matches no other text.
QList<qint64> finishArrivedTexts(
    SqlConnection& connection, const std::vector<UnsentTextEntityData>& texts);
