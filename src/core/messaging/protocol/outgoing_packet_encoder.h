#pragma once

#include "core/messaging/protocol/client_packets.h"
#include "core/messaging/protocol/raw_packet.h"

#include <expected>

// Fails when an id in the packet can't be written.
std::expected<RawPacket, QString> encodePacket(const ClientPacket& packet);
