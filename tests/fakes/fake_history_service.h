/*
 * Serves pages from a list of messages that the test fills, and keeps count of the requests. A
 * page can be held back by a promise, delayed in real time or refused, which lets tests act while
 * a request is under way. Searches wait until the test completes them. The remaining requests
 * return fixed results.
 */
#pragma once

#include "core/async/race.h"
#include "core/messaging/session_failures.h"
#include "feature/conversations/domain/conversation_history_repository.h"

#include <algorithm>

// The history of one conversation, in pages of 20 entries. Entries with an empty text stand for
// calls: they count, but aren't returned.
class FakeHistoryService : public ConversationHistoryRepository {
public:
    Task<ApiResult<LastMessagesResult>> fetchLastMessages(Interlocutor /*interlocutor*/,
        std::optional<HistoryReference> reference, HistoryDirection direction) override
    {
        ++requests;
        // Taken out, so only one page hangs. The test needs its own copy of the promise to
        // complete it.
        if (const auto end = std::exchange(hanging, std::nullopt))
            co_await *end;
        if (delay.count() > 0)
            co_await waitFor(std::make_shared<SystemClock>(), delay);
        ++answers;
        // Checked after the waiting, so a test can cut off the server while a page is under way.
        if (!isReachable)
            co_return NoReplyFailure();
        const auto idOf = [](const auto& message) { return chatMessage(message).messageId; };
        const bool isNewer = direction == HistoryDirection::newer;
        // Without a reference the range is the whole history, and `direction` has no effect.
        auto first = messages.begin();
        auto last = messages.end();
        // Both searches leave out the referenced message itself. They are binary, which is why
        // `messages` must be sorted by id.
        if (reference && isNewer)
            first = std::ranges::upper_bound(messages, reference->messageId, {}, idOf);
        else if (reference)
            last = std::ranges::lower_bound(messages, reference->messageId, {}, idOf);
        // Keeps the 20 entries nearest to the reference, or the newest 20 without one. With the
        // ids 1 to 50, no reference gives 31 to 50, older than 31 gives 11 to 30, and newer than
        // 10 also gives 11 to 30.
        if (last - first > 20)
            (reference && isNewer ? last : first) = reference && isNewer ? first + 20 : last - 20;

        LastMessagesResult page{.messages = {first, last}};
        // The ends are noted before the calls are removed. A page with nothing but calls thus
        // returns no messages, yet still tells where the next page begins.
        if (!page.messages.empty()) {
            page.oldest = {idOf(page.messages.first()), QStringLiteral("c")};
            page.newest = {idOf(page.messages.last()), QStringLiteral("c")};
        }
        page.messages.removeIf(
            [](const StoredChatMessage& entry) { return chatMessage(entry).text.isEmpty(); });
        co_return page;
    }
    Task<ApiResult<LastConversationList>> fetchRemoteLastConversations() override
    {
        co_return LastConversationList();
    }
    Task<ApiResult<QList<MessageSearchHit>>> searchMessages(
        QString text, HistoryTimespan timespan) override
    {
        searches.push_back({text, timespan});
        // A copy, because another search may make the vector move its elements while this one
        // waits.
        const auto reply = searches.back().reply;
        co_return co_await reply;
    }
    Task<ApiResult<QList<ConversationSummary>>> fetchConversationSummaries(
        HistoryTimespan /*timespan*/) override
    {
        co_return NoReplyFailure();
    }
    Task<ApiResult<>> requestHistoryIndex() override
    {
        ++indexRequests;
        co_return {};
    }
    Task<ApiResult<>> removeLastConversationEntry(Interlocutor /*interlocutor*/) override
    {
        co_return {};
    }
    Task<ApiResult<>> removeConversationHistory(Interlocutor /*interlocutor*/) override
    {
        co_return {};
    }

    struct Search {
        QString text;
        HistoryTimespan timespan;
        Promise<ApiResult<QList<MessageSearchHit>>> reply = {};
    };

    QList<StoredChatMessage> messages; // sorted by id
    std::vector<Search> searches; // each waits until the test completes its `reply`
    int indexRequests = 0;
    bool isReachable = true;
    std::optional<Promise<bool>> hanging; // if set, the next page is returned when it is completed
    std::chrono::milliseconds delay{}; // before each page
    // Counted when a page is requested, while `answers` is counted after the waiting. The
    // difference is the number of pages still under way. Refused pages count in both.
    int requests = 0;
    int answers = 0;
};
