#pragma once

#include "core/messaging/protocol/client_packets.h"
#include "core/messaging/protocol/raw_packet.h"

#include <expected>

// Fails if the packet contains an invalid id.
std::expected<RawPacket, QString> encodePacket(const ClientPacket& packet);
