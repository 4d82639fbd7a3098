#include "feature/chat/domain/history_excerpt.h"

static constexpr qsizetype maxMessages = 300;

static HistoryReference referenceTo(const StoredChatMessage& stored)
{
    const ChatMessage& message = chatMessage(stored);
    return {message.messageId, message.conversationId};
}

static Task<std::optional<LastMessagesResult>> fetch(HistoryService service,
    Interlocutor interlocutor, HistoryReference reference, HistoryDirection direction)
{
    const ApiResult<LastMessagesResult> page
        = co_await service->fetchLastMessages(interlocutor, reference, direction);
    co_return page ? std::optional(*page) : std::nullopt;
}

// Fetches pages until one contains a message: the service also keeps entries without a text.
static Task<std::optional<LastMessagesResult>> fetchTexts(HistoryService service,
    Interlocutor interlocutor, HistoryReference reference, HistoryDirection direction)
{
    while (true) {
        auto page = co_await fetch(service, interlocutor, reference, direction);
        if (!page || !page->messages.isEmpty())
            co_return page;
        const auto& next = direction == HistoryDirection::older ? page->oldest : page->newest;
        if (!next)
            co_return page;
        reference = *next;
    }
}

Task<std::optional<LastMessagesResult>> excerptAround(
    HistoryService service, Interlocutor interlocutor, HistoryReference message)
{
    const auto newer = co_await fetch(service, interlocutor, message, HistoryDirection::newer);
    if (!newer || !newer->oldest)
        co_return std::nullopt;
    const auto around = co_await withOlder(service, interlocutor, *newer); // includes `message`
    const auto isTarget
        = [&](const StoredChatMessage& found) { return messageIdOf(found) == message.messageId; };
    co_return around&& std::ranges::any_of(around->messages, isTarget) ? around : std::nullopt;
}

Task<std::optional<LastMessagesResult>> withOlder(
    HistoryService service, Interlocutor interlocutor, LastMessagesResult excerpt)
{
    auto longer
        = co_await fetchTexts(service, interlocutor, *excerpt.oldest, HistoryDirection::older);
    if (!longer)
        co_return std::nullopt;
    longer->messages.append(excerpt.messages);
    longer->newest = excerpt.newest;
    if (longer->messages.size() > maxMessages) {
        longer->messages.resize(maxMessages);
        longer->newest = referenceTo(longer->messages.last());
    }
    co_return longer;
}

Task<std::optional<LastMessagesResult>> withNewer(
    HistoryService service, Interlocutor interlocutor, LastMessagesResult excerpt)
{
    const auto newer
        = co_await fetchTexts(service, interlocutor, *excerpt.newest, HistoryDirection::newer);
    if (!newer)
        co_return std::nullopt;
    excerpt.messages.append(newer->messages);
    if (newer->newest)
        excerpt.newest = newer->newest;
    if (excerpt.messages.size() > maxMessages) {
        excerpt.messages.remove(0, excerpt.messages.size() - maxMessages);
        excerpt.oldest = referenceTo(excerpt.messages.first());
    }
    co_return excerpt;
}

ChatWindow windowOf(const LastMessagesResult& excerpt)
{
    using enum ChatWindow::MoreMessages;
    return {
        .messages = {excerpt.messages.rbegin(), excerpt.messages.rend()},
        .newer = inHistory,
        .older = excerpt.oldest ? inHistory : none,
        .hasHistory = true,
    };
}

LastMessagesResult excerptOf(const ChatWindow& window)
{
    LastMessagesResult excerpt{
        .messages = {window.messages.rbegin(), window.messages.rend()},
        .newest = referenceTo(window.messages.front()),
    };
    if (window.older != ChatWindow::MoreMessages::none)
        excerpt.oldest = referenceTo(window.messages.back());
    return excerpt;
}
