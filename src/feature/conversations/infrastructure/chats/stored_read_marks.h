#pragma once

#include "core/database/local_database.h"
#include "core/database/tables/chat_tables.h"
#include "feature/conversations/domain/live_connection.h"
#include "feature/conversations/domain/message_ack_tracker.h"
#include "feature/conversations/domain/read_marks.h"

// Also follows how far others have read, and the user on other devices.
class StoredReadMarks : public ReadMarks {
public:
    StoredReadMarks(std::shared_ptr<LiveConnection> connection, std::shared_ptr<QVClient> client,
        std::shared_ptr<MessageAckTracker> tracker, std::shared_ptr<LocalDatabase> database);

    Task<> markConversationRead(Interlocutor interlocutor, QString messageId) override;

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
