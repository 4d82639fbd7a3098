/*
 * Carries out the reading and storing of chat messages as tasks on the database. A batch of
 * arrived messages is handled in one write: each is stored with its conversation's entry, those
 * that fail are left out of the result, and the last received one sets the newest message id. Open
 * conversations are registered through weak references, so that clearing older messages can be
 * told which ones they are.
 */
#include "feature/conversations/domain/message_repository.h"

#include "core/database/session/newest_message.h"
#include "core/database/tables/chat_tables.h"
#include "core/log/log.h"
#include "feature/conversations/infrastructure/chats/chat_window_query.h"
#include "feature/conversations/infrastructure/chats/read_mark_rows.h"
#include "feature/conversations/infrastructure/clear_older_messages.h"
#include "feature/conversations/infrastructure/last_conversation_rows.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <algorithm>
#include <ranges>

// Whether the message was read before, on this or another device. The read state of a message from
// the history (sequence number -1) doesn't count: the history marks all messages as read.
static bool isRead(
    SqlConnection& connection, const IncomingChatMessage& message, const QString& ownNumber)
{
    // A read mark covers the messages up to it: with the mark at "0005", message "0004" counts as
    // read and "0006" doesn't. The stored flag matters when a message is delivered again, because
    // its row will be replaced.
    return message.isRead
        || lastReadMessageId(connection, message.interlocutor, ownNumber) >= message.messageId
        || connection
               .first<bool>("SELECT is_read FROM incoming_message_entity WHERE conversation_id = ? "
                            "AND message_id = ? AND sequence_number <> -1",
                   message.conversationId, message.messageId)
               .value_or(false);
}

// For a text sent from another device, or from this one if its acknowledgement was lost. Sequence
// number -1 lets a pending text match it, as with messages from the history. If a history page was
// faster, this replaces its row, whose text lacks markup.
static void insertSentElsewhere(SqlConnection& connection, SentChatMessage message)
{
    // The number that came with the message is dropped: an existing row keeps its own, say 17, and
    // a new row gets -1.
    message.sequenceNumber = connection
                                 .first<qint64>("SELECT sequence_number FROM sent_message_entity "
                                                "WHERE conversation_id = ? AND message_id = ?",
                                     message.conversationId, message.messageId)
                                 .value_or(-1);
    insertMessage(connection, message);
}

static LastConversation conversationOf(const ChatMessage& message)
{
    return {message.conversationId, message.interlocutor, message.timestamp};
}

WatchedQuery<ChatWindow> MessageRepository::watchWindow(Interlocutor interlocutor, QString around)
{
    // A change in one of these tables runs the query again, so a table that readChatWindow uses
    // must be listed here, or the window goes stale.
    const TableNames tables{IncomingMessageEntityTable::name(), SentMessageEntityTable::name(),
        AttachmentEntityTable::name(), ReadMessageEntityTable::name(),
        WholeHistoryEntityTable::name()};
    return m_database->watch(tables, [=](SqlConnection& connection) {
        return readChatWindow(connection, interlocutor, around);
    });
}

Task<bool> MessageRepository::hasInWindow(Interlocutor interlocutor, QString messageId)
{
    return m_database->read([=](SqlConnection& connection) {
        // Uses the same query as watchWindow, so the answer agrees with what a window around this
        // message would contain.
        const ChatWindow window = readChatWindow(connection, interlocutor, messageId);
        return std::ranges::find(window.messages, messageId, messageIdOf) != window.messages.end();
    });
}

Subscription MessageRepository::keepOpen(const Interlocutor& interlocutor)
{
    // The returned subscription keeps this object alive, while m_open can only observe it. Opening
    // a conversation twice makes two entries, so it stays open until both subscriptions end.
    const auto open = std::make_shared<Interlocutor>(interlocutor);
    // Nothing removes an entry when its subscription ends, so expired ones are cleared out here.
    std::erase_if(m_open, [](const auto& former) { return former.expired(); });
    m_open.push_back(open);
    return Subscription(open);
}

Task<> MessageRepository::clearOlderMessages()
{
    // The open conversations are copied before the task starts, so the database function doesn't
    // touch m_open.
    QList<Interlocutor> open;
    for (const auto& weak : m_open) {
        if (const auto interlocutor = weak.lock())
            open.append(*interlocutor);
    }
    return m_database->write(
        [open](SqlConnection& connection) { ::clearOlderMessages(connection, open); });
}

static bool isInserted(
    SqlConnection& connection, const StoredChatMessage& message, const QString& ownNumber)
{
    // A plain failure concerns this message alone, so it is logged and the rest of the batch goes
    // on. Other kinds of error are thrown on and end the whole write.
    try {
        if (const auto* received = std::get_if<IncomingChatMessage>(&message)) {
            IncomingChatMessage arrived = *received;
            // Must come before the insertion, which replaces the row that holds the earlier read
            // flag.
            arrived.isRead = isRead(connection, arrived, ownNumber);
            insertMessage(connection, arrived);
        } else {
            insertSentElsewhere(connection, std::get<SentChatMessage>(message));
        }
        storeLastConversation(connection, conversationOf(chatMessage(message)));
        return true;
    } catch (const DatabaseError& error) {
        if (error.kind != DatabaseError::Kind::failed)
            throw;
        logError(QStringLiteral("A text can't be stored"), error);
        return false;
    }
}

Task<std::vector<StoredChatMessage>> MessageRepository::storeArrivedMessages(
    std::vector<StoredChatMessage> messages)
{
    return m_database->write(
        [messages = std::move(messages), ownNumber = m_ownNumber](SqlConnection& connection) {
            std::vector<StoredChatMessage> stored;
            // The predicate does the storing itself, in the order of arrival; only messages for
            // which it succeeded are copied.
            std::ranges::copy_if(
                messages, std::back_inserter(stored), [&](const StoredChatMessage& message) {
                    return isInserted(connection, message, ownNumber);
                });
            // Only received messages set the id: texts sent from other devices may overtake them.
            const auto isIncoming = [](const auto& message) {
                return std::holds_alternative<IncomingChatMessage>(message);
            };
            // Searches from the end: after received A, received B and sent C, the id of B is
            // stored. If no received message was stored, the former id remains.
            const auto last = std::ranges::find_if(stored | std::views::reverse, isIncoming);
            if (last != stored.rend())
                storeNewestMessageId(connection, chatMessage(*last).messageId);
            return stored;
        });
}

Task<> MessageRepository::storeSentMessage(SentChatMessage message)
{
    // The :: is needed, since the bare name would mean this method instead of the function that
    // works on the connection.
    co_await m_database->writeWhenPossible(
        [message = std::move(message)](
            SqlConnection& connection) { ::storeSentMessage(connection, message); });
}
