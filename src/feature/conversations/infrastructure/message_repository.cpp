#include "feature/conversations/domain/message_repository.h"

#include "core/database/newest_message.h"
#include "core/log/log.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <algorithm>
#include <ranges>

static void insertAttachments(SqlConnection& connection,
    const QList<MessageAttachment>& attachments, const QString& messageId)
{
    for (const MessageAttachment& attachment : attachments) {
        AttachmentEntityTable::insert(connection,
            AttachmentEntityCompanion{
                .link = attachment.content,
                .messageId = messageId,
                .peekType = attachment.kind,
            },
            OnConflict::replace);
    }
}

static void insert(SqlConnection& connection, const IncomingChatMessage& message)
{
    auto companion = incomingMessageToCompanion(message);
    const auto wasRead = connection.first<bool>(
        "SELECT is_read FROM incoming_message_entity WHERE conversation_id = ? AND message_id = ?",
        message.conversationId, message.messageId);
    companion.isRead = message.isRead || wasRead.value_or(false);
    IncomingMessageEntityTable::insert(connection, companion, OnConflict::replace);
    insertAttachments(connection, message.attachments, message.messageId);
}

static void insert(SqlConnection& connection, const SentChatMessage& message)
{
    SentMessageEntityTable::insert(
        connection, sentMessageToCompanion(message), OnConflict::replace);
    insertAttachments(connection, message.attachments, message.messageId);
}

static LastConversation conversationOf(const ChatMessage& message)
{
    return {message.conversationId, message.interlocutor, message.timestamp};
}

static QList<MessageAttachment> attachmentsOf(SqlConnection& connection, const QString& messageId)
{
    QList<MessageAttachment> attachments;
    for (const auto& row :
        AttachmentEntityTable::select(connection, "WHERE message_id = ?", messageId))
        attachments.append({.content = row.link, .kind = row.peekType});
    return attachments;
}

void MessageRepository::addPendingMessage(OutgoingTextMessage message)
{
    m_pending.push_back(std::move(message));
}

std::vector<OutgoingTextMessage> MessageRepository::pendingMessagesOf(
    const Interlocutor& interlocutor) const
{
    std::vector<OutgoingTextMessage> found;
    std::ranges::copy_if(m_pending, std::back_inserter(found),
        [&](const auto& message) { return message.interlocutor == interlocutor; });
    return found;
}

std::optional<OutgoingTextMessage> MessageRepository::findPendingMessage(
    qint64 sequenceNumber) const
{
    const auto found
        = std::ranges::find(m_pending, sequenceNumber, &OutgoingTextMessage::sequenceNumber);
    return found == m_pending.end() ? std::nullopt : std::optional(*found);
}

Task<std::vector<StoredChatMessage>> MessageRepository::loadStoredMessages(
    Interlocutor interlocutor)
{
    return m_database->read([interlocutor](SqlConnection& connection) {
        std::vector<StoredChatMessage> messages;
        for (const auto& row : IncomingMessageEntityTable::select(
                 connection, "WHERE " + incomingFrom(interlocutor), interlocutor.id)) {
            messages.emplace_back(
                incomingRowToMessage(row, attachmentsOf(connection, row.messageId)));
        }
        for (const auto& row : SentMessageEntityTable::select(
                 connection, "WHERE " + sentTo(interlocutor), interlocutor.id))
            messages.emplace_back(sentRowToMessage(row, attachmentsOf(connection, row.messageId)));
        std::ranges::sort(messages, {},
            [](const StoredChatMessage& message) { return chatMessage(message).messageId; });
        return messages;
    });
}

WatchedQuery<std::optional<StoredChatMessage>> MessageRepository::watchLastMessage(
    Interlocutor interlocutor)
{
    const TableNames tables{IncomingMessageEntityTable::name(), SentMessageEntityTable::name(),
        AttachmentEntityTable::name()};
    return m_database->watch(
        tables, [interlocutor](SqlConnection& connection) -> std::optional<StoredChatMessage> {
            const auto incoming = IncomingMessageEntityTable::select(connection,
                "WHERE " + incomingFrom(interlocutor) + " ORDER BY message_id DESC LIMIT 1",
                interlocutor.id);
            const auto sent = SentMessageEntityTable::select(connection,
                "WHERE " + sentTo(interlocutor) + " ORDER BY message_id DESC LIMIT 1",
                interlocutor.id);
            if (incoming.empty() && sent.empty())
                return std::nullopt;
            if (sent.empty() || (!incoming.empty() && incoming[0].messageId > sent[0].messageId)) {
                return incomingRowToMessage(
                    incoming[0], attachmentsOf(connection, incoming[0].messageId));
            }
            return sentRowToMessage(sent[0], attachmentsOf(connection, sent[0].messageId));
        });
}

static bool isInserted(SqlConnection& connection, const StoredChatMessage& message)
{
    try {
        std::visit([&](const auto& arrived) { insert(connection, arrived); }, message);
        storeLastConversation(connection, conversationOf(chatMessage(message)));
        return true;
    } catch (const DatabaseError& error) {
        if (error.kind != DatabaseError::Kind::failed)
            throw;
        logError(QStringLiteral("MessageRepository: a text can't be stored"), error);
        return false;
    }
}

