#include "core/messaging/protocol/outgoing_packet_encoder.h"

#include "core/messaging/protocol/flag_set.h"
#include "core/messaging/protocol/hex_id.h"
#include "core/messaging/protocol/packet_cursors.h"

#include <qv_messages.pb.h>

namespace wire = QVCommon::ProtocolDefs;

static const auto clientVersion = FlagSet<QVVersion>::fromValues({
    QVVersion::versionFlagUtf,
    QVVersion::versionFlagMultizoneEnhanced,
    QVVersion::versionFlagLoginFailedDetails,
    QVVersion::versionFlagTextGeneric,
    QVVersion::versionFlagAccessToken,
    QVVersion::versionFlagVintrelBasic,
    QVVersion::versionFlagVintrelAdvanced,
    QVVersion::versionFlagMultilogin,
    QVVersion::versionFlagClientAcksTxtmsg,
    QVVersion::versionFlagConversationContinuity,
    QVVersion::versionFlagExtraStatuses,
    QVVersion::versionFlagSenderMsgRead,
    QVVersion::versionFlagConferences,
    QVVersion::versionFlagExtendedStatus,
    QVVersion::versionFlagVirdan,
    QVVersion::versionFlagAiStatus,
});

static const auto clientCapabilities = FlagSet<QVCapability>::fromValues(
    {QVCapability::capsPingPong, QVCapability::capsQvmediaAudio, QVCapability::capsQvmediaVideo});

static constexpr quint32 passwordAlgorithm = 5;

template <class Flag>
static quint32 mask(const QList<Flag>& flags)
{
    return quint32(FlagSet<Flag>::fromValues(flags).maskValue());
}

static quint32 statusWord(QVUserStatus status, std::optional<StatusDescriptionFlag> flag)
{
    return std::to_underlying(status) | (flag ? std::to_underlying(*flag) : 0);
}

static quint64 idOfText(const QString& text)
{
    const auto id = parseHexId(text);
    if (!id)
        throw ProtocolError(id.error());
    return *id;
}

static QByteArray bytesOf(const google::protobuf::MessageLite& message)
{
    QByteArray bytes(qsizetype(message.ByteSizeLong()), Qt::Uninitialized);
    message.SerializeToArray(bytes.data(), int(bytes.size()));
    return bytes;
}

static QByteArray conferencePayload(quint64 conferenceId, quint32 seqNumber)
{
    return PacketWriter().writeId64(conferenceId).writeUint32LE(seqNumber).bytes();
}

static QByteArray payloadOf(const PingPacket&)
{
    return {};
}

static QByteArray payloadOf(const CliTextGenericPacket& packet)
{
    wire::CliText message;
    message.set_receiver(protocolUserIdBytes(packet.receiver).toStdString());
    message.set_classflags(mask(packet.classes));
    message.set_seq(packet.seqNumber);
    message.set_text(packet.text.toStdString());
    return bytesOf(message);
}

static QByteArray payloadOf(const CliConferenceTextGenericPacket& packet)
{
    wire::CliConferenceText message;
    message.set_classflags(mask(packet.classes));
    message.set_seq(packet.seqNumber);
    message.set_confid(packet.conferenceId);
    message.set_text(packet.text.toStdString());
    return bytesOf(message);
}

static QByteArray payloadOf(const CliMessageReadPacket& packet)
{
    wire::CliMessageRead message;
    message.set_msgtype(std::to_underlying(packet.ackType));
    message.set_id(idOfText(packet.messageId));

    const auto& address = packet.interlocutor;
    auto& interlocutor = *message.mutable_interlocutor();
    interlocutor.set_type(std::to_underlying(address.kind));
    if (address.userId)
        interlocutor.set_userid(protocolUserIdBytes(*address.userId).toStdString());
    if (address.conferenceId)
        interlocutor.set_confid(idOfText(*address.conferenceId));
    if (address.phoneNumber)
        interlocutor.set_phonenumber(address.phoneNumber->toStdString());
    return bytesOf(message);
}

static QByteArray payloadOf(const LoginRequest& packet)
{
    wire::CliLogin message;
    message.set_zoneid("pl");
    message.set_userid(protocolUserIdBytes(packet.userId).toStdString());
    message.set_hashalgorithm(passwordAlgorithm);
    message.set_useragent(packet.userAgent.toStdString());
    message.set_status(
        statusWord(QVUserStatus::statusUseLastStatus, StatusDescriptionFlag::useLastDescription));
    message.set_version64(clientVersion.maskValue());
    message.set_capabilities64(clientCapabilities.maskValue());
    message.set_installationid(packet.installationId.toStdString());
    message.set_uid(packet.uid.toStdString());
    message.set_password(packet.password.toStdString());
    if (packet.lastMessageId)
        message.set_lastknownmsgid(*packet.lastMessageId);
    return bytesOf(message);
}

static QByteArray payloadOf(const CliAckGenericPacket& packet)
{
    wire::CliAck message;
    message.set_acktype(std::to_underlying(packet.ackType));
    message.set_seq(packet.seqNumber);
    message.set_understood(true);
    return bytesOf(message);
}

static QByteArray payloadOf(const StatusChangePacket& packet)
{
    wire::CliStatusChange message;
    auto& description = *message.mutable_statusdescription();
    description.set_status(statusWord(packet.status, packet.descriptionFlag));
    if (packet.description)
        description.set_description(packet.description->toStdString());
    message.set_capabilities(clientCapabilities.maskValue());
    return bytesOf(message);
}

static QByteArray payloadOf(const CliAddNotifyAalnumPacket& packet)
{
    bool isNumber = false;
    const auto qvNumber = packet.userId.id.toUInt(&isNumber);
    if (!isNumber)
        throw ProtocolError(QStringLiteral("Not a QV number"));
    return PacketWriter()
        .writeUint32LE(qvNumber)
        .writeUint8(quint8(std::to_underlying(packet.userType)))
        .bytes();
}

static QByteArray payloadOf(const PublicDirectoryRequestPacket& packet)
{
    return PacketWriter()
        .writeUint8(quint8(std::to_underlying(packet.requestType)))
        .writeUint32LE(packet.time)
        .bytes();
}

static QByteArray payloadOf(const ConferenceFullStateRequestPacket& packet)
{
    return conferencePayload(packet.conferenceId, packet.seqNumber);
}

static QByteArray payloadOf(const LeaveConferencePacket& packet)
{
    return conferencePayload(packet.conferenceId, packet.seqNumber);
}

static QByteArray payloadOf(const KickFromConferencePacket& packet)
{
    return PacketWriter()
        .writeId64(packet.conferenceId)
        .writeUint32LE(packet.seqNumber)
        .writeUint32LE(packet.memberNumber)
        .writeUtf8Text(packet.text)
        .bytes();
}

static QByteArray payloadOf(const CloseConferencePacket& packet)
{
    return conferencePayload(packet.conferenceId, packet.seqNumber);
}

static QByteArray payloadOf(const CreateConferencePacket& packet)
{
    wire::CliConferenceCreateInvite message;
    message.set_seq(packet.seqNumber);
    for (const auto& member : packet.members) {
        auto& added = *message.add_members();
        added.set_userid(member.qvNumber);
        added.set_privileges(mask(member.privileges));
    }
    return bytesOf(message);
}

std::expected<RawPacket, QString> encodePacket(const ClientPacket& packet)
{
    try {
        return RawPacket{std::to_underlying(kindOf(packet)),
            std::visit([](const auto& typed) { return payloadOf(typed); }, packet)};
    } catch (const ProtocolError& error) {
        return std::unexpected(QString::fromUtf8(error.what()));
    }
}
