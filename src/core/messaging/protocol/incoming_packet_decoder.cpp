#include "core/messaging/protocol/incoming_packet_decoder.h"

#include "core/messaging/protocol/enumeration_codes.h"
#include "core/messaging/protocol/fixed_layouts.h"
#include "core/messaging/protocol/hex_id.h"

#include <qv_messages.pb.h>

#include <algorithm>
#include <ranges>

namespace wire = QVCommon::ProtocolDefs;

static constexpr int maxAttachments = 1000;

static QString text(const std::string& utf8)
{
    size_t length = std::min(utf8.size(), size_t(maxTextSize));
    while (length < utf8.size() && length > 0 && (utf8[length] & 0xC0) == 0x80)
        --length; // don't cut a character in two
    return QString::fromUtf8(utf8.data(), qsizetype(length));
}

static QString textOfBytes(const std::string& bytes)
{
    return QString::fromLatin1(bytes.data(), qsizetype(bytes.size()));
}

static QDateTime time(quint32 seconds)
{
    return QDateTime::fromSecsSinceEpoch(seconds, Qt::UTC);
}

static QList<QVTextMessageClass> classFlags(quint32 mask)
{
    return FlagSet<QVTextMessageClass>::fromMask(mask).members(valuesOf<QVTextMessageClass>());
}

static QList<Attachment> attachments(const auto& messages)
{
    QList<Attachment> found;
    for (const wire::Attachment& message : messages | std::views::take(maxAttachments))
        found.append({message.attachmentid(), text(message.content())});
    return found;
}

static InterlocutorAddress interlocutor(const wire::Interlocutor& message)
{
    const auto kind = fromCode<InterlocutorAddressKind>(message.type());
    if (!kind)
        throw ProtocolError(QStringLiteral("Unknown Interlocutor type: %1").arg(message.type()));

    InterlocutorAddress address{.kind = *kind};
    if (message.has_userid())
        address.userId = readProtocolUserId(message.userid());
    if (message.has_confid())
        address.conferenceId = hexIdText(message.confid());
    if (message.has_phonenumber())
        address.phoneNumber = text(message.phonenumber());
    return address;
}

static QVServerTextMessage decode(const wire::SrvText& message)
{
    return {
        .sender = readProtocolUserId(message.sender()),
        .classFlags = classFlags(message.classflags()),
        .seqNumber = message.seq(),
        .timestamp = time(message.time()),
        .text = text(message.text()),
        .html = text(message.html()),
        .sessionId = message.sid(),
        .messageId = message.mid(),
        .conversationId = message.cid(),
        .attachments = attachments(message.attachments()),
        .category = message.category(),
    };
}

static QVServerForwardedTextMessage decode(const wire::SrvForwardedText& message)
{
    return {
        .receiver = readProtocolUserId(message.receiver()),
        .seqNumber = message.seq(),
        .timestamp = time(message.time()),
        .text = text(message.text()),
        .messageId = message.mid(),
        .conversationId = message.cid(),
        .attachments = attachments(message.attachments()),
    };
}

static QVServerConferenceTextMessage decode(const wire::SrvConferenceText& message)
{
    return {
        .sender = readProtocolUserId(message.sender()),
        .classFlags = classFlags(message.classflags()),
        .seqNumber = message.seq(),
        .timestamp = time(message.time()),
        .conferenceId = message.confid(),
        .text = text(message.text()),
        .html = text(message.html()),
        .messageId = message.mid(),
        .conversationId = message.cid(),
        .attachments = attachments(message.attachments()),
    };
}

static QVServerConferenceForwardedTextMessage decode(
    const wire::SrvConferenceForwardedText& message)
{
    return {
        .conferenceId = message.confid(),
        .seqNumber = message.seq(),
        .timestamp = time(message.time()),
        .text = text(message.text()),
        .messageId = message.mid(),
        .conversationId = message.cid(),
        .attachments = attachments(message.attachments()),
    };
}

