#pragma once

#include "core/messaging/protocol/raw_packet.h"

#include <vector>

// Splits a message into packets. Each has its own copy of the bytes.
inline std::vector<RawPacket> splitMessage(const QByteArray& message)
{
    std::vector<RawPacket> packets;
    QByteArrayView rest = message;
    while (std::optional<RawPacket> packet = takePacket(rest)) {
        packet->payload.detach();
        packets.push_back(std::move(*packet));
    }
    return packets;
}
