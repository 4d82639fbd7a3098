#pragma once

#include <QByteArray>

#include <vector>

// One frame of the wire: 4 bytes of type, 4 of length, the payload; little-endian.
struct RawPacket {
    quint32 typeCode = 0;
    QByteArray payload;

    bool operator==(const RawPacket&) const = default;
};

// The packets of one binary WebSocket message. A packet cut short ends it: what follows is dropped.
std::vector<RawPacket> splitMessage(const QByteArray& message);

// The binary WebSocket message that carries the packet.
QByteArray frameRawPacket(const RawPacket& packet);
