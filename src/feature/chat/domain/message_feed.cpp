#include "feature/chat/domain/message_feed.h"

#include "core/log/log.h"
#include "feature/chat/domain/history_excerpt.h"

#include <algorithm>

using namespace std::chrono_literals;

MessageFeed::MessageFeed(std::shared_ptr<MessageRepository> repository,
    std::shared_ptr<ChatHistory> history, std::shared_ptr<ConversationHistoryRepository> service,
    std::shared_ptr<LiveConnection> connection, std::shared_ptr<Clock> clock)
    : m_repository(std::move(repository))
    , m_history(std::move(history))
    , m_service(std::move(service))
    , m_connection(std::move(connection))
    , m_clock(std::move(clock))
{
}

void MessageFeed::open(
    const Interlocutor& interlocutor, const std::optional<HistoryReference>& message)
{
    m_interlocutor = interlocutor;
    if (message)
        m_position = AtTarget{*message};
    m_keptOpen = m_repository->keepOpen(interlocutor);
    m_connections = m_connection->number.subscribe([this](int) { compareWithHistory(); });
}

void MessageFeed::goToNewest()
{
    if (isAtNewest() && m_comparison != Comparison::failed)
        return;
    m_position = AtNewest();
    compareWithHistory();
}

void MessageFeed::setLowestVisible(const QString& messageId)
{
    if (auto* position = std::get_if<AtExcerpt>(&m_position); position && !messageId.isEmpty()) {
        position->messageId = messageId;
    } else if (!messageId.isEmpty()) {
        m_position = AtStored{messageId};
    } else if (std::holds_alternative<AtStored>(m_position)) {
        m_position = AtNewest();
        moveWindow();
    }
}

// Messages that were missed without a connection belong between the stored messages and the newly
// arriving ones. So the window isn't updated until they are fetched, for one second at most.
void MessageFeed::compareWithHistory()
{
    if (m_history->isFollowed(m_interlocutor)) {
        m_comparison = Comparison::done;
        return watch();
    }
    m_comparison = Comparison::running;
    stopWatching();
    if (!m_connection->isConnected())
        return watch(); // the page is fetched over the next connection
    m_timeout = m_clock->after(1s, [this] { watch(); });
    std::ignore = fetchNewest();
}

Task<> MessageFeed::fetchNewest()
{
    const int connection = m_connection->number.value();
    const ApiResult<> newest = co_await m_history->refreshNewest(m_interlocutor);
    if (connection != m_connection->number.value())
        co_return;
    m_comparison = newest ? Comparison::done : Comparison::failed;
    watch();
    if (newest)
        co_return retry();
    logError(QStringLiteral("Could not fetch the newest messages"), *newest.error().error);
    retryLater();
}

void MessageFeed::retryLater()
{
    if (m_connection->isConnected()) // otherwise the next connection retries
        m_nextTry = m_clock->after(10s, [this] { retry(); });
}

void MessageFeed::retry()
{
    if (m_comparison == Comparison::failed)
        std::ignore = fetchNewest();
    const Missing missing = std::exchange(m_missing, Missing::nothing);
    if (missing == Missing::older)
        std::ignore = fetchOlder();
    else if (missing == Missing::newer)
        std::ignore = fetchNewer();
}

QString MessageFeed::messageToWatch() const
{
    if (const auto* found = std::get_if<AtTarget>(&m_position))
        return found->message.messageId;
    const auto* stored = std::get_if<AtStored>(&m_position);
    return stored ? stored->messageId : QString();
}

void MessageFeed::moveWindow()
{
    if (!m_isWindowPending && m_watched != messageToWatch())
        watch();
}

void MessageFeed::watch()
{
    stopWatching();
    m_watched = messageToWatch();
    m_storedWindows = m_repository->watchWindow(m_interlocutor, m_watched)
                          .subscribe([this](const ChatWindow& window) {
                              m_isWindowPending = false;
                              showStored(window);
                          });
}

// The shown messages stay until the next window arrives.
void MessageFeed::stopWatching()
{
    m_isWindowPending = true;
    m_storedWindows = {};
    m_searches.drop();
    m_timeout = {};
}

static bool has(const ChatWindow& window, const QString& messageId)
{
    return std::ranges::find(window.messages, messageId, messageIdOf) != window.messages.end();
}

