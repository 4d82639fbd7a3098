#pragma once

#include "core/async/time_since_boot.h"
#include "feature/calls/domain/call_room.h"
#include "feature/calls/infrastructure/disconnection_timer.h"

// The rooms of the company's media server.
class MediaCallRooms : public CallRooms {
public:
    explicit MediaCallRooms(
        QString serverAddress, DisconnectionTimer::TimeSource now = timeSinceBoot)
        : m_serverAddress(std::move(serverAddress))
        , m_now(std::move(now))
    {
    }

    Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token, TokenSource renew = {}) override;

private:
    QString m_serverAddress;
    DisconnectionTimer::TimeSource m_now;
};
