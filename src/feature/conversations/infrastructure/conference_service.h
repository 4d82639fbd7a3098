#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"
#include "feature/conversations/domain/conference_info.h"

#include <QHash>

// Keeps what is stored of the user's group conversations as the server has it, for as long as the
// user is signed in.
class ConferenceService {
public:
    ConferenceService(std::shared_ptr<QVClient> client, std::shared_ptr<Clock> clock,
        std::shared_ptr<ConferenceInfoLocalRepository> conferences);

private:
    void refreshSoon(const QVServerConferenceMembershipMessage& change);

    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<ConferenceInfoLocalRepository> m_conferences;
    QHash<quint64, Subscription> m_refreshing; // by the ids of the groups
    Subscription m_packets;
};
