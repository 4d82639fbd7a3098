#pragma once

#include "core/async/clock.h"
#include "core/database/local_database.h"
#include "core/messaging/qv_client.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/pending_texts.h"

// Each text is stored before it goes out; on a full disk it goes out all the same. Slow lines take
// their time: a ping follows it, and only when that was answered and the text wasn't, it goes out
// again, under its old number. One that went out before a connection was lost may have arrived: it
// is looked for in the history first, as long as that answers.
class StoredPendingTexts : public PendingTexts {
public:
    StoredPendingTexts(std::shared_ptr<QVClient> client, std::shared_ptr<MessageAckTracker> tracker,
        std::shared_ptr<LocalDatabase> database, std::shared_ptr<ChatHistory> history,
        std::shared_ptr<Clock> clock);

    void sendTextMessage(const Interlocutor& interlocutor, const QString& text) override;
    std::vector<PendingText> pendingMessagesOf(const Interlocutor& interlocutor) const override;

    // Works until the subscription ends.
    [[nodiscard]] Subscription start();

private:
    enum class Stage : std::uint8_t {
        waiting, // to go out over this connection
        sought, // in the history, for it went out over an earlier one
        out, // over this connection
        beforePing, // a ping has followed it
        overdue, // that ping was answered, the text not yet
        answered, // what became of it is being stored
    };

    struct Text : PendingText {
        std::optional<QString> newestKnownId; // when it went out; it may have arrived since
        Stage stage = Stage::waiting;

        // The server knows a text by it that comes again, also after the program's next start: what
        // a killed one has sent may still be on its way.
        quint32 sequenceNumber() const { return quint32(id); }

        bool isUnderWay() const
        {
            return stage == Stage::out || stage == Stage::beforePing || stage == Stage::overdue;
        }
    };

    Task<> load();
    void begin(int connection);
    Task<> sendWaiting();
    QList<qint64> waiting() const;
    Task<QString> noteGoingOut(QList<qint64> ids);
    void sendNow(qint64 id, const QString& newestKnownId);
    void send(Text& text) const;
    bool isAnyUnderWay() const;
    void pingLater();
    void follow(QVPingPongState state);
    void change(Stage former, Stage next);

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

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<MessageAckTracker> m_tracker;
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
    Subscription m_nextPing;
    std::vector<Subscription> m_streams;
};
