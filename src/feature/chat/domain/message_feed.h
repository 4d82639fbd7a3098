#pragma once

#include "core/async/newest_answer.h"
#include "core/messaging/live_connection.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/chat_window.h"
#include "feature/conversations/domain/message_repository.h"

// The messages of one open chat around the place where the user looks: a part of what is stored
// or, at a message from long ago, of what only the history service has.
class MessageFeed : public KeptAlive {
    ValuePublisher<std::optional<ChatWindow>> m_window{std::nullopt};
    ValuePublisher<bool> m_isLoadingOlder{false};
    ValuePublisher<bool> m_isLoadingNewer{false};

public:
    MessageFeed(std::shared_ptr<MessageRepository> repository, std::shared_ptr<ChatHistory> history,
        std::shared_ptr<ConversationHistoryRepository> service,
        std::shared_ptr<LiveConnection> connection, std::shared_ptr<Clock> clock);

    // Begins at the newest messages.
    void open(const Interlocutor& interlocutor);

    // False when the message can't be found, or the user has gone to the newest ones meanwhile:
    // then those stay.
    Task<bool> goTo(HistoryReference message);
    // False when it is there.
    bool goToNewest();

    // Tells which message is in sight, so that it stays there. None: the newest one.
    void noteInSight(const QString& messageId);

    // Brings more around this message, which is in sight.
    void moveTo(const QString& messageId);
    Task<> fetchOlder();
    Task<> fetchNewer(QString messageInSight);

    const ValueStream<std::optional<ChatWindow>> window = m_window; // nothing at first
    const ValueStream<bool> isLoadingOlder = m_isLoadingOlder;
    const ValueStream<bool> isLoadingNewer = m_isLoadingNewer;

private:
    // Where a message is: among the stored ones, or in a part of the history.
    struct Place {
        bool isFound = false;
        std::optional<LastMessagesResult> excerpt = {};
    };

    void compareWithHistory();
    Task<> fetchNewest();
    Task<Place> find(HistoryReference message);
    void watchAround(const QString& messageId);
    void endComparison();
    void publish() const;
    void tryAgainLater();
    void tryAgain();

    std::shared_ptr<MessageRepository> m_repository;
    std::shared_ptr<ChatHistory> m_history;
    std::shared_ptr<ConversationHistoryRepository> m_service;
    std::shared_ptr<LiveConnection> m_connection;
    std::shared_ptr<Clock> m_clock;

    Interlocutor m_interlocutor;
    QString m_around; // empty: at the newest messages
    HistoryReference m_inSight; // the same
    bool m_isTargetInSight = false; // what the chat was opened at, until the user scrolls
    std::optional<ChatWindow> m_stored;
    std::optional<LastMessagesResult> m_excerpt; // shown in its place
    bool m_isHistoryOutOfReach = false;
    bool m_isComparing = false;
    bool m_isUpToDate = false; // the newest page has come since the connection began
    NewestAnswer m_searches;
    bool m_isSearching = false;
    bool m_isSearchOutdated = false;
    bool m_isMoving = false;
    bool m_lacksOlder = false; // they couldn't be had
    std::optional<QString> m_lacksNewerAt; // the same, with what was in sight
    Subscription m_patience;
    Subscription m_nextTry;
    Subscription m_keptOpen;
    Subscription m_connections;
    Subscription m_storedWindows;
};
