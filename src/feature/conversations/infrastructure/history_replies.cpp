/*
 * Parses the JSON replies of the history services into pages of messages, lists of conversations,
 * search hits and summaries. All of them identify the other side of a conversation in the same way
 * and leave out a record whose type is unknown. Ids of messages, conversations and groups are
 * brought into the form used in packets, so that they can be compared with each other as text. A
 * page of messages also records the range of ids it covers, which can be wider than the messages
 * it contains.
 */
#include "feature/conversations/infrastructure/history_replies.h"

#include "core/api/json_fields.h"
#include "core/log/log.h"
#include "core/messaging/protocol/hex_id.h"
#include "feature/conversations/infrastructure/history_message.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// Returns null for a type other than user or group, and the callers then skip the whole record
// with everything in it. Only a group's id is converted; a user's id is kept as it is.
static std::optional<Interlocutor> readInterlocutor(const JsonFields& record)
{
    const qint64 number = record.integer(u"interlocutorType"_s);
    const QString id = record.text(u"interlocutorID"_s);
    if (number == qint64(InterlocutorType::user))
        return Interlocutor{.id = id, .type = InterlocutorType::user};
    if (number == qint64(InterlocutorType::conference))
        return Interlocutor{.id = hexIdAsInPackets(id), .type = InterlocutorType::conference};
    logWarning(u"A conversation with an interlocutor of type %1 is left out"_s.arg(number));
    return std::nullopt;
}

// The message id must get the same form as in readMessage(), because
// convertMessageWithAttachments() matches the two for equality.
static HistoryAttachmentRef readAttachment(const JsonFields& record)
{
    return {
        .attachmentID = record.text(u"attachmentID"_s),
        .qvMessageID = hexIdAsInPackets(record.text(u"qvMessageID"_s)),
        .conversationID = record.text(u"conversationID"_s),
        .interlocutorType = record.integer(u"interlocutorType"_s),
        .interlocutorID = record.text(u"interlocutorID"_s),
        .attachmentType = record.text(u"attachmentType"_s),
        .content = record.text(u"content"_s),
    };
}

// The type and the times stay plain numbers here and are checked only on conversion. `content`
// stays optional, because readConversation() leaves out messages without it.
static HistoryMessageRef readMessage(const JsonFields& record)
{
    return {
        .qvMessageID = hexIdAsInPackets(record.text(u"qvMessageID"_s)),
        .messageType = record.integer(u"messageType"_s),
        .sentTime = record.integer(u"sentTime"_s),
        .senderType = record.integer(u"senderType"_s),
        .senderID = record.text(u"senderID"_s),
        .content = record.optionalText(u"content"_s),
    };
}

// `entry.content` must not be null; readConversation() checks that before. The sender decides the
// direction: a message from the own number is a sent one, any other is incoming.
static StoredChatMessage storedMessage(const LastMessagesEntry& entry,
    const Interlocutor& interlocutor, const QString& conversationId, const QString& ownNumber)
{
    const ChatMessage message{
        .interlocutor = interlocutor,
        .text = *entry.content,
        .conversationId = conversationId,
        .messageId = entry.messageId,
        .timestamp = entry.sentTime,
        .attachments = entry.attachments,
    };
    if (entry.sender.id == ownNumber)
        return SentChatMessage{message};
    return IncomingChatMessage{message, entry.sender.id, true};
}

// Extends the page's range to `entry`, even if the entry itself can't be shown.
static void widen(LastMessagesResult& page, const HistoryReference& entry)
{
    // Compares ids as text, so the records may come in any order and from several conversations.
    // The first entry sets both ends.
    if (!page.oldest || entry.messageId < page.oldest->messageId)
        page.oldest = entry;
    if (!page.newest || entry.messageId > page.newest->messageId)
        page.newest = entry;
}

static void readConversation(LastMessagesResult& page, const JsonFields& conversation,
    const QList<HistoryAttachmentRef>& attachments, const QString& ownNumber)
{
    const auto interlocutor = readInterlocutor(conversation);
    if (!interlocutor)
        return;
    const QString conversationId = hexIdAsInPackets(conversation.text(u"conversationID"_s));
    for (const auto& record : conversation.array(u"messages"_s)) {
        const HistoryMessageRef message = readMessage(JsonFields(record.toObject()));
        // Comes before the checks below, so that skipped entries still count as covered by the
        // page. If 5, 6 and 7 arrive and 5 has no content, the page has the messages 6 and 7, but
        // its oldest entry is 5.
        widen(page, {message.qvMessageID, conversationId});
        if (!message.content)
            continue;
        // Only a failed conversion costs a single entry. A failure while the record's fields are
        // read happens outside this block and ends the parsing of the whole reply.
        try {
            const auto entry = convertMessageWithAttachments(message, attachments);
            page.messages.append(storedMessage(entry, *interlocutor, conversationId, ownNumber));
        } catch (const UnreadableReplyFailure& failure) {
            logWarning(u"An entry of the history is left out: "_s + QLatin1String(failure.what()));
        }
    }
}

