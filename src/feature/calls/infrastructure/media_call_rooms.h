#pragma once

#include "core/async/time_since_boot.h"
#include "feature/calls/domain/call_room.h"
#include "feature/calls/infrastructure/absence.h"

// The rooms of the company's media server.
class MediaCallRooms : public CallRooms {
public:
    explicit MediaCallRooms(QString serverAddress, Absence::TimeSource now = timeSinceBoot)
        : m_serverAddress(std::move(serverAddress))
        , m_now(std::move(now))
    {
    }

    Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token, TokenSource renew = {}) override;

private:
    QString m_serverAddress;
    Absence::TimeSource m_now;
};
