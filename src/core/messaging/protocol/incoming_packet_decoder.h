#pragma once

#include "core/messaging/protocol/raw_packet.h"
#include "core/messaging/protocol/server_packets.h"

#include <expected>
#include <vector>

// Reads one frame. Most hold one packet, a frame of presences one for each user. The error says
// what is wrong with a frame that can't be read; the frames after it are still good.
std::expected<std::vector<ServerPacket>, QString> decodePacket(const RawPacket& raw);
