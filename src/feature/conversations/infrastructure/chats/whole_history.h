#pragma once

#include "core/database/tables/chat_tables.h"
#include "feature/conversations/domain/conversation_history_repository.h"

// How far down a conversation is stored without a gap. Nothing while its history hasn't been asked
// for.
std::optional<WholeHistoryEntityData> wholeHistoryOf(
    SqlConnection& connection, const Interlocutor& interlocutor);

// While `isFollowed`, what is newer than the page arrives by itself.
void storeNewestPage(SqlConnection& connection, const Interlocutor& interlocutor,
    const LastMessagesResult& page, bool isFollowed);
// An empty page says that the conversation begins at the reference.
void storeOlderPage(SqlConnection& connection, const Interlocutor& interlocutor,
    const HistoryReference& reference, const LastMessagesResult& page);

// Whether only an older page tells what lies below the newest one. One of calls says nothing, and a
// short one may be all that is left of a conversation that was removed on another device.
bool isDoubtfulEnd(
    SqlConnection& connection, const Interlocutor& interlocutor, const LastMessagesResult& newest);

// False, and nothing stored, when there may be a gap above the part.
bool storeIfItMeets(
    SqlConnection& connection, const Interlocutor& interlocutor, const LastMessagesResult& part);

// From here on texts may be missed.
void endFollowing(SqlConnection& connection);

// Called before all messages are removed that the temporary table "kept_message" doesn't name.
void endHistoriesAboveRemoved(SqlConnection& connection);
