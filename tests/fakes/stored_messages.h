#pragma once

#include "core/database/local_database.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <algorithm>

// Returns the stored messages of one conversation, sorted by id.
inline Task<std::vector<StoredChatMessage>> loadStoredMessages(
    const std::shared_ptr<LocalDatabase>& database, const Interlocutor& interlocutor)
{
    return database->read([interlocutor](SqlConnection& connection) {
        auto messages = selectMessages<IncomingMessageEntityTable>(
            connection, "WHERE " + incomingFrom(interlocutor), interlocutor.id);
        std::ranges::move(selectMessages<SentMessageEntityTable>(
                              connection, "WHERE " + sentTo(interlocutor), interlocutor.id),
            std::back_inserter(messages));
        std::ranges::sort(
            messages, {}, [](const auto& message) { return chatMessage(message).messageId; });
        return messages;
    });
}

// Stores messages in the same way as a page of the history.
inline Task<> storeHistoryMessages(const std::shared_ptr<LocalDatabase>& database,
    const std::vector<IncomingChatMessage>& incoming, const std::vector<SentChatMessage>& sent)
{
    QList<StoredChatMessage> messages(incoming.begin(), incoming.end());
    messages.append({sent.begin(), sent.end()});
    return database->write(
        [messages](SqlConnection& connection) { insertMissingMessages(connection, messages); });
}

// Returns null if the message isn't stored.
inline Task<std::optional<bool>> isIncomingMessageRead(
    const std::shared_ptr<LocalDatabase>& database, const QString& messageId)
{
    return database->read([messageId](SqlConnection& connection) {
        return connection.first<bool>(
            "SELECT is_read FROM incoming_message_entity WHERE message_id = ? LIMIT 1", messageId);
    });
}
