#pragma once

#include "core/messaging/protocol/server_packets.h"

// Describes a packet for logs, for example "QVLoginFailureMessage{reason: …}". Access tokens and
// texts of users are masked. Some packets are shown only with their type.
QString packetText(const ServerPacket& packet);
