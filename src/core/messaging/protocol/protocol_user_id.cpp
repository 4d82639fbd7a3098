#include "core/messaging/protocol/protocol_user_id.h"

#include "core/messaging/protocol/packet_cursors.h"

#include <algorithm>

ProtocolUserId readProtocolUserId(QByteArrayView bytes)
{
    PacketReader reader(bytes);
    const auto type = reader.readUint8();
    if (type > quint8(SignInIdentityType::alphanumerical))
        throw ProtocolError(QStringLiteral("Invalid value"));
    const auto length = reader.readUint8();
    return {SignInIdentityType(type), QString::fromLatin1(reader.readBytes(length))};
}

QByteArray protocolUserIdBytes(const ProtocolUserId& userId)
{
    // A truncated id, or one with replaced characters, could be another user's.
    const bool fits = userId.id.size() <= 0xFF
        && std::ranges::all_of(userId.id, [](QChar c) { return c.unicode() <= 0xFF; });
    if (!fits)
        throw ProtocolError(QStringLiteral("A user id has too many or unknown characters"));
    return PacketWriter()
        .writeUint8(quint8(userId.type))
        .writeUint8(quint8(userId.id.size()))
        .writeBytes(userId.id.toLatin1())
        .bytes();
}