void MessageFeed::showStored(const ChatWindow& stored)
{
    if (!stored.hasHistory && m_comparison == Comparison::done)
        return restart();
    // Until the first page is fetched, it is unknown whether the chat has messages. Without a
    // connection, the messages that have arrived are shown.
    const bool isShownOffline = !m_connection->isConnected() && !stored.messages.empty();
    if (!stored.hasHistory && m_comparison == Comparison::running && !isShownOffline)
        return;
    if (std::holds_alternative<AtExcerpt>(m_position))
        return showExcerpt(stored.readMarkers);

    const QString message = messageToWatch();
    const bool isInWindow = message.isEmpty() ? m_watched.isEmpty() : has(stored, message);
    if (!isInWindow && m_watched != message) // the user has scrolled, or many messages have arrived
        return watch();
    const bool isShown = window.value() && has(*window.value(), message);
    const auto* found = std::get_if<AtTarget>(&m_position);
    if (!isInWindow && !isShown && found) {
        std::ignore = findInHistory(found->message);
        return;
    }
    // A gap now separates the visible messages from the newer stored ones. The visible messages
    // stay, as an excerpt of the history.
    if (!isInWindow && isShown && stored.hasHistory
        && stored.older == ChatWindow::MoreMessages::inHistory) {
        m_position = AtExcerpt{message, excerptOf(*window.value())};
        return showExcerpt(stored.readMarkers);
    }
    m_window.set(stored);
    // The target message is shown, so it becomes a normal scroll position.
    if (std::holds_alternative<AtTarget>(m_position) && m_comparison == Comparison::done)
        m_position = AtStored{message};
}

// The conversation was removed, here or on another device.
void MessageFeed::restart()
{
    if (window.value()) {
        m_position = AtNewest();
        m_window.set(ChatWindow{.hasHistory = true});
    }
    m_comparison = Comparison::running;
    std::ignore = fetchNewest();
}

Task<> MessageFeed::findInHistory(HistoryReference message)
{
    stopWatching();
    const auto isNewest = m_searches.begin();
    const auto excerpt = co_await excerptAround(m_service, m_interlocutor, message);
    bool isStored = false;
    if (excerpt)
        isStored = co_await m_history->extendWith(m_interlocutor, *excerpt);
    else // `message` may be the newest one, which is already stored
        isStored = co_await m_repository->hasInWindow(m_interlocutor, message.messageId);
    if (!isNewest())
        co_return;
    if (isStored)
        m_position = AtStored{message.messageId};
    else if (excerpt)
        m_position = AtExcerpt{message.messageId, *excerpt};
    else
        m_position = AtNewest();
    watch();
}

void MessageFeed::showExcerpt(const std::vector<MessageReadMarker>& readMarkers) const
{
    ChatWindow shown = windowOf(std::get<AtExcerpt>(m_position).excerpt);
    shown.readMarkers = readMarkers;
    m_window.set(std::move(shown));
}

// Does nothing if the user has left the excerpt `former` while more messages were fetched.
void MessageFeed::replaceExcerpt(const LastMessagesResult& former, const LastMessagesResult& longer)
{
    auto* position = std::get_if<AtExcerpt>(&m_position);
    if (!position || position->excerpt != former)
        return;
    position->excerpt = longer;
    showExcerpt(window.value()->readMarkers);
}

Task<> MessageFeed::fetchOlder()
{
    const auto* position = std::get_if<AtExcerpt>(&m_position);
    const bool isExcerptComplete
        = position && (!position->excerpt.oldest || isLoadingNewer.value());
    if (isLoadingOlder.value() || isExcerptComplete)
        co_return;
    m_isLoadingOlder.set(true);
    bool isFetched = false;
    if (position) {
        const LastMessagesResult excerpt = position->excerpt;
        const auto longer = co_await withOlder(m_service, m_interlocutor, excerpt);
        isFetched = longer.has_value();
        if (longer)
            replaceExcerpt(excerpt, *longer);
    } else {
        const ApiResult<bool> older = co_await m_history->fetchOlder(m_interlocutor);
        isFetched = older.has_value();
        if (!older) {
            logError(QStringLiteral("Could not fetch older messages"), *older.error().error);
        }
    }
    m_isLoadingOlder.set(false);
    if (!isFetched) {
        m_missing = Missing::older;
        retryLater();
    }
}

Task<> MessageFeed::fetchNewer()
{
    const auto* position = std::get_if<AtExcerpt>(&m_position);
    if (!position || isLoadingNewer.value() || isLoadingOlder.value())
        co_return;
    m_isLoadingNewer.set(true);
    const LastMessagesResult excerpt = position->excerpt;
    const auto longer = co_await withNewer(m_service, m_interlocutor, excerpt);
    if (!longer) {
        m_missing = Missing::newer;
        retryLater();
    } else {
        const bool isStored = co_await m_history->extendWith(m_interlocutor, *longer);
        position = std::get_if<AtExcerpt>(&m_position);
        const bool isSameExcerpt = position && position->excerpt == excerpt;
        if (isSameExcerpt && isStored) {
            m_position = AtStored{position->messageId};
            watch();
        } else if (isSameExcerpt && *longer == excerpt) {
            goToNewest(); // there is nothing newer
        } else {
            replaceExcerpt(excerpt, *longer);
        }
    }
    m_isLoadingNewer.set(false);
}
