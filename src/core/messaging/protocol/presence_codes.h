#pragma once

#include "core/messaging/presence_status.h"
#include "core/messaging/protocol/enumerations.h"

// Statuses of the server that have no equivalent become `unavailable`.
PresenceStatus presenceFromProtocolStatus(QVUserStatus status);

QVUserStatus protocolStatus(PresenceStatus status);
