#include "core/messaging/protocol/packet_text.h"

#include "core/messaging/protocol/enumeration_codes.h"

using namespace Qt::StringLiterals;

// Replaces private data in logs.
static const QString masked = u"***"_s;

static QString text(quint64 number)
{
    return QString::number(number);
}

static QString text(const QDateTime& time)
{
    return time.toString(Qt::ISODate);
}

static QString text(const ProtocolUserId& userId)
{
    return userId.id;
}

template <class Flag>
static QString text(const FlagSet<Flag>& flags)
{
    return u"0x"_s + QString::number(flags.maskValue(), 16);
}

template <class E>
    requires std::is_enum_v<E>
static QString text(E value)
{
    return enumText(value);
}

static QString text(const Attachment& attachment)
{
    return u"Attachment{id: "_s + text(attachment.id) + u", content: "_s + masked + u'}';
}

template <class Item>
static QString text(const QList<Item>& items)
{
    QStringList texts;
    for (const auto& item : items)
        texts.append(text(item));
    return u'[' + texts.join(u", "_s) + u']';
}

static QString text(const KeyValuePrivilegeEntry& entry)
{
    return u"KeyValuePrivilegeEntry{key: "_s + entry.key + u", value: "_s + masked
        + u", privileges: "_s + text(entry.privileges) + u'}';
}

static QString text(const UserAndPrivilegesEntry& entry)
{
    return u"UserAndPrivilegesEntry{userId: "_s + text(entry.userId) + u", privileges: "_s
        + text(entry.privileges) + u'}';
}

using Fields = std::initializer_list<std::pair<const char*, QString>>;

static QString join(const char* name, const Fields& fields, const QString& separator = u", "_s)
{
    QStringList texts;
    for (const auto& [label, value] : fields)
        texts.append(QString::fromLatin1(label) + u": "_s + value);
    return QString::fromLatin1(name) + u'{' + texts.join(separator) + u'}';
}

static QString describe(const auto& packet)
{
    return enumText(packet.kind);
}

static QString describe(const QVServerTextMessage& packet)
{
    return join("QVServerTextMessage",
        {{"sender", text(packet.sender)}, {"classFlags", text(packet.classFlags)},
            {"seqNumber", text(packet.seqNumber)}, {"timestamp", text(packet.timestamp)},
            {"text", masked}, {"html", masked}, {"richTextParts", u"[]"_s},
            {"sessionId", text(packet.sessionId)}, {"messageId", text(packet.messageId)},
            {"conversationId", text(packet.conversationId)},
            {"attachments", text(packet.attachments)}, {"category", text(packet.category)}});
}

static QString describe(const QVServerConferenceTextMessage& packet)
{
    return join("QVServerConferenceTextMessage",
        {{"sender", text(packet.sender)}, {"classFlags", text(packet.classFlags)},
            {"seqNumber", text(packet.seqNumber)}, {"timestamp", text(packet.timestamp)},
            {"conferenceId", text(packet.conferenceId)}, {"text", masked}, {"html", masked},
            {"messageId", text(packet.messageId)}, {"conversationId", text(packet.conversationId)},
            {"richTextParts", u"[]"_s}, {"attachments", text(packet.attachments)}});
}

static QString describe(const QVServerAcknowledgeMessage& packet)
{
    return join("QVServerAcknowledgeMessage",
        {{"ackType", text(packet.ackType)}, {"seqNumber", text(packet.seqNumber)},
            {"timestamp", text(packet.timestamp)}, {"messageId", text(packet.messageId)},
            {"conversationId", text(packet.conversationId)},
            {"attachments", text(packet.attachments)}, {"classFlags", text(packet.classFlags)}});
}

static QString describe(const QVServerConferenceMembershipMessage& packet)
{
    return join("QVServerConferenceMembershipMessage",
        {{"userId", text(packet.userId)}, {"initiatorId", text(packet.initiatorId)},
            {"changeType", text(packet.changeType)}, {"timestamp", text(packet.timestamp)},
            {"privilege", text(packet.privilege)}, {"version", text(packet.version)},
            {"seqNumber", text(packet.seqNumber)}, {"messageId", text(packet.messageId)},
            {"conferenceId", text(packet.conferenceId)}});
}

static QString describe(const QVServerErrorMessage& packet)
{
    return join("QVServerErrorMessage",
        {{"seq", text(packet.seq)}, {"messageSeq", text(packet.messageSeq)},
            {"errorType", text(packet.errorType)}, {"users", masked}, {"data", masked}});
}

static QString describe(const QVServerEventGenericMessage& packet)
{
    return join("QVServerEventGenericMessage",
        {{"eventType", text(packet.eventType)}, {"seq", text(packet.seq)}, {"data", masked},
            {"genericType", packet.genericType}, {"eventId", text(packet.eventId)}});
}

static QString describe(const QVAccessTokenMessage&)
{
    return join("QVAccessTokenMessage", {{"accessToken", masked}});
}

static QString describe(const QVLoginFailureMessage& packet)
{
    return join("QVLoginFailureMessage", {{"reason", text(packet.reason)}});
}

static QString describe(const QVLoginFailedGenericMessage& packet)
{
    return u"QVLoginFailedGenericMessage{\n  reason: "_s + text(packet.reason)
        + u",\n  qvNumber: "_s + text(packet.qvNumber) + u",\n  additionalData: "_s
        + packet.additionalData + u"\n}"_s;
}

static QString describePresence(const char* name, const StatusRecord& record)
{
    return join(name,
        {{"qvNumber", text(record.qvNumber)}, {"status", text(record.status)},
            {"description", masked}, {"version", text(record.version)},
            {"remoteIp", text(record.remoteIp)}, {"remotePort", text(record.remotePort)},
            {"imageSize", text(record.imageSize)}, {"messageLimit", text(record.messageLimit)},
            {"capabilities", text(record.capabilities)}});
}

static QString describe(const QVServerContactStatusChangeMessage& packet)
{
    return describePresence("QVServerContactStatusChangeMessage", packet);
}

static QString describe(const QVServerNotifyMessage& packet)
{
    return describePresence("QVServerNotifyMessage", packet);
}

static QString describe(const QVServerConferenceInfoMessage& packet)
{
    const auto vector = [](const char* name, const auto& entries) {
        return join(name, {{"entriesCount", text(entries.size())}, {"entries", text(entries)}});
    };
    return join("QVServerConferenceInfoMessage",
        {{"conferenceId", text(packet.conferenceId)}, {"seqNumber", text(packet.seqNumber)},
            {"infoVersion", text(packet.infoVersion)},
            {"privileges", vector("KeyValuePrivilegeVector", packet.privileges)},
            {"users", vector("UserAndPrivilegesVector", packet.users)}});
}

static QString describe(const QVServerConferenceErrorMessage& packet)
{
    return join("QVServerConferenceErrorMessage",
        {{"conferenceID", text(packet.conferenceId)},
            {"errorMessageSequence", text(packet.errorMessageSequence)},
            {"userId", text(packet.userId)},
            {"failureReason", text(std::to_underlying(packet.failureReason))}},
        u" "_s);
}

static QString describe(const QVUnknownMessage& packet)
{
    return join("QVUnknownMessage",
        {{"typeCode", u"0x"_s + QString::number(packet.rawTypeCode, 16)}, {"data", masked}});
}

QString packetText(const ServerPacket& packet)
{
    return std::visit([](const auto& typed) { return describe(typed); }, packet);
}
