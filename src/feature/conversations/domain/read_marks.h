#pragma once

#include "core/database/local_database.h"
#include "core/database/tables/chat_tables.h"
#include "core/messaging/live_connection.h"
#include "feature/conversations/domain/message_ack_tracker.h"

// How far the user has read each conversation, also on other devices, and how far others have. A
// mark covers all messages up to its own and only goes on.
class ReadMarks : public KeptAlive {
public:
    ReadMarks(std::shared_ptr<LiveConnection> connection, std::shared_ptr<QVClient> client,
        std::shared_ptr<MessageAckTracker> tracker, std::shared_ptr<LocalDatabase> database);

    // The server learns of it, when there is no connection with the next one.
    Task<> markConversationRead(Interlocutor interlocutor, QString messageId);

    // Marks that the server reports. They work until their subscriptions end.
    [[nodiscard]] Subscription followReadMarkers();
    [[nodiscard]] Subscription followForwardedReads();

    // Sends the marks that were made without a connection.
    [[nodiscard]] Subscription sendLater();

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
    UnsentMarks m_sent; // the server may not have them yet
    UnsentMarks m_sentBeforePing;
};
