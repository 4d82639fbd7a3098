#pragma once

#include "core/async/task.h"
#include "core/messaging/presence_status.h"

#include <QString>

class UserStatusSender : public KeptAlive {
public:
    // Without a description the server keeps the last one.
    virtual void sendStatus(PresenceStatus status, const std::optional<QString>& description) = 0;
};
