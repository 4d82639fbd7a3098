/*
 * Builds the binary packets that the server sends; a Frame pairs a packet type number with a
 * payload. FieldWriter calls give a field number, so a field can be left out, while FixedWriter
 * calls give none, so an unused place must still be written. Users, conversations and attachments
 * are encoded by shared helpers, which keeps them alike across packets. Invitations, call signals
 * and purchases are JSON that passes through event() into one packet type. Nothing is stored
 * between calls; besides the arguments, only the clock is read.
 */
#include "server_frames.h"

#include "company/links.h"

#include <QJsonArray>
#include <QJsonDocument>

#include <iconv.h>

using namespace Qt::StringLiterals;

// Field 1 tells the kind of conversation: 2 comes with the conference's id in field 3, 1 with the
// user id in field 2. A conference id other than 0 decides, even if a user is set too.
static QByteArray addressBytes(const frames::Address& address)
{
    return address.conference ? FieldWriter().varint(1, 2).fixed64(3, address.conference).bytes
                              : FieldWriter().varint(1, 1).text(2, userId(address.user)).bytes;
}

// Packets of the public directory use this code page instead of UTF-8.
static QByteArray windows1250(const QString& text)
{
    QByteArray utf8 = text.toUtf8();
    // Polish letters take two bytes in UTF-8 and one in this code page, so a buffer as long as the
    // UTF-8 text has room for them.
    QByteArray encoded(utf8.size(), '\0');
    char* from = utf8.data();
    char* to = encoded.data();
    auto fromLeft = size_t(utf8.size());
    auto toLeft = size_t(encoded.size());
    const auto converter = iconv_open("WINDOWS-1250//TRANSLIT", "UTF-8");
    iconv(converter, &from, &fromLeft, &to, &toLeft);
    iconv_close(converter);
    // iconv() lowers toLeft by the bytes it writes, so what remains is the unused end of the
    // buffer. "Łódź" has 7 bytes in UTF-8 and 4 here: toLeft ends at 3 and the last 3 bytes are
    // cut off.
    return encoded.chopped(qsizetype(toLeft));
}

// Writes a 0 byte, the count of digits and the decimal digits: 12345 becomes 0, 5, "12345". A
// quint32 has at most 10 digits, so the count fits its byte.
QByteArray userId(quint32 number)
{
    const auto digits = QByteArray::number(number);
    return FixedWriter().u8(0).u8(quint8(digits.size())).bytes + digits;
}

QString textOfUserId(const QByteArray& bytes)
{
    // Reverses userId(): the first byte is skipped unchecked and the second gives the length.
    // Input under 2 bytes gives a null string, and a length beyond the end gives just the
    // characters that are there. Without the cast, a length of 128 or more would turn negative
    // where char is signed.
    return bytes.size() < 2 ? QString() : QString::fromLatin1(bytes.mid(2, quint8(bytes[1])));
}

