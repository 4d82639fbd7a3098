#pragma once

#include "core/async/newest_answer.h"
#include "core/messaging/live_connection.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/chat_window.h"
#include "feature/conversations/domain/message_repository.h"

// The messages of one open chat around the place where the user is: a part of what is stored or, at
// a message from long ago, of what only the history service has.
class MessageFeed : public KeptAlive {
    ValuePublisher<std::optional<ChatWindow>> m_window{std::nullopt};
    ValuePublisher<bool> m_isLoadingOlder{false};
    ValuePublisher<bool> m_isLoadingNewer{false};

public:
    MessageFeed(std::shared_ptr<MessageRepository> repository, std::shared_ptr<ChatHistory> history,
        std::shared_ptr<ConversationHistoryRepository> service,
        std::shared_ptr<LiveConnection> connection, std::shared_ptr<Clock> clock);

    // Begins at this message or, without one and where it can't be found, at the newest.
    void open(const Interlocutor& interlocutor, const std::optional<HistoryReference>& message);
    void goToNewest();

    // Whether the user is at the newest message, or on the way there while the window ends above
    // it. New ones come into sight then; elsewhere what is in sight stays.
    bool isAtNewest() const { return std::holds_alternative<AtNewest>(m_place); }

    // Tells where the user has scrolled to: the lowest message in sight. None: the end of the
    // newest one.
    void noteInSight(const QString& messageId);

    // Bring more around what is in sight: of what is stored, or from the history.
    void moveOn();
    Task<> fetchOlder();
    Task<> fetchNewer();

    const ValueStream<std::optional<ChatWindow>> window = m_window; // nothing at first
    const ValueStream<bool> isLoadingOlder = m_isLoadingOlder;
    const ValueStream<bool> isLoadingNewer = m_isLoadingNewer;

private:
    // Where the user is. What is watched follows from it.
    struct AtNewest { };
    struct AtFound { // what the chat was opened at; its window may still be to come
        HistoryReference message;
    };
    struct AmongStored {
        QString messageId;
    };
    struct InHistory { // a part of it that isn't stored
        QString messageId;
        LastMessagesResult part;
    };
    using Place = std::variant<AtNewest, AtFound, AmongStored, InHistory>;

    // With the newest page of the history, once in each connection.
    enum class Comparison : std::uint8_t { underWay, done, failed };

    enum class Missing : std::uint8_t { nothing, older, newer }; // it couldn't be had

    void compareWithHistory();
    Task<> fetchNewest();
    void tryAgainLater();
    void tryAgain();
    QString messageToWatch() const; // none: the newest ones
    void watch();
    void leaveWindow();
    void take(const ChatWindow& stored);
    void beginAnew();
    Task<> lookFor(HistoryReference message);
    void showPart(const std::vector<MessageReadMarker>& readMarkers) const;
    void replacePart(const LastMessagesResult& former, const LastMessagesResult& longer);

    std::shared_ptr<MessageRepository> m_repository;
    std::shared_ptr<ChatHistory> m_history;
    std::shared_ptr<ConversationHistoryRepository> m_service;
    std::shared_ptr<LiveConnection> m_connection;
    std::shared_ptr<Clock> m_clock;

    Interlocutor m_interlocutor;
    Place m_place;
    Comparison m_comparison = Comparison::underWay;
    Missing m_missing = Missing::nothing;
    QString m_watched; // what messageToWatch() was then
    bool m_isAwaited = false; // its window
    NewestAnswer m_searches;
    Subscription m_patience;
    Subscription m_nextTry;
    Subscription m_keptOpen;
    Subscription m_connections;
    Subscription m_storedWindows;
};
