#pragma once

#include "core/database/tables/chat_tables.h"
#include "feature/conversations/domain/message_draft_repository.h"
#include "feature/conversations/domain/pending_texts.h"

// In the order of writing.
std::vector<UnsentTextEntityData> readUnsentTexts(SqlConnection& connection);

void storeUnsentText(SqlConnection& connection, const PendingText& text);

// Called before texts go out: from here on the history may have them. Returns the newest id that is
// known now.
QString noteGoingOut(SqlConnection& connection, const QList<qint64>& ids);

// The earliest time that the server can have given to a text. The two clocks may differ a bit.
QDateTime earliestArrival(const QDateTime& writtenAt);

void removeUnsentText(SqlConnection& connection, qint64 id);

// Gives the text back to its writer, under its own id: to the composer of its chat, now or when
// that is opened next.
void storeRefusedText(SqlConnection& connection, const RefusedText& refused);

// Ends the texts that have arrived although the server's answer hasn't: each own message in the
// stored history that came after a text went out, has its words and isn't another one stands for
// one text. Returns the ids of those texts.
QList<qint64> endArrivedTexts(
    SqlConnection& connection, const std::vector<UnsentTextEntityData>& texts);
