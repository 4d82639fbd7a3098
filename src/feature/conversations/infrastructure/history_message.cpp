/*
 * Converts a raw message of a history reply into a typed entry and joins it with its attachments.
 * Numbers are checked before they become enum values or times, and a bad one throws, so no
 * half-converted entry gets out. An unknown kind of attachment is tolerated instead.
 */
#include "feature/conversations/infrastructure/history_message.h"

#include "core/api/api_result.h"

#include <QHash>

using namespace Qt::StringLiterals;

static HistoryMessageType historyMessageTypeFromCode(qint64 code)
{
    // The check relies on the enum's values running from 1 to 11 without a gap, so a type added at
    // the end must become the new upper bound. It has to come before the cast: the enum has 8
    // bits, and 257 would turn into 1.
    if (code < qint64(HistoryMessageType::standard)
        || code > qint64(HistoryMessageType::incomingTovric))
        throw UnreadableReplyFailure(u"Unknown type of a history message: %1"_s.arg(code));
    return HistoryMessageType(code);
}

static Interlocutor interlocutorFromRecord(const QString& id, qint64 type)
{
    const auto known = interlocutorTypeFromWire(int(type));
    if (!known)
        throw UnreadableReplyFailure(u"Unknown InterlocutorType for %1"_s.arg(type));
    return {.id = id, .type = *known};
}

static QDateTime timeFromRecord(qint64 seconds)
{
    const QDateTime time = QDateTime::fromSecsSinceEpoch(seconds, Qt::UTC);
    if (!time.isValid())
        throw UnreadableReplyFailure(u"Impossible time of a history message: %1"_s.arg(seconds));
    return time;
}

static MessageAttachment attachmentRefToMessageAttachment(const HistoryAttachmentRef& attachment)
{
    static const QHash<QString, PeekType> kinds{{u"image"_s, PeekType::image},
        {u"file"_s, PeekType::file}, {u"video"_s, PeekType::video}, {u"link"_s, PeekType::link}};
    // An unfamiliar kind doesn't throw, so the message itself isn't lost.
    return {.content = attachment.content,
        .kind = kinds.value(attachment.attachmentType, PeekType::unknown)};
}

LastMessagesEntry convertMessageWithAttachments(
    const HistoryMessageRef& message, const QList<HistoryAttachmentRef>& conversationAttachments)
{
    static constexpr qsizetype maxAttachments = 1000; // same limit as for packets
    QList<MessageAttachment> attachments;
    for (const HistoryAttachmentRef& attachment : conversationAttachments) {
        // Ids are compared as text, so both must be in the same form. Attachments beyond the first
        // 1000 are dropped.
        if (attachment.qvMessageID == message.qvMessageID && attachments.size() < maxAttachments)
            attachments.append(attachmentRefToMessageAttachment(attachment));
    }
    return {
        .messageId = message.qvMessageID,
        .messageType = historyMessageTypeFromCode(message.messageType),
        .sender = interlocutorFromRecord(message.senderID, message.senderType),
        .sentTime = timeFromRecord(message.sentTime),
        .content = message.content,
        .attachments = attachments,
    };
}
