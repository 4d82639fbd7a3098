#pragma once

#include "core/database/local_database.h"
#include "core/database/tables/chat_tables.h"
#include "core/messaging/live_connection.h"
#include "feature/conversations/domain/message_ack_tracker.h"

// How far the user (on all devices) and the other participants have read each conversation. A mark
// covers its message and all messages before it, and never moves back.
class ReadMarks : public KeptAlive {
public:
    ReadMarks(std::shared_ptr<LiveConnection> connection, std::shared_ptr<QVClient> client,
        std::shared_ptr<MessageAckTracker> tracker, std::shared_ptr<LocalDatabase> database);

    // Also tells the server: at once, or when the next connection begins.
    Task<> markConversationRead(Interlocutor interlocutor, QString messageId);

    // Store the marks that the server reports, until the subscriptions end.
    [[nodiscard]] Subscription followReadMarkers();
    [[nodiscard]] Subscription followForwardedReads();

    // Sends the marks that were made without a connection.
    [[nodiscard]] Subscription sendWhenConnected();

private:
    using UnsentMarks = std::vector<UnsentReadMarkEntityData>;

    std::optional<QString> ownNumber() const;
    Task<> store(MessageReadMarker marker);
    Task<> sendUnsent();
    Task<> forget(UnsentMarks marks);

    std::shared_ptr<LiveConnection> m_connection;
    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<MessageAckTracker> m_tracker;
    std::shared_ptr<LocalDatabase> m_database;
    UnsentMarks m_sent; // the server may not have received them yet
    UnsentMarks m_sentBeforePing;
};
