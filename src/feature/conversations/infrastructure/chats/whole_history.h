#pragma once

#include "core/database/tables/chat_tables.h"
#include "feature/conversations/domain/conversation_history_repository.h"

// The part of a conversation that is stored without a gap; null until its history was fetched.
std::optional<WholeHistoryEntityData> wholeHistoryOf(
    SqlConnection& connection, const Interlocutor& interlocutor);

// `isFollowed`: the server sends all messages newer than the page by itself.
void storeNewestPage(SqlConnection& connection, const Interlocutor& interlocutor,
    const LastMessagesResult& page, bool isFollowed);
// An empty page means that the conversation begins at `reference`.
void storeOlderPage(SqlConnection& connection, const Interlocutor& interlocutor,
    const HistoryReference& reference, const LastMessagesResult& page);

// Whether the page before the newest one must be fetched to know what precedes it. The newest page
// may contain only calls. If it is short, it may be all that is left of a conversation that was
// removed on another device.
bool needsOlderPage(
    SqlConnection& connection, const Interlocutor& interlocutor, const LastMessagesResult& newest);

// Returns false and stores nothing if there may be a gap between `part` and the stored messages.
bool storeIfAdjacent(
    SqlConnection& connection, const Interlocutor& interlocutor, const LastMessagesResult& part);

// Records that new messages may be missed from now on, because the connection has changed.
void endFollowing(SqlConnection& connection);

// Called before all messages that aren't listed in the temporary table "kept_message" are deleted.
// Each stored history then begins after its newest deleted message.
void shortenHistories(SqlConnection& connection);
