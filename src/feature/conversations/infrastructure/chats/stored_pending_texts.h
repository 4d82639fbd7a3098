#pragma once

#include "core/async/clock.h"
#include "core/database/local_database.h"
#include "core/messaging/live_connection.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/pending_texts.h"

// Each text is stored before it goes out; on a full disk it goes out all the same. While the
// server doesn't answer, it goes out again and again, under its old number. One that went out
// before a connection was lost may have arrived: it is looked for in the history first, as long as
// that answers.
class StoredPendingTexts : public PendingTexts {
public:
    StoredPendingTexts(std::shared_ptr<LiveConnection> connection,
        std::shared_ptr<MessageAckTracker> tracker, std::shared_ptr<Acknowledgements> numbers,
        std::shared_ptr<LocalDatabase> database, std::shared_ptr<ChatHistory> history,
        std::shared_ptr<Clock> clock);

    void sendTextMessage(const Interlocutor& interlocutor, const QString& text) override;
    std::vector<PendingText> pendingMessagesOf(const Interlocutor& interlocutor) const override;

    // Works until the subscription ends.
    [[nodiscard]] Subscription start();

private:
    struct Text : PendingText {
        std::optional<qint64> sequenceNumber; // the same over all connections of a session
        std::optional<QString> newestKnownId; // when it went out; it may have arrived since
        bool isSought = false; // in the history
        bool isOut = false; // over this connection
        bool isAnswered = false; // what became of it is being stored

        void setAnswered()
        {
            isAnswered = true;
            isSought = false;
        }
    };

    Task<> load();
    void begin(int connection);
    Task<> sendWaiting();
    QList<qint64> waiting() const;
    Task<QString> noteGoingOut(QList<qint64> ids);
    void sendNow(qint64 id, const QString& newestKnownId);
    void send(const Text& text) const;
    void sendUnansweredLater();

    Task<> checkEarlierTexts();
    Task<bool> checkEarlierTexts(Interlocutor interlocutor);
    Task<bool> lookInHistory();
    void stopSeeking();

    void finish(const SentMessageAck& ack);
    void giveBack(const MessageRejected& rejection);
    Task<> end(qint64 id, std::function<void(SqlConnection&)> storeOutcome);
    void forget(const QList<qint64>& ids);
    Text* find(qint64 id);
    Text* findSent(qint64 sequenceNumber);

    std::shared_ptr<LiveConnection> m_connection;
    std::shared_ptr<MessageAckTracker> m_tracker;
    std::shared_ptr<Acknowledgements> m_numbers;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<ChatHistory> m_history;
    std::shared_ptr<Clock> m_clock;

    std::vector<Text> m_texts; // in the order of writing
    qint64 m_lastId = 0;
    qint64 m_lastRefusedId = 0;
    bool m_mayGoOut = false;
    bool m_isSending = false;
    Subscription m_nextCheck;
    Subscription m_endOfSeeking;
    Subscription m_nextLook;
    Subscription m_nextRepetition;
    std::vector<Subscription> m_streams;
};
