#pragma once

#include "feature/conversations/domain/chat_message.h"

// The values are defined by the history service.
enum class HistoryMessageType : std::uint8_t {
    standard = 1,
    conference,
    sms,
    finishedCall,
    missedCall,
    fileTransfer,
    conferenceMembershipChange,
    finishedTovric,
    missedTovric,
    media,
    incomingTovric,
};

// A message in a reply of the history service.
struct HistoryMessageRef {
    QString qvMessageID; // as hexIdAsInPackets() returns it
    qint64 messageType = 0;
    qint64 sentTime = 0; // seconds since 1970
    qint64 senderType = 0;
    QString senderID;
    std::optional<QString> content;
};

// The reply has one list of attachments for all its messages.
struct HistoryAttachmentRef {
    QString attachmentID;
    QString qvMessageID;
    QString conversationID;
    qint64 interlocutorType = 0;
    QString interlocutorID;
    QString attachmentType;
    QString content;
};

struct LastMessagesEntry {
    QString messageId;
    HistoryMessageType messageType = HistoryMessageType::standard;
    Interlocutor sender;
    QDateTime sentTime;
    std::optional<QString> content;
    QList<MessageAttachment> attachments;

    bool operator==(const LastMessagesEntry&) const = default;
};

// Selects the message's own attachments from those of its conversation. Throws
// UnreadableReplyFailure if the type of the message or the sender is unknown.
LastMessagesEntry convertMessageWithAttachments(
    const HistoryMessageRef& message, const QList<HistoryAttachmentRef>& conversationAttachments);
