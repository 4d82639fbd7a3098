#include "feature/chat/domain/message_feed.h"

#include "core/log/log.h"
#include "feature/chat/domain/history_excerpt.h"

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

void MessageFeed::open(const Interlocutor& interlocutor)
{
    m_interlocutor = interlocutor;
    m_keptOpen = m_repository->keepOpen(interlocutor);
    m_connections = m_connection->number.subscribe([this](int) { compareWithHistory(); });
}

// What was missed while there was no connection belongs between what is stored and what arrives
// now. So nothing new is shown before, unless it takes too long.
void MessageFeed::compareWithHistory()
{
    m_isUpToDate = false;
    m_isComparing = m_connection->number.value() != 0;
    m_patience = m_clock->after(1s, [this] { endComparison(); });
    if (!m_isComparing)
        watchAround(m_around);
    std::ignore = fetchNewest();
}

Task<> MessageFeed::fetchNewest()
{
    const int connection = m_connection->number.value();
    const ApiResult<> newest = co_await m_history->refreshNewest(m_interlocutor);
    if (connection != m_connection->number.value())
        co_return;
    m_isHistoryOutOfReach = !newest;
    endComparison();
    if (!newest) {
        logError(QStringLiteral("MessageFeed: no newest messages"), *newest.error().error);
        co_return tryAgainLater();
    }
    m_isUpToDate = true;
    // What is stored without a gap may begin above the message now.
    if (m_isSearching)
        m_isSearchOutdated = true;
    else if (!m_excerpt && !m_inSight.messageId.isEmpty())
        co_await goTo(m_inSight);
    tryAgain();
}

void MessageFeed::tryAgainLater()
{
    if (m_connection->number.value() != 0) // the next one is a new attempt
        m_nextTry = m_clock->after(10s, [this] { tryAgain(); });
}

void MessageFeed::tryAgain()
{
    if (m_isHistoryOutOfReach)
        std::ignore = fetchNewest();
    if (std::exchange(m_lacksOlder, false))
        std::ignore = fetchOlder();
    if (const auto inSight = std::exchange(m_lacksNewerAt, std::nullopt))
        std::ignore = fetchNewer(*inSight);
}

void MessageFeed::endComparison()
{
    m_patience = {};
    m_isComparing = false;
    watchAround(m_around);
}

void MessageFeed::watchAround(const QString& messageId)
{
    m_isMoving = true;
    m_around = messageId;
    m_storedWindows = m_repository->watchWindow(m_interlocutor, messageId)
                          .subscribe([this](const ChatWindow& window) {
                              m_isMoving = false;
                              const bool isRemoved
                                  = m_stored && m_stored->isKnown && !window.isKnown;
                              m_stored = window;
                              publish();
                              if (isRemoved) // on another device; it begins anew
                                  std::ignore = fetchNewest();
                          });
}

void MessageFeed::publish() const
{
    // Before the first page has come, nothing can be said of the chat.
    if (m_isComparing || m_isSearching || !m_stored
        || (!m_stored->isKnown && !m_isHistoryOutOfReach))
        return;
    if (!m_excerpt) {
        m_window.set(m_stored);
        return;
    }
    using enum ChatWindow::Beyond;
    m_window.set(ChatWindow{
        .messages = {m_excerpt->messages.rbegin(), m_excerpt->messages.rend()},
        .newer = inHistory,
        .older = m_excerpt->oldest ? inHistory : nowhere,
        .isKnown = true,
        .readMarkers = m_stored->readMarkers,
    });
}

bool MessageFeed::goToNewest()
{
    // What was asked for last may lie elsewhere, though the newest ones still show.
    const bool isThere = !m_excerpt && m_around.isEmpty() && !m_isMoving && !m_isSearching;
    if (isThere && !m_isHistoryOutOfReach)
        return false;
    m_searches.drop();
    m_isSearching = false;
    m_inSight = {};
    m_excerpt.reset();
    watchAround({});
    if (m_isHistoryOutOfReach)
        compareWithHistory();
    return true;
}

void MessageFeed::noteInSight(const QString& messageId)
{
    if (messageId.isEmpty() && m_isTargetInSight && !m_isUpToDate)
        return; // it is the newest one only as long as no others have come
    m_isTargetInSight = false;
    m_inSight = {};
    const auto& shown = m_window.value();
    if (!shown || messageId.isEmpty())
        return;
    const auto message = std::ranges::find(shown->messages, messageId, messageIdOf);
    if (message != shown->messages.end())
        m_inSight = {messageId, chatMessage(*message).conversationId};
}

void MessageFeed::moveTo(const QString& messageId)
{
    if (!m_isMoving && !m_excerpt)
        watchAround(messageId);
}

Task<bool> MessageFeed::goTo(HistoryReference message)
{
    const auto isNewest = m_searches.begin();
    m_isSearching = true;
    Place place;
    do {
        m_isSearchOutdated = false;
        place = co_await find(message);
        if (!isNewest())
            co_return false;
    } while (m_isSearchOutdated);
    m_isSearching = false;
    m_excerpt = std::move(place.excerpt);
    m_isTargetInSight = place.isFound;
    m_inSight = place.isFound ? message : HistoryReference();
    watchAround(place.isFound && !m_excerpt ? message.messageId : QString());
    co_return place.isFound;
}

Task<MessageFeed::Place> MessageFeed::find(HistoryReference message)
{
    if (co_await m_repository->hasInWindow(m_interlocutor, message.messageId))
        co_return {true};
    const auto excerpt = co_await excerptAround(m_service, m_interlocutor, message);
    if (excerpt && !co_await m_history->extendWith(m_interlocutor, *excerpt))
        co_return {true, excerpt};
    // Where nothing is newer, the newest page has it.
    co_return {co_await m_repository->hasInWindow(m_interlocutor, message.messageId)};
}

Task<> MessageFeed::fetchOlder()
{
    const bool canExcerptGrow = m_excerpt && m_excerpt->oldest && !isLoadingNewer.value();
    if (isLoadingOlder.value() || (m_excerpt && !canExcerptGrow))
        co_return;
    m_isLoadingOlder.set(true);
    if (m_excerpt) {
        const auto longer = co_await withOlder(m_service, m_interlocutor, *m_excerpt);
        m_lacksOlder = !longer;
        if (longer && m_excerpt) {
            m_excerpt = longer;
            publish();
        }
    } else {
        const ApiResult<bool> older = co_await m_history->fetchOlder(m_interlocutor);
        m_lacksOlder = !older;
        if (!older) {
            logError(QStringLiteral("MessageFeed: Could not fetch older messages"),
                *older.error().error);
        }
    }
    m_isLoadingOlder.set(false);
    if (m_lacksOlder)
        tryAgainLater();
}

Task<> MessageFeed::fetchNewer(QString messageInSight)
{
    if (isLoadingNewer.value() || isLoadingOlder.value() || !m_excerpt)
        co_return;
    m_isLoadingNewer.set(true);
    const auto longer = co_await withNewer(m_service, m_interlocutor, *m_excerpt);
    if (!longer) {
        m_lacksNewerAt = messageInSight;
        tryAgainLater();
    } else if (m_excerpt) {
        const bool isAtEnd = longer->newest == m_excerpt->newest;
        m_excerpt = longer;
        if (co_await m_history->extendWith(m_interlocutor, *longer)) {
            m_excerpt.reset();
            watchAround(messageInSight);
        } else if (isAtEnd) {
            goToNewest();
        } else {
            publish();
        }
    }
    m_isLoadingNewer.set(false);
}