LastMessagesResult readLastMessages(const QJsonObject& reply, const QString& ownNumber)
{
    const JsonFields fields(reply);
    // Read in full before the conversations, since each message picks its own attachments from
    // this list.
    QList<HistoryAttachmentRef> attachments;
    for (const auto& record : fields.array(u"attachments"_s))
        attachments.append(readAttachment(JsonFields(record.toObject())));

    LastMessagesResult page;
    for (const auto& record : fields.array(u"conversations"_s))
        readConversation(page, JsonFields(record.toObject()), attachments, ownNumber);
    // Messages were added conversation by conversation; this puts the whole page in ascending
    // order of ids.
    std::ranges::sort(page.messages, {}, messageIdOf);
    return page;
}

// Keeps the order of the reply and doesn't look at any messages.
LastConversationList readLastConversations(const QJsonObject& reply)
{
    LastConversationList conversations;
    for (const auto& record : JsonFields(reply).array(u"conversations"_s)) {
        const JsonFields fields(record.toObject());
        if (const auto interlocutor = readInterlocutor(fields)) {
            conversations.append({
                .conversationId = hexIdAsInPackets(fields.text(u"conversationID"_s)),
                .interlocutor = *interlocutor,
                .lastMessageTime
                = QDateTime::fromSecsSinceEpoch(fields.integer(u"lastMessageTime"_s), Qt::UTC),
            });
        }
    }
    return conversations;
}

QList<MessageSearchHit> readSearchHits(const QJsonObject& reply)
{
    const JsonFields fields(reply);
    // Checked before anything else is read, so a reply with another status throws and isn't taken
    // for a search without hits.
    if (fields.integer(u"status"_s) != 0)
        throw UnreadableReplyFailure(u"Invalid json"_s);
    QList<MessageSearchHit> hits;
    for (const auto& record : fields.array(u"conversations"_s)) {
        const JsonFields conversation(record.toObject());
        const auto interlocutor = readInterlocutor(conversation);
        if (!interlocutor)
            continue;
        const QString conversationId = hexIdAsInPackets(conversation.text(u"conversationID"_s));
        for (const auto& found : conversation.array(u"messages"_s)) {
            const JsonFields message(found.toObject());
            hits.append({
                .interlocutor = *interlocutor,
                .conversationId = conversationId,
                .messageId = hexIdAsInPackets(message.text(u"qvMessageID"_s)),
                .senderId = message.text(u"senderID"_s),
                .sentTime = QDateTime::fromSecsSinceEpoch(message.integer(u"sentTime"_s), Qt::UTC),
                .content = message.text(u"content"_s),
            });
        }
    }
    // Newest first, and within the same second the greater id first: (100, "0A"), (90, "0C") and
    // (100, "0B") become "0B", "0A", "0C". The view in the key avoids a copy and stays valid
    // because it points into the hit being compared.
    std::ranges::sort(hits, std::ranges::greater(), [](const MessageSearchHit& hit) {
        return std::pair(hit.sentTime.toSecsSinceEpoch(), QStringView(hit.messageId));
    });
    return hits;
}

QList<ConversationSummary> readSummaries(const QJsonObject& reply)
{
    QList<ConversationSummary> summaries;
    // The reply nests its conversations in pages; they are joined into one list in the order of
    // the reply.
    for (const auto& page : JsonFields(reply).array(u"conversationsInfo"_s)) {
        for (const auto& record : JsonFields(page.toObject()).array(u"conversations"_s)) {
            const JsonFields conversation(record.toObject());
            if (const auto interlocutor = readInterlocutor(conversation)) {
                summaries.append({
                    .interlocutor = *interlocutor,
                    .conversationId = hexIdAsInPackets(conversation.text(u"conversationID"_s)),
                    .beginTime
                    = QDateTime::fromSecsSinceEpoch(conversation.integer(u"beginTime"_s), Qt::UTC),
                    .contentPreview = conversation.text(u"contentPreview"_s),
                });
            }
        }
    }
    return summaries;
}
