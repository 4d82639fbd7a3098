#pragma once

#include "feature/calls/domain/call_room.h"

// The rooms of the company's media server.
class MediaCallRooms : public CallRooms {
public:
    explicit MediaCallRooms(QString serverAddress)
        : m_serverAddress(std::move(serverAddress))
    {
    }

    Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token) override;

private:
    QString m_serverAddress;
};