namespace frames {

quint32 now()
{
    // Unsigned 32 bits hold these seconds until 2106.
    return quint32(QDateTime::currentSecsSinceEpoch());
}

Frame welcome()
{
    return {1, FixedWriter().u32(0).bytes};
}

Frame loginOk(quint32 number, quint32 time)
{
    return {157, FieldWriter().varint(1, 0).varint(3, number).fixed32(4, time).bytes};
}

Frame loginFailed(int reason, quint32 number, const QString& channel)
{
    FieldWriter payload;
    payload.varint(1, quint64(reason));
    // A number of 0 or an empty channel means unknown, and its field is left out.
    if (number)
        payload.varint(2, number);
    if (!channel.isEmpty())
        payload.text(3, channel.toUtf8());
    return {178, payload.bytes};
}

Frame loginFailedReasonOnly(int reason)
{
    return {67, FixedWriter().u32(quint32(reason)).bytes};
}

Frame accessToken(const QString& token)
{
    return {140, FieldWriter().text(1, token.toUtf8()).bytes};
}

Frame pong(quint32 time)
{
    return {161, FieldWriter().fixed32(1, time).bytes};
}

static void addAttachments(FieldWriter& payload, int field, const Message& message)
{
    // Attachment ids are derived from the message's id, with 10 bits for the position of the link:
    // message 5 gives 5120, 5121 and so on. Ids of different messages stay apart up to 1024 links
    // in one. As nothing but the message is used, its ack and its copies for other clients carry
    // the same attachment ids.
    quint64 id = message.id << 10;
    for (const auto& link : linksIn(message.text))
        payload.text(field, FieldWriter().fixed64(1, id++).text(2, link.toUtf8()).bytes);
}

Frame ack(AckType type, quint32 seq, const Message& message)
{
    FieldWriter payload;
    payload.varint(1, type)
        .varint(2, seq)
        .fixed32(3, message.time)
        .fixed64(4, message.id)
        .fixed64(5, message.conversation);
    addAttachments(payload, 6, message);
    return {135, payload.bytes};
}

// Conference and private messages share the fields but differ in the packet type, and only the
// former have field 10. The conversation's id in field 11 is sent for both.
Frame received(const Message& message, quint32 seq, quint32 flags)
{
    FieldWriter payload;
    payload.text(1, userId(message.sender))
        .varint(2, flags)
        .varint(3, seq)
        .fixed32(4, message.time)
        .text(5, message.text.toUtf8())
        .fixed64(9, message.id);
    if (message.conference)
        payload.fixed64(10, message.conference);
    payload.fixed64(11, message.conversation);
    addAttachments(payload, 12, message);
    return {quint32(message.conference ? 136 : 126), payload.bytes};
}

Frame sentElsewhere(const Message& message, quint32 seq)
{
    FieldWriter payload;
    // This copy is for the sender's own clients, so field 1 has the receiver where received() has
    // the sender. In a conference there is no single receiver, and field 10 tells where the
    // message went.
    if (!message.conference)
        payload.text(1, userId(message.receiver));
    // `text` is the TextFlag here, not the writer's method of that name.
    payload.varint(2, text)
        .varint(3, seq)
        .fixed32(4, message.time)
        .text(5, message.text.toUtf8())
        .fixed64(9, message.id);
    if (message.conference)
        payload.fixed64(10, message.conference);
    payload.fixed64(11, message.conversation);
    addAttachments(payload, 12, message);
    return {quint32(message.conference ? 142 : 130), payload.bytes};
}

Frame error(ErrorType type, quint32 seq, quint32 refusedType, quint32 refusedSeq)
{
    return {159,
        FieldWriter()
            .varint(1, type)
            .varint(2, seq)
            .varint(3, refusedType)
            .varint(4, refusedSeq)
            .bytes};
}

// The time is a varint here, unlike the fixed32 of message packets, so the two calls can't be
// swapped.
Frame read(quint64 message, const Address& conversation, quint32 reader, quint32 time)
{
    return {177,
        FieldWriter()
            .fixed64(2, message)
            .text(3, addressBytes(conversation))
            .text(4, userId(reader))
            .varint(5, time)
            .bytes};
}

Frame readElsewhere(quint32 ackType, quint64 message, const Address& conversation)
{
    return {154,
        FieldWriter()
            .varint(1, ackType)
            .fixed64(2, message)
            .text(5, addressBytes(conversation))
            .bytes};
}

Frame presences(const QList<Presence>& presences)
{
    FixedWriter payload;
    for (const auto& presence : presences) {
        // The zeros between status and capabilities fill 12 bytes (4 + 4 + 2 + 1 + 1). Dropping or
        // resizing one would shift the values after it, and those of the next people too.
        payload.u32(presence.number)
            .u32(presence.status)
            .u32(0)
            .u32(0)
            .u16(0)
            .u8(0)
            .u8(0)
            .u32(presence.capabilities)
            .text(presence.description.toUtf8());
    }
    return {55, payload.bytes};
}

Frame profileVersions(const QList<const Account*>& people)
{
    FixedWriter payload;
    payload.u32(0).u32(quint32(people.size()));
    for (const auto* account : people) {
        const auto add = [&](const char* part, int version, const char* data = "") {
            payload.text(part).u32(quint32(version)).text(data);
        };
        // The second value counts the parts that follow and must equal the number of add() calls
        // below: "pubdir" and "bot" make 2, "avatar" makes 3. A new part needs a change here as
        // well.
        payload.u32(account->number).u32(account->picture ? 3 : 2);
        add("pubdir", account->directoryVersion);
        add("bot", 1, account->isBot ? "1" : "0");
        if (account->picture)
            add("avatar", account->picture);
    }
    return {68, payload.bytes};
}

Frame accountAttributes(const Account& account)
{
    const auto attribute = [](const char* key, const char* value) {
        return FieldWriter().text(1, key).text(2, value).varint(3, 0).bytes;
    };
    return {
        155, FieldWriter().text(1, attribute("ai_bot", account.hasAssistant ? "1" : "0")).bytes};
}

Frame contactListChanged(quint32 version)
{
    return {92, FixedWriter().u32(version).bytes};
}

// The envelope of JSON events. The JSON goes into field 3 as compact text, and genericType into
// field 4, which is written even when empty.
static Frame event(
    int eventType, const QJsonObject& data, quint32 seq, const QByteArray& genericType)
{
    return {132,
        FieldWriter()
            .varint(1, quint64(eventType))
            .varint(2, seq)
            .text(3, QJsonDocument(data).toJson(QJsonDocument::Compact))
            .text(4, genericType)
            .bytes};
}

static Frame notification(const QJsonObject& item, quint32 seq, const QByteArray& genericType)
{
    return event(2, {{u"flags"_s, 0}, {u"items"_s, QJsonArray{item}}}, seq, genericType);
}

// isNew changes only the generic type of the event; the state in the JSON is the same either way.
// The invitation expires 30 * 24 * 3600 = 2,592,000 seconds after this call, so sending it again
// moves the date. Numbers of users and times are JSON strings.
Frame invitation(const Invitation& invitation, quint32 seq, bool isNew)
{
    const QJsonObject sender{{u"type"_s, u"user"_s}, {u"id"_s, QString::number(invitation.sender)}};
    return notification(
        {{u"type"_s, u"notification"_s}, {u"id"_s, invitation.id}, {u"priority"_s, u"normal"_s},
            {u"expiresAt"_s, QString::number(now() + 30 * 24 * 3600)},
            {u"releaseAt"_s, QString::number(now())}, {u"subtype"_s, u"invitations/contacts"_s},
            {u"target"_s, QString::number(invitation.receiver)},
            {u"template"_s, u"invitations/contacts"_s},
            {u"args"_s, QJsonObject{{u"invitationId"_s, invitation.id}}},
            {u"appName"_s, u"invitations"_s}, {u"action"_s, QString()}, {u"sender"_s, sender},
            {u"appType"_s, u"invitations"_s}, {u"aggregate"_s, false}, {u"showOnTray"_s, true},
            {u"state"_s, u"NS_NEW"_s}},
        seq, isNew ? "new" : "");
}

// Repeats the id, type and application of the packet from invitation(), with the new state in
// place of the old one.
Frame invitationAnswered(const QString& id, const QString& state, quint32 seq)
{
    return notification(
        {{u"type"_s, u"notification"_s}, {u"id"_s, id}, {u"appType"_s, u"invitations"_s},
            {u"appName"_s, u"invitations"_s}, {u"state"_s, state}},
        seq, "");
}

Frame conferenceCreated(quint64 conference, quint32 seq)
{
    return {69, FixedWriter().u64(conference).u32(seq).bytes};
}

// The name of the signal travels as the generic type, with event type 0; `data` is passed on
// unchanged.
Frame callSignal(const QByteArray& name, const QJsonObject& data, quint32 seq)
{
    return event(0, data, seq, name);
}

Frame subscriptionPurchase(bool isPaid, quint32 seq)
{
    return event(2, {{u"success"_s, isPaid}}, seq, "subscriptionPurchase");
}

Frame conferenceInfo(const Conference& conference, quint32 seq)
{
    // Rights are bits: a poster has 0x18, and an administrator has these and 0x2, which makes
    // 0x1A.
    static constexpr quint32 poster = 0x8 | 0x10;
    static constexpr quint32 admin = 0x2 | poster;

    FixedWriter payload;
    payload.u64(conference.id)
        .u32(seq)
        .u32(conference.version)
        .u32(0)
        .u32(quint32(conference.members.size()));
    // The count written above tells how many pairs of member and rights follow, so each member
    // must get exactly one pair.
    for (const auto member : conference.members)
        payload.u32(member).u32(conference.admins.contains(member) ? admin : poster);
    return {147, payload.bytes};
}

// The packet has the administrator before the member, the reverse of the parameters.
Frame removedFromConference(quint64 conference, quint32 member, quint32 admin)
{
    return {
        82, FixedWriter().u64(conference).u32(0).u32(admin).u32(member).u32(now()).text({}).bytes};
}

Frame conferenceClosed(quint64 conference)
{
    return {83, FixedWriter().u64(conference).bytes};
}

Frame conferenceError(
    quint64 conference, quint32 refusedSeq, ConferenceErrorReason reason, quint32 member)
{
    return {71, FixedWriter().u64(conference).u32(refusedSeq).u16(reason).u32(member).bytes};
}

// The member stands in both fields 1 and 2. Someone who joins gets the rights that
// conferenceInfo() gives a poster, 0x18, and someone who leaves gets 0; keep the two functions in
// step. The version is the conference's at the time of the call, so update it first if the change
// should count.
Frame membership(const Conference& conference, quint32 member, MembershipChange change, quint32 seq)
{
    return {158,
        FieldWriter()
            .text(1, userId(member))
            .text(2, userId(member))
            .fixed32(3, change)
            .fixed32(4, now())
            .fixed32(5, change == joined ? 0x8 | 0x10 : 0)
            .varint(6, conference.version)
            .varint(7, seq)
            .fixed64(9, 0)
            .fixed64(10, conference.id)
            .fixed64(11, chatOfConference(conference.id))
            .bytes};
}

Frame publicDirectoryEntry(const Account& account)
{
    QByteArray payload = FixedWriter().u8(2).u32(now()).bytes;
    const auto add = [&](const char* key, const QString& value) {
        // Keys and values each end with a 0 byte, as in "city", 0, "Kraków", 0. append(key) stops
        // before the terminator of the C string, so it has to be added explicitly.
        payload.append(key).append('\0').append(windows1250(value)).append('\0');
    };
    add("firstname", account.firstName());
    add("lastname", account.lastName());
    add("city", account.city);
    return {14, payload};
}

} // namespace frames