Task<std::vector<StoredChatMessage>> MessageRepository::storeArrivedMessages(
    std::vector<StoredChatMessage> messages)
{
    return m_database->write([messages = std::move(messages)](SqlConnection& connection) {
        std::vector<StoredChatMessage> stored;
        std::ranges::copy_if(messages, std::back_inserter(stored),
            [&](const StoredChatMessage& message) { return isInserted(connection, message); });
        // What the user sends elsewhere may overtake texts that are still to come.
        const auto isIncoming = [](const auto& message) {
            return std::holds_alternative<IncomingChatMessage>(message);
        };
        const auto last = std::ranges::find_if(stored | std::views::reverse, isIncoming);
        if (last != stored.rend())
            storeNewestMessageId(connection, chatMessage(*last).messageId);
        return stored;
    });
}

Task<> MessageRepository::storeIncomingMessage(IncomingChatMessage message)
{
    co_await storeArrivedMessages({std::move(message)});
}

Task<> MessageRepository::storeSentMessage(SentChatMessage message)
{
    co_await m_database->write([&message](SqlConnection& connection) {
        insert(connection, message);
        storeLastConversation(connection, conversationOf(message));
    });
    std::erase_if(m_pending, [&](const OutgoingTextMessage& pending) {
        return pending.interlocutor.id == message.interlocutor.id
            && pending.sequenceNumber == message.sequenceNumber;
    });
}

Task<> MessageRepository::storeHistoryMessages(
    std::vector<IncomingChatMessage> incoming, std::vector<SentChatMessage> sent)
{
    return m_database->write(
        [incoming = std::move(incoming), sent = std::move(sent)](SqlConnection& connection) {
            for (const IncomingChatMessage& message : incoming) {
                IncomingMessageEntityTable::insert(
                    connection, incomingMessageToCompanion(message), OnConflict::ignore);
                insertAttachments(connection, message.attachments, message.messageId);
            }
            for (const SentChatMessage& message : sent)
                insert(connection, message);
        });
}

Task<> MessageRepository::saveAttachments(QList<MessageAttachment> attachments, QString messageId)
{
    return m_database->write(
        [=](SqlConnection& connection) { insertAttachments(connection, attachments, messageId); });
}

Task<> MessageRepository::markIncomingMessageRead(Interlocutor interlocutor, QString messageId)
{
    return m_database->write([=](SqlConnection& connection) {
        connection.execute(
            "UPDATE incoming_message_entity SET is_read = 1 WHERE message_id = ? AND "
                + incomingFrom(interlocutor),
            messageId, interlocutor.id);
    });
}

Task<> MessageRepository::markConversationMessagesRead(Interlocutor interlocutor)
{
    return m_database->write([=](SqlConnection& connection) {
        connection.execute("UPDATE incoming_message_entity SET is_read = 1 WHERE is_read = 0 AND "
                + incomingFrom(interlocutor),
            interlocutor.id);
    });
}

Task<std::optional<bool>> MessageRepository::isIncomingMessageRead(QString messageId)
{
    return m_database->read([=](SqlConnection& connection) {
        return connection.first<bool>(
            "SELECT is_read FROM incoming_message_entity WHERE message_id = ? LIMIT 1", messageId);
    });
}

Task<> MessageRepository::saveReadMarker(MessageReadMarker marker)
{
    return m_database->write([=](SqlConnection& connection) {
        ReadMessageEntityTable::insert(connection,
            ReadMessageEntityCompanion{
                .reader = marker.reader,
                .messageId = marker.messageId,
                .interlocutorId = marker.interlocutor.id,
                .interlocutorType = qint64(marker.interlocutor.type),
                .timestamp = marker.time,
            },
            OnConflict::replace);
    });
}

static auto readMarkerQuery(const QString& reader, const Interlocutor& interlocutor)
{
    return [=](SqlConnection& connection) -> std::optional<MessageReadMarker> {
        const auto rows = ReadMessageEntityTable::select(connection,
            "WHERE interlocutor_type = ? AND interlocutor_id = ? AND reader = ?",
            qint64(interlocutor.type), interlocutor.id, reader);
        if (rows.empty())
            return std::nullopt;
        return MessageReadMarker{.reader = reader,
            .interlocutor = interlocutor,
            .messageId = rows[0].messageId,
            .time = rows[0].timestamp};
    };
}

Task<std::optional<MessageReadMarker>> MessageRepository::loadReadMarker(
    QString reader, Interlocutor interlocutor)
{
    return m_database->read(readMarkerQuery(reader, interlocutor));
}

WatchedQuery<std::optional<MessageReadMarker>> MessageRepository::watchStoredReadMarker(
    QString reader, Interlocutor interlocutor)
{
    return m_database->watch(
        {ReadMessageEntityTable::name()}, readMarkerQuery(reader, interlocutor));
}

SentChatMessage toSentMessage(const OutgoingTextMessage& message, const SentMessageAck& ack)
{
    if (message.interlocutor.type != ack.type)
        throw std::logic_error("Unexpected message and ack combination");
    return {{
        .interlocutor = message.interlocutor,
        .text = message.text,
        .sequenceNumber = message.sequenceNumber,
        .conversationId = ack.conversationId,
        .messageId = ack.messageId,
        .timestamp = ack.time,
        .attachments = ack.attachments,
    }};
}
