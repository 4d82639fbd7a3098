#pragma once

#include "core/messaging/presence_status.h"
#include "core/messaging/protocol/enumerations.h"

// What people see of a status of the protocol.
PresenceStatus presenceFromProtocolStatus(QVUserStatus status);
