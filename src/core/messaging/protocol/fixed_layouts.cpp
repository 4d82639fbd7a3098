#include "core/messaging/protocol/fixed_layouts.h"

#include "core/messaging/protocol/enumeration_codes.h"
#include "core/messaging/protocol/hex_id.h"

#include <QHash>
#include <QStringDecoder>

#include <algorithm>
#include <ranges>

// Some codes contain all bits of an earlier code, so the last matching code is the right one.
static QVUserStatus statusOfWord(quint32 word)
{
    const auto flags = FlagSet<QVUserStatus>::fromMask(word);
    const auto lastFirst = valuesOf<QVUserStatus>() | std::views::reverse;
    const auto found
        = std::ranges::find_if(lastFirst, [&](auto status) { return flags.contains(status); });
    if (found == lastFirst.end())
        throw ProtocolError(QStringLiteral("No status in the status word %1").arg(word));
    return *found;
}

static StatusRecord readStatusRecord(PacketReader& reader)
{
    StatusRecord record;
    record.qvNumber = reader.readUint32LE();
    record.status = statusOfWord(reader.readUint32LE());
    record.version = FlagSet<QVVersion>::fromMask(reader.readUint32LE());
    record.remoteIp = reader.readUint32LE();
    record.remotePort = reader.readUint16LE();
    record.imageSize = reader.readUint8();
    record.messageLimit = reader.readUint8();
    record.capabilities = FlagSet<QVCapability>::fromMask(reader.readUint32LE());
    record.description = reader.readUtf8Text();
    return record;
}

static QList<ConferencePrivilege> readPrivileges(PacketReader& reader)
{
    return FlagSet<ConferencePrivilege>::fromMask(reader.readUint32LE())
        .members(valuesOf<ConferencePrivilege>());
}

// Reads a list that begins with its length. The sender may give a wrong length, so no memory is
// reserved for it, and the first missing element is an error.
template <class Element>
static QList<Element> readList(PacketReader& reader, Element (*readElement)(PacketReader&))
{
    QList<Element> elements;
    for (auto left = reader.readUint32LE(); left > 0; --left)
        elements.append(readElement(reader));
    return elements;
}

static KeyValuePrivilegeEntry readProperty(PacketReader& reader)
{
    auto key = reader.readLatin1Text();
    auto value = reader.readLatin1Text();
    return {std::move(key), std::move(value), readPrivileges(reader)};
}

static UserAndPrivilegesEntry readMember(PacketReader& reader)
{
    const auto userId = reader.readUint32LE();
    return {userId, readPrivileges(reader)};
}

static ExtendedStatusEntry readExtendedStatusEntry(PacketReader& reader)
{
    auto key = reader.readLatin1Text();
    const auto flags = reader.readUint32LE();
    return {std::move(key), flags, reader.readLatin1Text()};
}

static ExtendedStatusRecord readExtendedStatusRecord(PacketReader& reader)
{
    const auto qvNumber = reader.readUint32LE();
    return {qvNumber, readList(reader, readExtendedStatusEntry)};
}

static std::optional<int> parseNumber(const QString& text)
{
    bool isNumber = false;
    const int number = text.toInt(&isNumber);
    return isNumber ? std::optional(number) : std::nullopt;
}

namespace fixed_layouts {

QVServerWelcomeMessage readWelcome(PacketReader reader)
{
    reader.readUint32LE();
    return {};
}

QVServerContactStatusChangeMessage readContactStatusChange(PacketReader reader)
{
    return {readStatusRecord(reader)};
}

std::vector<ServerPacket> readNotify(PacketReader reader)
{
    std::vector<ServerPacket> packets;
    while (reader.remaining() > 0)
        packets.emplace_back(QVServerNotifyMessage{readStatusRecord(reader)});
    return packets;
}

QVLoginFailureMessage readLoginFailure(PacketReader reader)
{
    return {loginFailureReason(reader.readUint32LE())};
}

QVServerContactListChangedMessage readContactListChanged(PacketReader reader)
{
    return {reader.readUint32LE()};
}

QVServerKickedFromConferenceMessage readKickedFromConference(PacketReader reader)
{
    const auto conferenceId = reader.readId64();
    reader.readBytes(4 * sizeof(quint32));
    return {conferenceId};
}

QVServerConferenceLeftMessage readConferenceLeft(PacketReader reader)
{
    reader.readBytes(sizeof(quint64) + sizeof(quint32));
    return {};
}

QVServerConferenceInfoMessage readConferenceInfo(PacketReader reader)
{
    QVServerConferenceInfoMessage packet;
    packet.conferenceId = reader.readId64();
    packet.seqNumber = reader.readUint32LE();
    packet.infoVersion = reader.readUint32LE();
    packet.privileges = readList(reader, readProperty);
    packet.users = readList(reader, readMember);
    return packet;
}

// The five bytes without a character in this code page become "?".
static QString decodeWindows1250(QByteArrayView bytes)
{
    QString text = QStringDecoder("windows-1250")(bytes);
    const auto isUndefined = [](QChar letter) { return letter >= u'\x80' && letter < u'\xA0'; };
    std::ranges::replace_if(text, isUndefined, u'?');
    return text;
}

QVPublicDirectoryReplyMessage readPublicDirectoryReply(PacketReader reader)
{
    reader.readBytes(sizeof(quint8) + sizeof(quint32));
    const auto pieces = reader.readBytes(reader.remaining()).toByteArray().split('\0');
    QHash<QString, QString> values;
    for (qsizetype i = 0; i + 1 < pieces.size(); i += 2)
        values[QString::fromLatin1(pieces[i])] = decodeWindows1250(pieces[i + 1]);

    return {
        values[QStringLiteral("firstname")],
        values[QStringLiteral("lastname")],
        values[QStringLiteral("nickname")],
        parseNumber(values[QStringLiteral("birthyear")]),
        parseNumber(values[QStringLiteral("gender")]),
        values[QStringLiteral("city")],
    };
}

QVServerExtendedStatusMessage readExtendedStatus(PacketReader reader)
{
    reader.readUint32LE();
    return {readList(reader, readExtendedStatusRecord)};
}

QVServerConferenceCreatedMessage readConferenceCreated(PacketReader reader)
{
    auto conferenceId = hexIdText(reader.readId64());
    return {reader.readUint32LE(), std::move(conferenceId)};
}

QVServerConferenceCreationFailedMessage readConferenceCreationFailed(PacketReader reader)
{
    return {reader.readUint32LE()};
}

QVServerConferenceErrorMessage readConferenceError(PacketReader reader)
{
    QVServerConferenceErrorMessage packet;
    packet.conferenceId = reader.readId64();
    packet.errorMessageSequence = reader.readUint32LE();
    packet.failureReason = conferenceFailureReason(reader.readUint16LE());
    packet.userId = reader.readUint32LE();
    return packet;
}

QVServerConferenceClosedMessage readConferenceClosed(PacketReader reader)
{
    return {reader.readId64()};
}

} // namespace fixed_layouts
