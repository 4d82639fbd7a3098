/*
 * Builds the rows of a chat from its stored messages and pending texts, newest first. The rows are
 * made one by one, then the readers are added, and at last each row is related to its neighbours.
 * That order matters, because whether a message is marked as sent depends on its readers.
 */
#include "feature/chat/presentation/chat_message_items.h"

#include <algorithm>
#include <ranges>

// ChatMessagesCubit also records this key for texts that were sent, so both uses must agree.
QString pendingKey(const PendingText& text)
{
    return QStringLiteral("pending_%1").arg(text.id);
}

static ChatMessageItem itemOf(const PendingText& text)
{
    return {
        .key = pendingKey(text),
        .messageId = text.messageId,
        .text = text.text,
        .time = text.writtenAt.toLocalTime(),
        .isSending = text.messageId.isEmpty(),
        .isOwn = true,
    };
}

static ChatMessageItem itemOf(
    const StoredChatMessage& stored, const QHash<QString, QString>& formerKeys)
{
    const ChatMessage& message = chatMessage(stored);
    const auto* received = std::get_if<IncomingChatMessage>(&stored);
    // A text that was shown as "pending_7" keeps that key once it is stored, so its row keeps its
    // identity.
    return {
        .key = formerKeys.value(message.messageId, message.messageId),
        .messageId = message.messageId,
        .text = message.text,
        .attachments = message.attachments,
        .time = message.timestamp.toLocalTime(),
        .sender = received ? received->sender : QString(),
        .isOwn = !received,
    };
}

// Adds each reader to the last message that the reader has read.
static void addReaders(
    std::vector<ChatMessageItem>& items, const std::vector<MessageReadMarker>& readMarkers)
{
    for (const MessageReadMarker& marker : readMarkers) {
        // The binary search needs rows without an id and rows with greater ids first. For the ids
        // "", "5", "3" and a marker at "4", it stops at "3".
        const auto last = std::ranges::partition_point(items, [&](const ChatMessageItem& item) {
            return item.messageId.isEmpty() || item.messageId > marker.messageId;
        });
        // Nothing is added if the shown rows are all newer, or if the reader wrote the message.
        if (last == items.end() || last->sender == marker.reader)
            continue;
        last->readers.append(marker.reader);
    }
}

static void relate(ChatMessageItem& item, const ChatMessageItem* older,
    const ChatMessageItem* newer, const ChatContents& contents)
{
    // A gap of exactly 30 seconds still counts as close, 31 don't.
    const bool isCloseToOlder = older && older->time.secsTo(item.time) <= 30;
    item.isOldest = !older;
    item.startsDay = !older || older->time.date() != item.time.date();
    item.hasSameSenderAsPrevious = older && older->sender == item.sender;
    item.senderName = contents.names.value(item.sender);
    item.showsSender
        = contents.isGroup && !item.hasSameSenderAsPrevious && !item.senderName.isEmpty();
    item.showsHeader = item.showsSender || !isCloseToOlder;
    // In a run of messages from one sender, the newest carries the avatar.
    item.showsAvatar = !item.isOwn && (!newer || newer->sender != item.sender);
    item.isSent = item.isOwn && !newer && !item.isSending && item.readers.isEmpty();
}

static bool isAmong(const std::vector<StoredChatMessage>& messages, const QString& messageId)
{
    return !messageId.isEmpty()
        && std::ranges::find(messages, messageId, messageIdOf) != messages.end();
}

std::vector<ChatMessageItem> chatMessageItems(const ChatContents& contents)
{
    std::vector<ChatMessageItem> items;
    items.reserve(contents.pending.size() + contents.messages.size());
    for (const PendingText& text : contents.pending | std::views::reverse) {
        // A text can be pending and stored at the same time, and would otherwise appear twice.
        if (!isAmong(contents.messages, text.messageId))
            items.push_back(itemOf(text));
    }
    for (const StoredChatMessage& message : contents.messages)
        items.push_back(itemOf(message, contents.formerKeys));

    addReaders(items, contents.readMarkers);
    for (size_t i = 0; i < items.size(); ++i) {
        // The list begins with the newest message, so the next index is the older neighbour.
        relate(items[i], i + 1 < items.size() ? &items[i + 1] : nullptr,
            i > 0 ? &items[i - 1] : nullptr, contents);
    }
    return items;
}
