#pragma once

#include "core/messaging/presence_status.h"
#include "core/messaging/protocol/enumerations.h"

// What the server's statuses mean. Those without a meaning of their own are "unavailable".
PresenceStatus presenceFromProtocolStatus(QVUserStatus status);

QVUserStatus protocolStatus(PresenceStatus status);
