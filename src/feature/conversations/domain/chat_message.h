#pragma once

#include "core/domain/interlocutor.h"
#include "core/domain/peek_type.h"

#include <QDateTime>
#include <QList>

#ifndef Q_MOC_RUN
#include <variant>
#endif

struct MessageAttachment {
    QString content; // URL
    PeekType kind = PeekType::unknown;

    bool operator==(const MessageAttachment&) const = default;
};

// A message that the server has accepted. Its id is a lower-case hexadecimal string; the ids of a
// conversation sort in the order of its messages.
struct ChatMessage {
    Interlocutor interlocutor; // the user or group that the conversation is with
    QString text;
    qint64 sequenceNumber = -1; // of the message's packet; -1 for messages from the history service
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

// Sent by the signed-in user, on this or another device.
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

// The server's acknowledgement of an outgoing text.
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
    std::optional<QDateTime> time; // null if the server didn't report it

    bool operator==(const MessageReadMarker&) const = default;
};
