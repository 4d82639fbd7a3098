/*
 * Checks the two stages that turn received bytes into packets, and the text that packets leave in
 * logs. splitMessage cuts a message into frames, each a type code and a payload length of four
 * little-endian bytes, then the payload; decodePacket turns one frame into a list of typed packets
 * or an error. Most inputs are hex strings whose spaces separate fields, since QByteArray::fromHex
 * skips them. The tables cover valid frames, damaged ones and single status words, and packetText
 * is tested on packets built directly.
 */
#include "core/messaging/protocol/incoming_packet_decoder.h"

#include "core/messaging/protocol/packet_text.h"
#include "split_message.h"

#include <QTest>

using namespace Qt::StringLiterals;

// Tests how received bytes are decoded.
class IncomingPacketsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    // Qt Test pairs these slots by name: the one ending in _data fills a table, and its partner
    // then runs once for each row.
    void messagesAreSplitIntoFrames_data();
    void messagesAreSplitIntoFrames();
    void framesBecomeTypedPackets();
    void damagedFramesAreRefused_data();
    void damagedFramesAreRefused();
    void statusWordsAreDecoded_data();
    void statusWordsAreDecoded();
    void longTextsAreTruncated();
    void logsShowPacketsWithoutTheirSecrets();
};

// In the frames below this time is 00F15365, which is 0x6553F100 in little-endian order.
static const auto noon = QDateTime::fromSecsSinceEpoch(1'700'000'000);
// As a sender this user is written 00 05 3637383930: the identity type, the length of the name and
// its ASCII digits.
static const ProtocolUserId user67890{SignInIdentityType::numerical, u"67890"_s};

// Returns the only frame in the hex string. If there are none or several, the result is an empty
// RawPacket, so a mistyped length in a test's input doesn't pass for a usable frame.
static RawPacket frame(const char* hex)
{
    const auto packets = splitMessage(QByteArray::fromHex(hex));
    return packets.size() == 1 ? packets.front() : RawPacket();
}

void IncomingPacketsTest::messagesAreSplitIntoFrames_data()
{
    QTest::addColumn<QByteArray>("message");
    QTest::addColumn<QList<quint32>>("types");
    QTest::addColumn<QString>("error");

    QTest::newRow("nothing") << QByteArray() << QList<quint32>() << QString();
    QTest::newRow("no payload") << QByteArray("0B000000 00000000") << QList<quint32>{11}
                                << QString();
    // The type code FFFFFFFF must come out as 4,294,967,295 and not as a negative number.
    QTest::newRow("two, the second of an unsigned type")
        << QByteArray("0B000000 00000000 FFFFFFFF 01000000 AA") << QList<quint32>{11, 0xFFFFFFFF}
        << QString();
    // The last header announces four bytes but three follow. The two complete frames before it are
    // kept.
    QTest::newRow("the third one is cut")
        << QByteArray("0B000000 00000000 0B000000 00000000 01000000 04000000 000000")
        << QList<quint32>{11, 11} << u"Data is not complete"_s;
    QTest::newRow("half a header")
        << QByteArray("0B000000 000000") << QList<quint32>() << u"Header is not complete"_s;
    QTest::newRow("stray bytes") << QByteArray("0B000000 00000000 010203") << QList<quint32>{11}
                                 << u"Header is not complete"_s;
    // The announced length of 4,294,967,295 must not wrap round or turn into -1 when it is
    // compared with the single byte that is left.
    QTest::newRow("a wrong length")
        << QByteArray("0B000000 FFFFFFFF 01") << QList<quint32>() << u"Data is not complete"_s;
}

void IncomingPacketsTest::messagesAreSplitIntoFrames()
{
    QFETCH(QByteArray, message);
    QFETCH(QList<quint32>, types);
    QFETCH(QString, error);

    // This has to precede the call that logs. It also makes the error text part of the test,
    // because Qt Test reports a failure if the announced message never appears.
    if (!error.isEmpty())
        QTest::ignoreMessage(QtCriticalMsg, error.toUtf8());
    QList<quint32> found;
    for (const auto& packet : splitMessage(QByteArray::fromHex(message)))
        found.append(packet.typeCode);
    QCOMPARE(found, types);
}

// Pairs each frame with the exact list of packets it must yield. A list is needed because a frame
// of type 0x37 carries any number of presences: the cases have one, two and none. The same record
// under type 0x36 becomes a status change instead. Types without a decoder, such as 1234, become a
// QVUnknownMessage that keeps the payload, so they aren't errors.
void IncomingPacketsTest::framesBecomeTypedPackets()
{
    using enum ConferencePrivilege;
    const QList<QVTextMessageClass> msg{QVTextMessageClass::messageClassMsg};
    const InterlocutorAddress with67890{.userId = user67890};
    // Written as a record of 28 bytes: 32090100 is 0x10932, or 67890, then come the status 2,
    // fields that are zero here, the capability bits 0x10 and a description length of 0.
    const StatusRecord available67890{.qvNumber = 67890,
        .status = QVUserStatus::statusAvail,
        .capabilities = FlagSet<QVCapability>::fromValues({QVCapability::capsPingPong})};
    // Here the status word is 0x4005: the bit 0x4000 accompanies a description and the rest, 5, is
    // the status. The description's length of 2 counts UTF-8 bytes, as "ż" is C5BC.
    auto busy1000 = available67890;
    busy1000.qvNumber = 1000;
    busy1000.status = QVUserStatus::statusBusyDescr;
    busy1000.description = u"ż"_s;

    // Payloads come in two forms. Some are Protocol Buffers messages: in 18B960 the byte 18 is the
    // tag of field 3, and B960 is the varint 0x39 + 0x60 * 128 = 12345. Others have fixed
    // little-endian fields, such as 39300000 for the same number. Privileges are bits: 0x1A is 2 +
    // 8 + 16, which gives admin, poster and listener, while 0x18 lacks admin.
    const struct {
        const char* frame;
        // Unknown reasons for a failed login (0x63) or a conference error (9) map to an "unknown"
        // value, so the failure still gets reported. Absent optional fields keep defaults: a text
        // message with only a sender has an empty text and the time 0.
        std::vector<ServerPacket> packets;
    } cases[]{
        {"01000000 04000000 00000000", {QVServerWelcomeMessage()}},
        {"9D000000 0A000000 0800 18B960 2500F15365",
            {QVLoginOkMessage{12345, QDateTime::fromSecsSinceEpoch(1'700'000'000)}}},
        {"9D000000 05000000 0800 18B960", {QVLoginOkMessage{12345}}},
        {"8C000000 04000000 0A025431", {QVAccessTokenMessage{u"T1"_s}}},
        {"B2000000 02000000 0801",
            {QVLoginFailedGenericMessage{
                .reason = QVLoginFailureReason::loginFailedReasonPassword}}},
        {"B2000000 02000000 0863",
            {QVLoginFailedGenericMessage{.reason = QVLoginFailureReason::loginFailedUnknown}}},
        {"43000000 04000000 01000000",
            {QVLoginFailureMessage{QVLoginFailureReason::loginFailedReasonPassword}}},
        {"A1000000 05000000 0D00F15365", {QVPongMessage()}},
        {"87000000 1B000000 0801 1000 1D00F15365 210100000000000010 290001000000000010",
            {QVServerAcknowledgeMessage{.ackType = QVAcknowledgeType::ackTypeTextMessage,
                .timestamp = noon,
                .messageId = 0x1000000000000001,
                .conversationId = 0x1000000000000100}}},
        {"7E000000 2D000000 0A0700053637383930 1004 1809 2500F15365 2A07637A65C59BC487 "
         "490200000000000010 590001000000000010",
            {QVServerTextMessage{.sender = user67890,
                .classFlags = msg,
                .seqNumber = 9,
                .timestamp = noon,
                .text = u"cześć"_s,
                .messageId = 0x1000000000000002,
                .conversationId = 0x1000000000000100}}},
        {"7E000000 08000000 0A060104 61406263", // without the required fields except the sender
            {QVServerTextMessage{.sender = {SignInIdentityType::alphanumerical, u"a@bc"_s},
                .timestamp = QDateTime::fromSecsSinceEpoch(0)}}},
        {"37000000 1C000000 32090100 02000000 00000000 00000000 0000 00 00 10000000 00000000",
            {QVServerNotifyMessage{available67890}}},
        {"37000000 3A000000 32090100 02000000 00000000 00000000 0000 00 00 10000000 00000000"
         "E8030000 05400000 00000000 00000000 0000 00 00 10000000 02000000 C5BC",
            {QVServerNotifyMessage{available67890}, QVServerNotifyMessage{busy1000}}},
        {"37000000 00000000", {}},
        {"36000000 1C000000 32090100 02000000 00000000 00000000 0000 00 00 10000000 00000000",
            {QVServerContactStatusChangeMessage{available67890}}},
        {"93000000 28000000 2B1A000000000000 00000000 01000000 00000000 02000000 "
         "39300000 1A000000 32090100 18000000",
            {QVServerConferenceInfoMessage{.conferenceId = 0x1A2B,
                .infoVersion = 1,
                .users = {{12345, {admin, poster, listener}}, {67890, {poster, listener}}}}}},
        {"93000000 2C000000 2B1A000000000000 00000000 01000000 01000000 "
         "04000000 6E616D65 04000000 5465616D 03000000 00000000",
            {QVServerConferenceInfoMessage{.conferenceId = 0x1A2B,
                .infoVersion = 1,
                .privileges = {{u"name"_s, u"Team"_s, {notAccepted, admin}}}}}},
        {"9F000000 08000000 0802 104D 187D 2000",
            {QVServerErrorMessage{
                .seq = 77, .errorType = ServerErrorType::violatedBilateralAcquaintance}}},
        {"9F000000 10000000 0804 104D 187D 2009 2A02C485 3202C485",
            {QVServerErrorMessage{.seq = 77,
                .messageSeq = 9,
                .users = {u"\u00C4\u0085"_s},
                .data = u"\u00C4\u0085"_s}}},
        {"88000000 31000000 0A0700053637383930 1004 180A 2500F15365 2A026869 "
         "490300000000000010 512B1A000000000000 590002000000000010",
            {QVServerConferenceTextMessage{.sender = user67890,
                .classFlags = msg,
                .seqNumber = 10,
                .timestamp = noon,
                .conferenceId = 0x1A2B,
                .text = u"hi"_s,
                .messageId = 0x1000000000000003,
                .conversationId = 0x1000000000000200}}},
        {"82000000 28000000 0A0700053637383930 1004 180B 2500F15365 2A026F6B "
         "490400000000000010 590001000000000010",
            {QVServerForwardedTextMessage{.receiver = user67890,
                .seqNumber = 11,
                .timestamp = noon,
                .text = u"ok"_s,
                .messageId = 0x1000000000000004,
                .conversationId = 0x1000000000000100}}},
        {"8E000000 2B000000 1801 2500F15365 2A026F6B 490400000000000010 512B1A000000000000 "
         "620C 090500000000000000 120161",
            {QVServerConferenceForwardedTextMessage{.conferenceId = 0x1A2B,
                .seqNumber = 1,
                .timestamp = noon,
                .text = u"ok"_s,
                .messageId = 0x1000000000000004,
                .attachments = {{5, u"a"_s}}}}},
        {"B1000000 25000000 110100000000000010 1A0B0801120700053637383930 220700053637383930 "
         "2885E2CFAA06",
            {QVServerMessageReadMessage{0x1000000000000001, user67890, with67890, 1'700'000'005}}},
        {"9A000000 0F000000 0801 11DEBC0A0000000000 2A02 0802",
            {QVServerForwardedMessageReadMessage{
                u"abcde"_s, {.kind = InterlocutorAddressKind::conferenceId}}}},
        {"0B000000 00000000", {QVServerDisconnectMessage()}},
        {"95000000 01000000 FF", {QVServerConferenceInviteMessage()}},
        {"84000000 0C000000 0802 1005 1A02C485 2202 6162",
            {QVServerEventGenericMessage{.eventType = ServerEventType::eventTypeNotification,
                .seq = 5,
                .data = u"\u00C4\u0085"_s,
                .genericType = u"ab"_s}}},
        {"A0000000 04000000 0801 3807", {QVArchiveEntryMessage{1, 7}}},
        {"9B000000 0A000000 0A08 0A0161 120162 1801",
            {QVServerAccountSettingsMessage{{{u"a"_s, u"b"_s, true}}}}},
        {"9E000000 26000000 0A030001 31 12030001 32 1D01000000 2500F15365 2D08000000 3002 3803 "
         "5101000000 00000080",
            {QVServerConferenceMembershipMessage{.userId = {SignInIdentityType::numerical, u"1"_s},
                .initiatorId = {SignInIdentityType::numerical, u"2"_s},
                .changeType = 1,
                .timestamp = noon,
                .privilege = 8,
                .version = 2,
                .seqNumber = 3,
                .conferenceId = 0x8000000000000001}}},
        {"5C000000 04000000 07000000", {QVServerContactListChangedMessage{7}}},
        {"45000000 0C000000 2B1A000000000000 05000000",
            {QVServerConferenceCreatedMessage{5, u"1a2b"_s}}},
        {"46000000 04000000 05000000", {QVServerConferenceCreationFailedMessage{5}}},
        {"47000000 12000000 2B1A000000000000 05000000 0200 39300000",
            {QVServerConferenceErrorMessage{
                0x1A2B, 5, 12345, ConferenceFailureReason::failReasonClientError}}},
        {"47000000 12000000 2B1A000000000000 05000000 0900 39300000",
            {QVServerConferenceErrorMessage{0x1A2B, 5, 12345, ConferenceFailureReason::unknown}}},
        {"52000000 18000000 2B1A000000000000 00000000 00000000 00000000 00000000",
            {QVServerKickedFromConferenceMessage{0x1A2B}}},
        {"53000000 08000000 2B1A000000000000", {QVServerConferenceClosedMessage{0x1A2B}}},
        {"66000000 0C000000 2B1A000000000000 00000000", {QVServerConferenceLeftMessage()}},
        {"44000000 1F000000 00000000 01000000 39300000 01000000 "
         "01000000 61 02000000 02000000 6263",
            {QVServerExtendedStatusMessage{{{12345, {{u"a"_s, 2, u"bc"_s}}}}}}},
        {"0E000000 22000000 00 00000000 66697273746E616D65 00 A36F9C 00 626972746879656172 00 "
         "31393830 00",
            {QVPublicDirectoryReplyMessage{.firstName = u"Łoś"_s, .birthYear = 1980}}},
        {"D2040000 02000000 0102", {QVUnknownMessage{1234, QByteArray("\1\2")}}},
        {"08000000 00000000", {QVUnknownMessage{8, {}}}}, // a ping, which only clients send
    };
    for (const auto& [hex, packets] : cases) {
        const auto decoded = decodePacket(frame(hex));
        // This check comes first because the next line dereferences the result, which is undefined
        // if it holds an error. Both checks print the hex string to identify the failing case.
        QVERIFY2(decoded, hex);
        QVERIFY2(*decoded == packets, hex);
    }
}

// Each row is a correctly framed packet whose payload breaks one rule. Unlike unknown failure
// reasons, unknown types of acknowledgement, event, interlocutor or sender make the whole packet
// invalid.
void IncomingPacketsTest::damagedFramesAreRefused_data()
{
    QTest::addColumn<QByteArray>("hex");

    QTest::newRow("an unknown acknowledgement") << QByteArray("87000000 04000000 080A 1000");
    QTest::newRow("an unknown event") << QByteArray("84000000 04000000 0803 1000");
    QTest::newRow("an unknown interlocutor") << QByteArray("9A000000 04000000 2A02 0804");
    // Field 5, which holds the interlocutor in the row above, is absent here; it has no default.
    QTest::newRow("no interlocutor") << QByteArray("9A000000 02000000 0801");
    QTest::newRow("no sender") << QByteArray("7E000000 02000000 1004");
    QTest::newRow("a sender of an unknown type") << QByteArray("7E000000 04000000 0A020200");
    // The field has three bytes: type 0, a name length of 2 and one character. The inner length
    // must be checked against the field and not only against the packet.
    QTest::newRow("a sender longer than its field") << QByteArray("7E000000 05000000 0A03000231");
    // The length byte FF has its continuation bit set, but no further byte follows.
    QTest::newRow("no Protocol Buffers message") << QByteArray("7E000000 02000000 0AFF");
    // The payload has 32 bytes: one full record of 28 and the first four of another. The intact
    // presence isn't delivered on its own.
    QTest::newRow("the second presence is cut")
        << QByteArray("37000000 20000000 32090100 02000000 00000000 00000000 0000 00 00 10000000 "
                      "00000000 E8030000");
    // C5 starts a two-byte sequence in UTF-8 and the second byte is missing.
    QTest::newRow("malformed UTF-8")
        << QByteArray("36000000 1D000000 32090100 02000000 00000000 00000000 0000 00 00 10000000 "
                      "01000000 C5");
    QTest::newRow("a text longer than its packet")
        << QByteArray("36000000 1D000000 32090100 02000000 00000000 00000000 0000 00 00 10000000 "
                      "FFFFFFFF 61");
    // The count claims 4,294,967,295 members though the payload ends there. Decoding has to fail
    // for lack of data, without first reserving memory for that many entries.
    QTest::newRow("four billion members")
        << QByteArray("93000000 18000000 2B1A000000000000 00000000 01000000 00000000 FFFFFFFF");
}

void IncomingPacketsTest::damagedFramesAreRefused()
{
    QFETCH(QByteArray, hex);

    const auto raw = frame(hex);
    // Proves that the frame itself was split properly, so that the refusal below comes from
    // decodePacket. frame() would otherwise hand over an empty packet.
    QVERIFY(raw.typeCode != 0);
    const auto decoded = decodePacket(raw);
    QVERIFY(!decoded);
    QVERIFY(!decoded.error().isEmpty());
}

void IncomingPacketsTest::statusWordsAreDecoded_data()
{
    QTest::addColumn<QByteArray>("word");
    QTest::addColumn<int>("status"); // 0: the packet is invalid

    // The word is 0x4015; without the flag 0x4000 it leaves 0x15, which is 21.
    QTest::newRow("the description's flag") << QByteArray("15400000") << 21;
    QTest::newRow("available") << QByteArray("02400000") << 2;
    // 0x23 includes the bit of status 2, yet it must be matched as a whole and stay 35.
    QTest::newRow("contains busy") << QByteArray("23000000") << 35;
    // The additional bit 0x2000 doesn't change the status either.
    QTest::newRow("contains busy, last description") << QByteArray("23200000") << 35;
    QTest::newRow("nothing") << QByteArray("00000000") << 0;
    // Once the flag 0x4000 is removed no status is left, so the packet is as invalid as one with
    // the word 0.
    QTest::newRow("only the flag") << QByteArray("00400000") << 0;
    QTest::newRow("bits of no status") << QByteArray("10000000") << 0;
}

void IncomingPacketsTest::statusWordsAreDecoded()
{
    QFETCH(QByteArray, word);
    QFETCH(int, status);

    // A presence of user 1 with the tested word as its second field. The last four bytes are a
    // description length of 0, so rows with the flag 0x4000 also show that an empty description is
    // accepted.
    const auto payload = "01000000" + word + "00000000 00000000 0000 00 00 00000000 00000000";
    // 54 is the type 0x36. The packet is built directly, so it needs no header and doesn't pass
    // through splitMessage.
    const auto decoded = decodePacket({54, QByteArray::fromHex(payload)});
    QCOMPARE(decoded.has_value(), status != 0);
    if (decoded) {
        const auto& packet = std::get<QVServerContactStatusChangeMessage>(decoded->front());
        QCOMPARE(int(packet.status), status);
    }
}

void IncomingPacketsTest::longTextsAreTruncated()
{
    // The text has 1 + 600,000 * 2 = 1,200,001 bytes. The leading "a" shifts every "ą" to an odd
    // offset, so that the limit of 1,048,576 bytes falls between the two halves of one.
    const QByteArray text = 'a' + QString(600'000, u'ą').toUtf8(); // a megabyte ends inside an "ą"
    // 819F49 is the varint for 1,200,001, the length of the appended text: 1 + 31 * 128 + 73 *
    // 16,384.
    const auto decoded = decodePacket(
        {126, QByteArray::fromHex("0A0700053637383930 1004 1809 2500F15365 2A819F49") + text});
    const auto& packet = std::get<QVServerTextMessage>(decoded.value().front());
    QCOMPARE(packet.seqNumber, 9);
    // After the "a", 1,048,575 bytes remain, enough for 524,287 whole characters and half of
    // another. The half is dropped and not treated as malformed UTF-8, which would refuse the
    // packet.
    QCOMPARE(packet.text, u'a' + QString(524'287, u'ą'));
}

// Fixes the exact log format for several packets. Tokens and the payloads of unknown packets
// appear as ***, while type codes, reasons and user numbers stay readable. Some enumerations are
// logged by name, but a conference's failure reason is logged as the number 2.
void IncomingPacketsTest::logsShowPacketsWithoutTheirSecrets()
{
    const std::pair<ServerPacket, const char*> cases[]{
        {QVAccessTokenMessage{u"T1"_s}, "QVAccessTokenMessage{accessToken: ***}"},
        {QVUnknownMessage{1234, "secret"}, "QVUnknownMessage{typeCode: 0x4d2, data: ***}"},
        {QVLoginFailureMessage{QVLoginFailureReason::loginFailedReasonBanned},
            "QVLoginFailureMessage{reason: QVLoginFailureReason.loginFailedReasonBanned}"},
        {QVServerConferenceErrorMessage{26, 5, 7, ConferenceFailureReason::failReasonClientError},
            "QVServerConferenceErrorMessage{conferenceID: 26 errorMessageSequence: 5 userId: 7 "
            "failureReason: 2}"},
        {QVServerConferenceInfoMessage{.users = {{7, {ConferencePrivilege::admin}}}},
            "QVServerConferenceInfoMessage{conferenceId: 0, seqNumber: 0, infoVersion: 0, "
            "privileges: KeyValuePrivilegeVector{entriesCount: 0, entries: []}, "
            "users: UserAndPrivilegesVector{entriesCount: 1, entries: "
            "[UserAndPrivilegesEntry{userId: 7, privileges: [ConferencePrivilege.admin]}]}}"},
        {QVPongMessage(), "QVServerMessageType.messageTypePongGeneric"},
    };
    for (const auto& [packet, text] : cases)
        QCOMPARE(packetText(packet), QString::fromLatin1(text));
    // Only the absence of the text is checked, so the rest of this packet's log format may change
    // without breaking the test.
    QVERIFY(!packetText(QVServerTextMessage{.text = u"private"_s}).contains(u"private"));
}

QTEST_GUILESS_MAIN(IncomingPacketsTest)
#include "incoming_packets_test.moc"
