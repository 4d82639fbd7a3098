#include "feature/conversations/infrastructure/message_rows.h"

QByteArray incomingFrom(const Interlocutor& interlocutor)
{
    return interlocutor.type == InterlocutorType::user ? "sender = ? AND conference_id IS NULL"
                                                       : "conference_id = ?";
}

QByteArray sentTo(const Interlocutor& interlocutor)
{
    return interlocutor.type == InterlocutorType::user ? "receiver = ? AND conference_id IS NULL"
                                                       : "conference_id = ?";
}

static std::optional<QString> idOf(const Interlocutor& interlocutor, InterlocutorType type)
{
    return interlocutor.type == type ? std::optional(interlocutor.id) : std::nullopt;
}

IncomingMessageEntityCompanion incomingMessageToCompanion(const IncomingChatMessage& message)
{
    return {
        .message = message.text,
        .sequenceNumber = message.sequenceNumber,
        .sender = message.sender,
        .conversationId = message.conversationId,
        .messageId = message.messageId,
        .timestamp = message.timestamp,
        .conferenceId = idOf(message.interlocutor, InterlocutorType::conference),
        .isRead = message.isRead,
    };
}

SentMessageEntityCompanion sentMessageToCompanion(const SentChatMessage& message)
{
    return {
        .message = message.text,
        .sequenceNumber = message.sequenceNumber,
        .receiver = idOf(message.interlocutor, InterlocutorType::user),
        .conferenceId = idOf(message.interlocutor, InterlocutorType::conference),
        .conversationId = message.conversationId,
        .messageId = message.messageId,
        .timestamp = message.timestamp,
    };
}

template <class Row>
static ChatMessage commonPart(
    const Row& row, const std::optional<QString>& person, QList<MessageAttachment> attachments)
{
    if (!row.conferenceId && !person) {
        throw DatabaseError(
            DatabaseError::Kind::failed, QStringLiteral("A stored message has no receiver"));
    }
    return {
        .interlocutor = row.conferenceId
            ? Interlocutor{.id = *row.conferenceId, .type = InterlocutorType::conference}
            : Interlocutor{.id = *person, .type = InterlocutorType::user},
        .text = row.message,
        .sequenceNumber = row.sequenceNumber,
        .conversationId = row.conversationId,
        .messageId = row.messageId,
        .timestamp = row.timestamp,
        .attachments = std::move(attachments),
    };
}

IncomingChatMessage incomingRowToMessage(
    const IncomingMessageEntityData& row, QList<MessageAttachment> attachments)
{
    return {commonPart(row, row.sender, std::move(attachments)), row.sender, row.isRead};
}

SentChatMessage sentRowToMessage(
    const SentMessageEntityData& row, QList<MessageAttachment> attachments)
{
    return {commonPart(row, row.receiver, std::move(attachments))};
}
