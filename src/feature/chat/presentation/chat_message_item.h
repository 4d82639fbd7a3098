#pragma once

#include "feature/conversations/domain/chat_message.h"

#include <QDateTime>
#include <QStringList>
#include <QtQml/qqmlregistration.h>

// A message as its chat shows it. Some fields depend on the messages next to it.
struct ChatMessageItem {
    Q_GADGET
    QML_VALUE_TYPE(chatMessageItem)
    Q_PROPERTY(QString key MEMBER key)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QList<MessageAttachment> attachments MEMBER attachments)
    Q_PROPERTY(bool hasAttachments READ hasAttachments)
    Q_PROPERTY(QDateTime time MEMBER time)
    Q_PROPERTY(QString sender MEMBER sender)
    Q_PROPERTY(QString senderName MEMBER senderName)
    Q_PROPERTY(bool showsSender MEMBER showsSender)
    Q_PROPERTY(QStringList readers MEMBER readers)
    Q_PROPERTY(bool isSending MEMBER isSending)
    Q_PROPERTY(bool isSent MEMBER isSent)
    Q_PROPERTY(bool isOwn MEMBER isOwn)
    Q_PROPERTY(bool startsDay MEMBER startsDay)
    Q_PROPERTY(bool isOldest MEMBER isOldest)
    Q_PROPERTY(bool hasSameSenderAsPrevious MEMBER hasSameSenderAsPrevious)
    Q_PROPERTY(bool showsHeader MEMBER showsHeader)
    Q_PROPERTY(bool showsAvatar MEMBER showsAvatar)

public:
    QString key;
    QString messageId; // empty until the server has accepted the message
    QString text;
    QList<MessageAttachment> attachments;
    QDateTime time;
    QString sender; // empty for the user's own messages
    QString senderName; // only the first name
    QStringList readers; // users who have read the chat up to this message
    bool isSending = false;
    bool isSent = false; // only for the newest message, until a participant has read it
    bool isOwn = false;
    bool startsDay = false;
    bool isOldest = false; // of the shown messages
    bool hasSameSenderAsPrevious = false; // the message above it has the same sender
    bool showsSender = false;
    bool showsHeader = false;
    bool showsAvatar = false;

    bool hasAttachments() const { return !attachments.isEmpty(); }

    bool operator==(const ChatMessageItem&) const = default;
};
