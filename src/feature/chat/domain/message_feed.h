#pragma once

#include "core/async/newest_request.h"
#include "core/messaging/live_connection.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/chat_window.h"
#include "feature/conversations/domain/message_repository.h"

// The messages of an open chat around the user's scroll position. They come from the database, or
// from the history service if this part of the history isn't stored.
class MessageFeed : public KeptAlive {
    ValuePublisher<std::optional<ChatWindow>> m_window{std::nullopt};
    ValuePublisher<bool> m_isLoadingOlder{false};
    ValuePublisher<bool> m_isLoadingNewer{false};

public:
    MessageFeed(std::shared_ptr<MessageRepository> repository, std::shared_ptr<ChatHistory> history,
        std::shared_ptr<ConversationHistoryRepository> service,
        std::shared_ptr<LiveConnection> connection, std::shared_ptr<Clock> clock);

    // Begins at `message`, or at the newest message if it is null or can't be found.
    void open(const Interlocutor& interlocutor, const std::optional<HistoryReference>& message);
    void goToNewest();

    // Whether the user is at the newest message, or has asked to go there while it isn't loaded
    // yet. Then new messages are scrolled into view; otherwise the visible messages stay in place.
    bool isAtNewest() const { return std::holds_alternative<AtNewest>(m_position); }

    // Sets the lowest visible message. Empty: the newest message is visible to its end.
    void setLowestVisible(const QString& messageId);

    // Load more messages around the visible ones: moveWindow() from the database, fetchOlder() and
    // fetchNewer() from the history service.
    void moveWindow();
    Task<> fetchOlder();
    Task<> fetchNewer();

    const ValueStream<std::optional<ChatWindow>> window = m_window; // null until loaded
    const ValueStream<bool> isLoadingOlder = m_isLoadingOlder;
    const ValueStream<bool> isLoadingNewer = m_isLoadingNewer;

private:
    // The user's scroll position. It determines which window is watched.
    struct AtNewest { };
    struct AtTarget { // the message that the chat was opened at, until it is shown
        HistoryReference message;
    };
    struct AtStored {
        QString messageId;
    };
    struct AtExcerpt { // in a part of the history that isn't stored
        QString messageId;
        LastMessagesResult excerpt;
    };
    using Position = std::variant<AtNewest, AtTarget, AtStored, AtExcerpt>;

    // State of the comparison with the newest page of the history, made once per connection.
    enum class Comparison : std::uint8_t { running, done, failed };

    // The messages that couldn't be fetched.
    enum class Missing : std::uint8_t { nothing, older, newer };

    void compareWithHistory();
    Task<> fetchNewest();
    void retryLater();
    void retry();
    QString messageToWatch() const; // empty: the newest messages
    void watch();
    void stopWatching();
    void showStored(const ChatWindow& stored);
    void restart();
    Task<> findInHistory(HistoryReference message);
    void showExcerpt(const std::vector<MessageReadMarker>& readMarkers) const;
    void replaceExcerpt(const LastMessagesResult& former, const LastMessagesResult& longer);

    std::shared_ptr<MessageRepository> m_repository;
    std::shared_ptr<ChatHistory> m_history;
    std::shared_ptr<ConversationHistoryRepository> m_service;
    std::shared_ptr<LiveConnection> m_connection;
    std::shared_ptr<Clock> m_clock;

    Interlocutor m_interlocutor;
    Position m_position;
    Comparison m_comparison = Comparison::running;
    Missing m_missing = Missing::nothing;
    QString m_watched; // messageToWatch() for the watched window
    bool m_isWindowPending = false; // no window has arrived since watch()
    NewestRequest m_searches;
    Subscription m_timeout;
    Subscription m_nextTry;
    Subscription m_keptOpen;
    Subscription m_connections;
    Subscription m_storedWindows;
};
