#pragma once

#include "core/domain/interlocutor.h"
#include "core/domain/peek_type.h"

#include <QDateTime>
#include <QList>

#ifndef Q_MOC_RUN
#include <variant>
#endif

struct MessageAttachment {
    QString content; // its link
    PeekType kind = PeekType::unknown;

    bool operator==(const MessageAttachment&) const = default;
};

// A message that the server has registered. Ids are hexadecimal texts in lower case and order the
// messages of a conversation as texts.
struct ChatMessage {
    Interlocutor interlocutor; // the person or the group whose conversation it belongs to
    QString text;
    qint64 sequenceNumber = -1; // the sender's; -1 when it came from the history service
    QString conversationId;
    QString messageId;
    QDateTime timestamp;
    QList<MessageAttachment> attachments;

    bool operator==(const ChatMessage&) const = default;
};

struct IncomingChatMessage : ChatMessage {
    QString sender;
    bool isRead = false; // by the signed-in user

    bool operator==(const IncomingChatMessage&) const = default;
};

// Sent by the signed-in user, here or on another device.
struct SentChatMessage : ChatMessage {
    bool operator==(const SentChatMessage&) const = default;
};

using StoredChatMessage = std::variant<IncomingChatMessage, SentChatMessage>;

inline const ChatMessage& chatMessage(const StoredChatMessage& message)
{
    return *std::visit([](const ChatMessage& common) { return &common; }, message);
}

inline const QString& messageIdOf(const StoredChatMessage& message)
{
    return chatMessage(message).messageId;
}

// A text that the server has not acknowledged yet.
struct OutgoingTextMessage {
    Interlocutor interlocutor;
    QString text;
    qint64 sequenceNumber = 0;
    QDateTime createdAt;

    bool operator==(const OutgoingTextMessage&) const = default;
};

// The server's answer to an outgoing text.
struct SentMessageAck {
    InterlocutorType type = InterlocutorType::user;
    qint64 sequenceNumber = 0;
    QDateTime time;
    QString conversationId;
    QString messageId;
    QList<MessageAttachment> attachments;

    bool operator==(const SentMessageAck&) const = default;
};

// The reader has read the conversation up to this message.
struct MessageReadMarker {
    QString reader;
    Interlocutor interlocutor;
    QString messageId;
    std::optional<QDateTime> time; // only where the server reported it

    bool operator==(const MessageReadMarker&) const = default;
};
