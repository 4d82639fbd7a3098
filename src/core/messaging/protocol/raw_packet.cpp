#include "core/messaging/protocol/raw_packet.h"

#include "core/log/log.h"
#include "core/messaging/protocol/packet_cursors.h"

static constexpr qsizetype headerSize = 8;

std::vector<RawPacket> splitMessage(const QByteArray& message)
{
    std::vector<RawPacket> packets;
    PacketReader reader(message);
    while (reader.remaining() > 0) {
        if (reader.remaining() < headerSize) {
            logError(QStringLiteral("Header is not complete"));
            break;
        }
        const auto typeCode = reader.readUint32LE();
        const auto payloadLength = reader.readUint32LE();
        if (reader.remaining() < qsizetype(payloadLength)) {
            logError(QStringLiteral("Data is not complete"));
            break;
        }
        packets.emplace_back(typeCode, reader.readBytes(payloadLength).toByteArray());
    }
    return packets;
}

QByteArray frameRawPacket(const RawPacket& packet)
{
    return PacketWriter(headerSize + packet.payload.size())
        .writeUint32LE(packet.typeCode)
        .writeUint32LE(quint32(packet.payload.size()))
        .writeBytes(packet.payload)
        .bytes();
}
