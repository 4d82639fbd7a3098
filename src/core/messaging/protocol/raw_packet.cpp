#include "core/messaging/protocol/raw_packet.h"

#include "core/log/log.h"
#include "core/messaging/protocol/packet_cursors.h"

static constexpr qsizetype headerSize = 8;

std::optional<RawPacket> takePacket(QByteArrayView& rest)
{
    PacketReader reader(std::exchange(rest, {}));
    if (reader.remaining() == 0)
        return std::nullopt;
    if (reader.remaining() < headerSize) {
        logError(QStringLiteral("Header is not complete"));
        return std::nullopt;
    }
    const auto typeCode = reader.readUint32LE();
    const auto payloadLength = reader.readUint32LE();
    if (reader.remaining() < qsizetype(payloadLength)) {
        logError(QStringLiteral("Data is not complete"));
        return std::nullopt;
    }
    const QByteArrayView payload = reader.readBytes(payloadLength);
    rest = reader.readBytes(reader.remaining());
    return RawPacket{typeCode, QByteArray::fromRawData(payload.data(), payload.size())};
}

QByteArray frameRawPacket(const RawPacket& packet)
{
    return PacketWriter(headerSize + packet.payload.size())
        .writeUint32LE(packet.typeCode)
        .writeUint32LE(quint32(packet.payload.size()))
        .writeBytes(packet.payload)
        .bytes();
}
