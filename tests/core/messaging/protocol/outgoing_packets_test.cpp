#include "core/messaging/protocol/hex_id.h"
#include "core/messaging/protocol/outgoing_packet_encoder.h"

#include <QTest>

using namespace Qt::StringLiterals;

// Tests how packets are encoded.
class OutgoingPacketsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void packetsBecomeFrames();
    void theLoginContainsUserAndInstallation();
    void invalidIdsAreRefused();
    void idsAreHexadecimalTexts();
};

static const ProtocolUserId user67890{SignInIdentityType::numerical, u"67890"_s};

void OutgoingPacketsTest::packetsBecomeFrames()
{
    using enum QVAcknowledgeType;
    const QList<QVTextMessageClass> msg{QVTextMessageClass::messageClassMsg};
    const InterlocutorAddress group{
        .kind = InterlocutorAddressKind::conferenceId, .conferenceId = u"1a2b"_s};

    const struct {
        ClientPacket packet;
        const char* frame;
    } cases[]{
        {PingPacket(), "08000000 00000000"},
        {CliTextGenericPacket{user67890, 0, msg, u"hi"_s},
            "7D000000 11000000 0A0700053637383930 1004 1800 2A026869"},
        {CliConferenceTextGenericPacket{1, msg, 0x1A2B, u"hi"_s},
            "8D000000 11000000 1004 1801 2A026869 512B1A000000000000"},
        {CliAckGenericPacket{ackTypeTextMessage, 9}, "86000000 06000000 0801 1009 1801"},
        {CliAckGenericPacket{ackTypeErrorMessage, 77}, "86000000 06000000 0805 104D 1801"},
        {CliAckGenericPacket{ackTypeSrvEventMessage, 5}, "86000000 06000000 0806 1005 1801"},
        {CliMessageReadPacket{ackTypeTextMessage, u"1000000000000002"_s, {.userId = user67890}},
            "99000000 18000000 0801 110200000000000010 2A0B0801120700053637383930"},
        {CliMessageReadPacket{ackTypeConferenceMessage, u"abcde"_s, group},
            "99000000 18000000 0802 11DEBC0A0000000000 2A0B 0802 192B1A000000000000"},
        {StatusChangePacket{.status = QVUserStatus::statusNotAvail},
            "A7000000 10000000 0A050D01000000 111000030000000000"},
        {StatusChangePacket{
             QVUserStatus::statusNotAvail, StatusDescriptionFlag::useLastDescription, std::nullopt},
            "A7000000 10000000 0A050D01200000 111000030000000000"},
        {StatusChangePacket{QVUserStatus::statusAvail, StatusDescriptionFlag::descr, u"ż"_s},
            "A7000000 14000000 0A090D02400000 1202C5BC 111000030000000000"},
        {CliAddNotifyAalnumPacket{.userId = user67890}, "0D000000 05000000 32090100 08"},
        {PublicDirectoryRequestPacket{.time = 1'700'000'000}, "14000000 05000000 02 00F15365"},
        {ConferenceFullStateRequestPacket{0x1A2B, 7},
            "48000000 0C000000 2B1A000000000000 07000000"},
        {LeaveConferencePacket{0x0102030405060708, 7},
            "52000000 0C000000 0807060504030201 07000000"},
        {KickFromConferencePacket{0x1A2B, 7, 12345, u"ż"_s},
            "53000000 16000000 2B1A000000000000 07000000 39300000 02000000 C5BC"},
        {CloseConferencePacket{0x1A2B, 7}, "58000000 0C000000 2B1A000000000000 07000000"},
        {CreateConferencePacket{
             0, {{{ConferencePrivilege::admin, ConferencePrivilege::poster}, 12345}, {{}, 1}}},
            "B0000000 0F000000 0800 1A0508B960100A 1A0408011000"},
    };
    for (const auto& [packet, hex] : cases) {
        const auto raw = encodePacket(packet);
        QVERIFY2(raw, hex);
        QCOMPARE(frameRawPacket(*raw).toHex(), QByteArray::fromHex(hex).toHex());
    }
}

void OutgoingPacketsTest::theLoginContainsUserAndInstallation()
{
    LoginRequest login{.userId = {SignInIdentityType::alphanumerical, u"a@b.pl"_s},
        .password = u"P"_s,
        .userAgent = u"U"_s,
        .installationId = u"I"_s,
        .uid = QString()};
    const QByteArray start = "0A02706C 120801066140622E706C 2005 3A0155 4523200000 "
                             "D101554EA44131000000 D9011000030000000000";
    const QByteArray end = "EA010149 920200 9A020150";
    QCOMPARE(encodePacket(login)->payload.toHex(), QByteArray::fromHex(start + end).toHex());

    login.lastMessageId = 0x1A;
    QCOMPARE(encodePacket(login)->payload.toHex(),
        QByteArray::fromHex(start + "E1011A00000000000000" + end).toHex());
}

void OutgoingPacketsTest::invalidIdsAreRefused()
{
    const InterlocutorAddress group{
        .kind = InterlocutorAddressKind::conferenceId, .conferenceId = u"12x"_s};
    QCOMPARE(encodePacket(CliMessageReadPacket{.messageId = QString()}).error(), u"No digits");
    QCOMPARE(encodePacket(CliMessageReadPacket{.messageId = u"1"_s, .interlocutor = group}).error(),
        u"Not radix digit");

    const auto address
        = [](const QString& id) { return ProtocolUserId{SignInIdentityType::alphanumerical, id}; };
    QVERIFY(!encodePacket(CliAddNotifyAalnumPacket{.userId = address(u"a@b.pl"_s)}));
    QVERIFY(!encodePacket(LoginRequest{.userId = address(u"ż@b.pl"_s)}));
    QVERIFY(!encodePacket(LoginRequest{.userId = address(QString(256, u'a'))}));
}

void OutgoingPacketsTest::idsAreHexadecimalTexts()
{
    QCOMPARE(hexIdText(0), u"0");
    QCOMPARE(hexIdText(0x8000000000000001), u"8000000000000001");
    QCOMPARE(parseHexId(u"8000000000000001").value(), 0x8000000000000001);
    QCOMPARE(parseHexId(u"1a2B").value(), quint64(0x1A2B));
    QCOMPARE(parseHexId(u"-1").value(), ~quint64(0));
    for (const auto text : {u"0x1", u" 1", u"1 ", u"--1", u"10000000000000000", u"ż"})
        QVERIFY(!parseHexId(text));
}

QTEST_GUILESS_MAIN(OutgoingPacketsTest)
#include "outgoing_packets_test.moc"
