#pragma once

#include "core/messaging/protocol/server_packets.h"

// How a packet appears in logs: "QVLoginFailureMessage{reason: …}". Tokens and what people write
// are masked. Packets that say nothing beyond their kind show that.
QString packetText(const ServerPacket& packet);