static QVServerAcknowledgeMessage decode(const wire::SrvAck& message)
{
    const auto ackType = fromCode<QVAcknowledgeType>(message.acktype());
    if (!ackType)
        throw ProtocolError(QStringLiteral("Unknown acknowledgement %1").arg(message.acktype()));
    return {
        .ackType = *ackType,
        .seqNumber = message.seq(),
        .timestamp = time(message.time()),
        .messageId = message.mid(),
        .conversationId = message.cid(),
        .attachments = attachments(message.attachments()),
        .classFlags = classFlags(message.classflags()),
    };
}

static QVAccessTokenMessage decode(const wire::SrvAccessToken& message)
{
    return {text(message.accesstoken())};
}

static QVServerAccountSettingsMessage decode(const wire::SrvAccountSettings& message)
{
    QVServerAccountSettingsMessage packet;
    for (const auto& setting : message.settings())
        packet.settings.append({text(setting.key()), text(setting.value()), setting.modified()});
    return packet;
}

static QVLoginFailedGenericMessage decode(const wire::SrvLoginFailedGeneric& message)
{
    return {loginFailureReason(message.reason()), message.qvnr(), text(message.additionaldata())};
}

static QVLoginOkMessage decode(const wire::SrvLoginOkGeneric& message)
{
    return {
        message.qvnr(), message.has_time() ? std::optional(time(message.time())) : std::nullopt};
}

static QVPongMessage decode(const wire::Pong&)
{
    return {};
}

static QVArchiveEntryMessage decode(const wire::ArchiveEntry& message)
{
    return {message.messagetype(), message.seq()};
}

static QVServerMessageReadMessage decode(const wire::SrvMessageRead& message)
{
    return {message.msgid(), readProtocolUserId(message.reader()),
        interlocutor(message.interlocutor()), message.readtimestamp()};
}

static QVServerForwardedMessageReadMessage decode(const wire::SrvForwardedMessageRead& message)
{
    return {hexIdText(message.mid()), interlocutor(message.interlocutor())};
}

static QVServerConferenceMembershipMessage decode(const wire::SrvConferenceMembership& message)
{
    return {
        .userId = readProtocolUserId(message.userid()),
        .initiatorId = readProtocolUserId(message.initiatorid()),
        .changeType = message.changetype(),
        .timestamp = time(message.time()),
        .privilege = message.privilege(),
        .version = message.version(),
        .seqNumber = message.seq(),
        .messageId = message.mid(),
        .conferenceId = message.confid(),
    };
}

static QVServerErrorMessage decode(const wire::SrvError& message)
{
    QVServerErrorMessage packet{
        .seq = message.seq(),
        .messageSeq = message.msgseq(),
        .errorType = serverErrorType(message.errortype()),
        .data = textOfBytes(message.data()),
    };
    for (const auto& user : message.users())
        packet.users.append(textOfBytes(user));
    return packet;
}

static QVServerEventGenericMessage decode(const wire::SrvEvent& message)
{
    const auto eventType = fromCode<ServerEventType>(message.eventtype());
    if (!eventType)
        throw ProtocolError(QStringLiteral("Unknown event %1").arg(message.eventtype()));
    return {*eventType, message.seq(), textOfBytes(message.data()), text(message.generictype()),
        message.eventid()};
}

// Decodes a payload that is a Protocol Buffers message. Missing required fields get their defaults.
template <class Message>
static std::vector<ServerPacket> parse(const RawPacket& raw)
{
    Message message;
    if (!message.ParsePartialFromArray(raw.payload.data(), int(raw.payload.size())))
        throw ProtocolError(QStringLiteral("Malformed payload"));
    return {decode(message)};
}

