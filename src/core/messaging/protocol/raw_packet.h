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

// Returns the first packet of `rest`, the unread part of a binary WebSocket message, and removes it
// there. The payload refers to the bytes of the message. An incomplete packet is dropped with
// everything after it, and the result is null.
std::optional<RawPacket> takePacket(QByteArrayView& rest);

// Returns the binary WebSocket message for a packet.
QByteArray frameRawPacket(const RawPacket& packet);
