#pragma once

#include "core/messaging/server_clock.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/last_conversation_dao.h"

#include <QHash>

// Keeps the stored group conversations up to date with the server while the user is signed in.
class ConferenceService {
public:
    ConferenceService(std::shared_ptr<QVClient> client, std::shared_ptr<ServerClock> clock,
        std::shared_ptr<ConferenceInfoLocalRepository> conferences,
        std::shared_ptr<LastConversationDao> conversations);

private:
    void refreshSoon(const QVServerConferenceMembershipMessage& change);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ServerClock> m_clock;
    std::shared_ptr<ConferenceInfoLocalRepository> m_conferences;
    std::shared_ptr<LastConversationDao> m_conversations;
    QHash<quint64, Subscription> m_refreshing; // by group id
    Subscription m_packets;
};
