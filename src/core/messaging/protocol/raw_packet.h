#pragma once

#include <QByteArray>

#include <optional>

// A frame consists of 4 bytes of type, 4 bytes of length and the payload. Numbers are
// little-endian.
struct RawPacket {
    quint32 typeCode = 0;
    QByteArray payload;

    bool operator==(const RawPacket&) const = default;
};

// Removes the first packet from `rest`, the unread part of a binary WebSocket message, and returns
// it. Its payload points into the message. Returns null if `rest` is empty, or clears it and
// returns null if the packet is incomplete.
std::optional<RawPacket> takePacket(QByteArrayView& rest);

// Returns the binary WebSocket message for a packet.
QByteArray frameRawPacket(const RawPacket& packet);
