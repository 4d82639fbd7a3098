#pragma once

#include "core/async/clock.h"
#include "core/database/local_database.h"
#include "core/messaging/qv_client.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/pending_texts.h"

// Stores each text before sending it; if the disk is full, sends it anyway. A ping follows each
// text. If the server replies to the ping but doesn't acknowledge the text, the text is sent again
// with the same sequence number. A text whose connection was lost may have arrived, so it is first
// looked up in the history, if that is available.
class StoredPendingTexts : public PendingTexts {
public:
    StoredPendingTexts(std::shared_ptr<QVClient> client, std::shared_ptr<MessageAckTracker> tracker,
        std::shared_ptr<LocalDatabase> database, std::shared_ptr<ChatHistory> history,
        std::shared_ptr<Clock> clock);

    void sendTextMessage(const Interlocutor& interlocutor, const QString& text) override;
    std::vector<PendingText> pendingMessagesOf(const Interlocutor& interlocutor) const override;

    // Sends texts until the subscription ends.
    [[nodiscard]] Subscription start();

private:
    enum class Stage : std::uint8_t {
        waiting, // to be sent over this connection
        checkingHistory, // sent over an earlier connection; is looked up in the history
        sent, // over this connection
        pingSent, // a ping was sent after it
        overdue, // the server replied to the ping but didn't acknowledge the text
        finished, // acknowledged or rejected; the outcome is being stored
    };

    struct Text : PendingText {
        // The newest message when the text was first sent. Null if the text can't have arrived.
        std::optional<QString> newestKnownId;
        Stage stage = Stage::waiting;

        // The server recognizes a text that is sent again by this number, even after a restart. It
        // is derived from the stored id because a text sent by the previous run may still arrive.
        quint32 sequenceNumber() const { return quint32(id); }

        bool isBeingSent() const
        {
            return stage == Stage::sent || stage == Stage::pingSent || stage == Stage::overdue;
        }
    };

    Task<> load();
    void handleConnection(int connection);
    Task<> sendWaiting();
    QList<qint64> textsToSend() const;
    Task<QString> storeNewestKnownId(QList<qint64> ids);
    void sendNow(qint64 id, const QString& newestKnownId);
    void send(Text& text) const;
    bool isAnyBeingSent() const;
    void pingLater();
    void handlePingPong(QVPingPongState state);
    void changeStage(Stage former, Stage next);

    Task<> checkEarlierTexts();
    Task<bool> checkEarlierTexts(Interlocutor interlocutor);
    Task<bool> findArrivedTexts();
    void stopChecking();

    void finish(const SentMessageAck& ack);
    void finish(const MessageRejected& rejection);
    void returnToComposer(const PendingText& text, bool isByStrangerRule = false);
    Task<> replaceWithOutcome(qint64 id, std::function<void(SqlConnection&)> storeOutcome);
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
    bool m_canSend = false;
    bool m_isSending = false;
    Subscription m_nextCheck;
    QDateTime m_lastCheckFrom; // from then on, a failed check isn't repeated
    Subscription m_nextSearch;
    Subscription m_nextPing;
    std::vector<Subscription> m_streams;
};
