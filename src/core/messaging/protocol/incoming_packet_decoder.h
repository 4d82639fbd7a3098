#pragma once

#include "core/messaging/protocol/raw_packet.h"
#include "core/messaging/protocol/server_packets.h"

#include <expected>
#include <vector>

// Decodes one frame. Most frames contain one packet; a frame of presences contains one for each
// user. Later frames can still be decoded after an error.
std::expected<std::vector<ServerPacket>, QString> decodePacket(const RawPacket& raw);
