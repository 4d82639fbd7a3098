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
        m_place = AtFound{*message};
    m_keptOpen = m_repository->keepOpen(interlocutor);
    m_connections = m_connection->number.subscribe([this](int) { compareWithHistory(); });
}

void MessageFeed::goToNewest()
{
    if (isAtNewest() && m_comparison != Comparison::failed)
        return;
    m_place = AtNewest();
    compareWithHistory();
}

void MessageFeed::noteInSight(const QString& messageId)
{
    if (auto* place = std::get_if<InHistory>(&m_place); place && !messageId.isEmpty()) {
        place->messageId = messageId;
    } else if (!messageId.isEmpty()) {
        m_place = AmongStored{messageId};
    } else if (std::holds_alternative<AmongStored>(m_place)) {
        m_place = AtNewest();
        moveOn();
    }
}

// What was missed while there was no connection belongs between what is stored and what arrives
// now. So nothing new is shown before, unless it takes too long.
void MessageFeed::compareWithHistory()
{
    if (m_history->isFollowed(m_interlocutor)) {
        m_comparison = Comparison::done;
        return watch();
    }
    m_comparison = Comparison::underWay;
    leaveWindow();
    if (!m_connection->isThere())
        return watch(); // the next connection brings the page
    m_patience = m_clock->after(1s, [this] { watch(); });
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
        co_return tryAgain();
    logError(QStringLiteral("Could not fetch the newest messages"), *newest.error().error);
    tryAgainLater();
}

void MessageFeed::tryAgainLater()
{
    if (m_connection->isThere()) // the next one is a new attempt
        m_nextTry = m_clock->after(10s, [this] { tryAgain(); });
}

void MessageFeed::tryAgain()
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
    if (const auto* found = std::get_if<AtFound>(&m_place))
        return found->message.messageId;
    const auto* stored = std::get_if<AmongStored>(&m_place);
    return stored ? stored->messageId : QString();
}

void MessageFeed::moveOn()
{
    if (!m_isAwaited && m_watched != messageToWatch())
        watch();
}

void MessageFeed::watch()
{
    leaveWindow();
    m_watched = messageToWatch();
    m_storedWindows = m_repository->watchWindow(m_interlocutor, m_watched)
                          .subscribe([this](const ChatWindow& window) {
                              m_isAwaited = false;
                              take(window);
                          });
}

// What is shown stays until the next window comes.
void MessageFeed::leaveWindow()
{
    m_isAwaited = true;
    m_storedWindows = {};
    m_searches.drop();
    m_patience = {};
}

static bool has(const ChatWindow& window, const QString& messageId)
{
    return std::ranges::find(window.messages, messageId, messageIdOf) != window.messages.end();
}

void MessageFeed::take(const ChatWindow& stored)
{
    if (!stored.isKnown && m_comparison == Comparison::done)
        return beginAnew();
    // Before the first page has come, nothing can be said of the chat.
    if (!stored.isKnown && m_comparison == Comparison::underWay)
        return;
    if (std::holds_alternative<InHistory>(m_place))
        return showPart(stored.readMarkers);

    const QString message = messageToWatch();
    const bool isThere = message.isEmpty() ? m_watched.isEmpty() : has(stored, message);
    if (!isThere && m_watched != message) // the user has moved on, or many have come
        return watch();
    const bool isShown = window.value() && has(*window.value(), message);
    const auto* found = std::get_if<AtFound>(&m_place);
    if (!isThere && !isShown && found) {
        std::ignore = lookFor(found->message);
        return;
    }
    // What is stored without a gap begins above it now. It stays as it is.
    if (!isThere && isShown && stored.isKnown && stored.older == ChatWindow::Beyond::inHistory) {
        m_place = InHistory{message, excerptOf(*window.value())};
        return showPart(stored.readMarkers);
    }
    m_window.set(stored);
    // From now on its chat is like any other.
    if (std::holds_alternative<AtFound>(m_place) && m_comparison == Comparison::done)
        m_place = AmongStored{message};
}

// The conversation was removed, here or on another device.
void MessageFeed::beginAnew()
{
    if (window.value()) {
        m_place = AtNewest();
        m_window.set(ChatWindow{.isKnown = true});
    }
    m_comparison = Comparison::underWay;
    std::ignore = fetchNewest();
}

Task<> MessageFeed::lookFor(HistoryReference message)
{
    leaveWindow();
    const auto isNewest = m_searches.begin();
    const auto part = co_await excerptAround(m_service, m_interlocutor, message);
    bool isStored = false;
    if (part)
        isStored = co_await m_history->extendWith(m_interlocutor, *part);
    else // where nothing is newer, the newest page has it
        isStored = co_await m_repository->hasInWindow(m_interlocutor, message.messageId);
    if (!isNewest())
        co_return;
    if (isStored)
        m_place = AmongStored{message.messageId};
    else if (part)
        m_place = InHistory{message.messageId, *part};
    else
        m_place = AtNewest();
    watch();
}

void MessageFeed::showPart(const std::vector<MessageReadMarker>& readMarkers) const
{
    ChatWindow shown = windowOf(std::get<InHistory>(m_place).part);
    shown.readMarkers = readMarkers;
    m_window.set(std::move(shown));
}

// Unless the user has left the part meanwhile.
void MessageFeed::replacePart(const LastMessagesResult& former, const LastMessagesResult& longer)
{
    auto* place = std::get_if<InHistory>(&m_place);
    if (!place || place->part != former)
        return;
    place->part = longer;
    showPart(window.value()->readMarkers);
}

Task<> MessageFeed::fetchOlder()
{
    const auto* place = std::get_if<InHistory>(&m_place);
    const bool isPartWhole = place && (!place->part.oldest || isLoadingNewer.value());
    if (isLoadingOlder.value() || isPartWhole)
        co_return;
    m_isLoadingOlder.set(true);
    bool isFetched = false;
    if (place) {
        const LastMessagesResult part = place->part;
        const auto longer = co_await withOlder(m_service, m_interlocutor, part);
        isFetched = longer.has_value();
        if (longer)
            replacePart(part, *longer);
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
        tryAgainLater();
    }
}

Task<> MessageFeed::fetchNewer()
{
    const auto* place = std::get_if<InHistory>(&m_place);
    if (!place || isLoadingNewer.value() || isLoadingOlder.value())
        co_return;
    m_isLoadingNewer.set(true);
    const LastMessagesResult part = place->part;
    const auto longer = co_await withNewer(m_service, m_interlocutor, part);
    if (!longer) {
        m_missing = Missing::newer;
        tryAgainLater();
    } else {
        const bool isStored = co_await m_history->extendWith(m_interlocutor, *longer);
        place = std::get_if<InHistory>(&m_place);
        const bool isHere = place && place->part == part;
        if (isHere && isStored) {
            m_place = AmongStored{place->messageId};
            watch();
        } else if (isHere && *longer == part) {
            goToNewest(); // there is nothing newer
        } else {
            replacePart(part, *longer);
        }
    }
    m_isLoadingNewer.set(false);
}
