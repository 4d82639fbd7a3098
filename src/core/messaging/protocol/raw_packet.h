#pragma once

#include <QByteArray>

#include <optional>

// One frame of the wire: 4 bytes of type, 4 of length, the payload; little-endian.
struct RawPacket {
    quint32 typeCode = 0;
    QByteArray payload;

    bool operator==(const RawPacket&) const = default;
};

// Takes the first packet off the rest of a binary WebSocket message, whose bytes it shares. A
// packet cut short is none and ends the message: what follows is dropped.
std::optional<RawPacket> takePacket(QByteArrayView& rest);

// The binary WebSocket message that carries the packet.
QByteArray frameRawPacket(const RawPacket& packet);
