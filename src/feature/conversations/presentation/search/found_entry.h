#pragma once

#include "feature/conversations/domain/conversation_history_repository.h"

#include <QtQml/qqmlregistration.h>

// A search result: a message, or a conversation with the beginning of its text.
struct FoundEntry {
    Q_GADGET
    QML_VALUE_TYPE(foundEntry)
    Q_PROPERTY(Interlocutor interlocutor MEMBER interlocutor)
    Q_PROPERTY(QString conversationId MEMBER conversationId)
    Q_PROPERTY(QString messageId MEMBER messageId)
    Q_PROPERTY(QString senderId MEMBER senderId)
    Q_PROPERTY(QDateTime time MEMBER time)
    Q_PROPERTY(QString text MEMBER text)

public:
    Interlocutor interlocutor;
    QString conversationId;
    QString messageId = {}; // only for messages, like `senderId`
    QString senderId = {};
    QDateTime time;
    QString text;

    QString id() const { return messageId.isEmpty() ? conversationId : messageId; }

    bool operator==(const FoundEntry&) const = default;
};
