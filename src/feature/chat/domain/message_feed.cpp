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
    m_connections
        = m_connection->number.subscribe([this](int) { std::ignore = compareWithHistory(); });
}

// What was missed while there was no connection belongs between what is stored and what arrives
// now. So nothing new is shown before, unless it takes too long.
Task<> MessageFeed::compareWithHistory()
{
    const int connection = m_connection->number.value();
    m_isComparing = connection != 0;
    m_patience = m_clock->after(1s, [this] { endComparison(); });
    if (!m_isComparing)
        watchAround(m_around);
    const ApiResult<> newest = co_await m_history->refreshNewest(m_interlocutor);
    if (connection != m_connection->number.value())
        co_return;
    m_isHistoryOutOfReach = !newest;
    if (!newest)
        logError(QStringLiteral("MessageFeed: no newest messages"), *newest.error().error);
    endComparison();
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
                              m_stored = window;
                              publish();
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
    const bool isThere = !m_excerpt && m_around.isEmpty() && !m_isMoving;
    if (isThere && !m_isHistoryOutOfReach)
        return false;
    m_excerpt.reset();
    watchAround({});
    if (m_isHistoryOutOfReach)
        std::ignore = compareWithHistory();
    return true;
}

void MessageFeed::moveTo(const QString& messageId)
{
    if (!m_isMoving && !m_excerpt)
        watchAround(messageId);
}

Task<bool> MessageFeed::goTo(HistoryReference message)
{
    m_isSearching = true;
    bool isFound = co_await m_repository->hasInWindow(m_interlocutor, message.messageId);
    if (!isFound) {
        m_excerpt = co_await excerptAround(m_service, m_interlocutor, message);
        isFound = m_excerpt.has_value();
        // Where nothing is newer, the newest page has it.
        if (!isFound || co_await m_history->extendWith(m_interlocutor, *m_excerpt)) {
            m_excerpt.reset();
            isFound = co_await m_repository->hasInWindow(m_interlocutor, message.messageId);
        }
    }
    m_isSearching = false;
    watchAround(isFound && !m_excerpt ? message.messageId : QString());
    co_return isFound;
}

Task<> MessageFeed::fetchOlder()
{
    if (isLoadingOlder.value())
        co_return;
    m_isLoadingOlder.set(true);
    if (m_excerpt) {
        const auto longer = co_await withOlder(m_service, m_interlocutor, *m_excerpt);
        if (longer && m_excerpt) {
            m_excerpt = longer;
            publish();
        }
    } else {
        const ApiResult<bool> older = co_await m_history->fetchOlder(m_interlocutor);
        if (!older) {
            logError(QStringLiteral("MessageFeed: Could not fetch older messages"),
                *older.error().error);
        }
    }
    m_isLoadingOlder.set(false);
}

Task<> MessageFeed::fetchNewer(QString messageInSight)
{
    if (isLoadingNewer.value() || !m_excerpt)
        co_return;
    m_isLoadingNewer.set(true);
    const auto longer = co_await withNewer(m_service, m_interlocutor, *m_excerpt);
    if (longer && m_excerpt) {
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