static std::vector<ServerPacket> decodePayload(const RawPacket& raw)
{
    using enum QVServerMessageType;
    const PacketReader payload(raw.payload);
    switch (serverMessageType(raw.typeCode)) {
    case unknown:
        return {QVUnknownMessage{raw.typeCode, {raw.payload.data(), raw.payload.size()}}};
    case messageTypeSrvWelcome:
        return {fixed_layouts::readWelcome(payload)};
    case messageTypeSrvContactStatusChangeMultizone:
        return {fixed_layouts::readContactStatusChange(payload)};
    case messageTypeSrvNotifyMultizone:
        return fixed_layouts::readNotify(payload);
    case messageTypeSrvLoginFailedDetail:
        return {fixed_layouts::readLoginFailure(payload)};
    case messageTypeSrvContactListChanged:
        return {fixed_layouts::readContactListChanged(payload)};
    case messageTypeSrvTextGeneric:
        return parse<wire::SrvText>(raw);
    case messageTypeSrvForwardedTextGeneric:
        return parse<wire::SrvForwardedText>(raw);
    case messageTypeSrvAckGeneric:
        return parse<wire::SrvAck>(raw);
    case messageTypeSrvConferenceTextGeneric:
        return parse<wire::SrvConferenceText>(raw);
    case messageTypeSrvKickedFromConference:
        return {fixed_layouts::readKickedFromConference(payload)};
    case messageTypeSrvConferenceForwardedLeft:
        return {fixed_layouts::readConferenceLeft(payload)};
    case messageTypeSrvAccessToken:
        return parse<wire::SrvAccessToken>(raw);
    case messageTypeSrvConferenceForwardedTextGeneric:
        return parse<wire::SrvConferenceForwardedText>(raw);
    case messageTypeSrvConferenceFullInfo:
        return {fixed_layouts::readConferenceInfo(payload)};
    case messageTypeSrvForwardedMessageRead:
        return parse<wire::SrvForwardedMessageRead>(raw);
    case messageTypeSrvLoginOkGeneric:
        return parse<wire::SrvLoginOkGeneric>(raw);
    case messageTypeCliArchiveEntry:
        return parse<wire::ArchiveEntry>(raw);
    case messageTypePongGeneric:
        return parse<wire::Pong>(raw);
    case messageTypeSrvMessageRead:
        return parse<wire::SrvMessageRead>(raw);
    case messageTypeSrvAccountSetting:
        return parse<wire::SrvAccountSettings>(raw);
    case messageTypeSrvPubDir:
        return {fixed_layouts::readPublicDirectoryReply(payload)};
    case messageTypeSrvExtendedStatus:
        return {fixed_layouts::readExtendedStatus(payload)};
    case messageTypeSrvEventGeneric:
        return parse<wire::SrvEvent>(raw);
    case messageTypeSrvLoginFailedGeneric:
        return parse<wire::SrvLoginFailedGeneric>(raw);
    case messageTypeSrvConferenceForwardedInvite:
        return {QVServerConferenceInviteMessage()};
    case messageTypeSrvConferenceMembership:
        return parse<wire::SrvConferenceMembership>(raw);
    case messageTypeSrvConferenceCreated:
        return {fixed_layouts::readConferenceCreated(payload)};
    case messageTypeSrvConferenceCreationFailed:
        return {fixed_layouts::readConferenceCreationFailed(payload)};
    case messageTypeSrvConferenceErrorMessage:
        return {fixed_layouts::readConferenceError(payload)};
    case messageTypeSrvError:
        return parse<wire::SrvError>(raw);
    case messageTypeDisconnect:
        return {QVServerDisconnectMessage()};
    case messageTypeSrvConferenceClosed:
        return {fixed_layouts::readConferenceClosed(payload)};
    }
    Q_UNREACHABLE();
}

std::expected<std::vector<ServerPacket>, QString> decodePacket(const RawPacket& raw)
{
    try {
        return decodePayload(raw);
    } catch (const ProtocolError& error) {
        return std::unexpected(QString::fromUtf8(error.what()));
    }
}
