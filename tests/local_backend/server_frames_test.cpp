#include "server_frames.h"

#include <QTest>

using namespace Qt::StringLiterals;

// Compares the back end's packets with their expected bytes.
class ServerFramesTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void packetsAreEncoded();
    void packetsAreDecoded();
};

void ServerFramesTest::packetsAreEncoded()
{
    static constexpr quint32 noon = 1'700'000'000;
    const auto message = [](quint64 id, quint64 conversation, const QString& text) {
        return Message{.id = 0x1000000000000000 | id,
            .conversation = 0x1000000000000000 | conversation,
            .sender = 67890,
            .receiver = 67890,
            .time = noon,
            .text = text};
    };
    auto inGroup = message(3, 0x200, u"hi"_s);
    inGroup.conference = 0x1a2b;

    const struct {
        Frame frame;
        const char* hex;
    } cases[]{
        {frames::welcome(), "01000000 04000000 00000000"},
        {frames::loginOk(12345, noon), "9D000000 0A000000 0800 18B960 2500F15365"},
        {frames::accessToken(u"T1"_s), "8C000000 04000000 0A025431"},
        {frames::loginFailed(1, 0, {}), "B2000000 02000000 0801"},
        {frames::loginFailed(9, 12345, u"sms"_s), "B2000000 0A000000 0809 10B960 1A03736D73"},
        {frames::loginFailedReasonOnly(1), "43000000 04000000 01000000"},
        {frames::pong(noon), "A1000000 05000000 0D00F15365"},
        {frames::ack(frames::textAck, 0, message(1, 0x100, {})),
            "87000000 1B000000 0801 1000 1D00F15365 210100000000000010 290001000000000010"},
        {frames::received(message(2, 0x100, u"cześć"_s), 9, frames::text),
            "7E000000 2D000000 0A0700053637383930 1004 1809 2500F15365 2A07637A65C59BC487 "
            "490200000000000010 590001000000000010"},
        {frames::received(inGroup, 10, frames::text),
            "88000000 31000000 0A0700053637383930 1004 180A 2500F15365 2A026869 "
            "490300000000000010 512B1A000000000000 590002000000000010"},
        {frames::sentElsewhere(message(4, 0x100, u"ok"_s), 11),
            "82000000 28000000 0A0700053637383930 1004 180B 2500F15365 2A026F6B "
            "490400000000000010 590001000000000010"},
        {frames::presences({{67890, 2, {}}}),
            "37000000 1C000000 32090100 02000000 00000000 00000000 0000 00 00 10000000 00000000"},
        {frames::conferenceError(0x1a2b, 5, frames::wrongRequest, 12345),
            "47000000 12000000 2B1A000000000000 05000000 0200 39300000"},
        {frames::conferenceClosed(0x1a2b), "53000000 08000000 2B1A000000000000"},
        {frames::conferenceInfo({.id = 0x1a2b, .members = {12345, 67890}, .admins = {12345}}, 0),
            "93000000 28000000 2B1A000000000000 00000000 01000000 00000000 02000000 "
            "39300000 1A000000 32090100 18000000"},
        {frames::error(frames::contactsOnly, 77, 125, 0), "9F000000 08000000 0802 104D 187D 2000"},
        {frames::read(0x1000000000000001, {.user = 67890}, 67890, noon + 5),
            "B1000000 25000000 110100000000000010 1A0B0801120700053637383930 220700053637383930 "
            "2885E2CFAA06"},
    };
    for (const auto& [frame, hex] : cases)
        QCOMPARE(frame.bytes().toHex(), QByteArray::fromHex(hex).toHex());
}

// A field of a client's packet. If `parent` isn't 0, the field is inside that field's message.
struct Field {
    int parent;
    int number;
    std::variant<quint64, QByteArray> value;
};

void ServerFramesTest::packetsAreDecoded()
{
    const QByteArray jan = userId(67890);
    const struct {
        const char* hex;
        quint32 type;
        QList<Field> fields;
    } cases[]{
        {"7D000000 11000000 0A0700053637383930 1004 1800 2A026869", 125,
            {{0, 1, jan}, {0, 2, 4u}, {0, 3, 0u}, {0, 5, "hi"}}},
        {"86000000 06000000 0801 1009 1801", 134, {{0, 1, 1u}, {0, 2, 9u}, {0, 3, 1u}}},
        {"99000000 18000000 0801 110200000000000010 2A0B0801120700053637383930", 153,
            {{0, 1, 1u}, {0, 2, 0x1000000000000002u}, {5, 1, 1u}, {5, 2, jan}}},
        {"8D000000 11000000 1004 1801 2A026869 512B1A000000000000", 141,
            {{0, 2, 4u}, {0, 3, 1u}, {0, 5, "hi"}, {0, 10, 0x1A2Bu}}},
        {"A7000000 10000000 0A050D01200000 111000030000000000", 167,
            {{1, 1, 0x2001u}, {0, 2, 0x30010u}}},
    };
    for (const auto& [hex, type, fields] : cases) {
        const auto frames = framesOf(QByteArray::fromHex(hex));
        QCOMPARE(frames.size(), 1);
        QCOMPARE(frames[0].type, type);
        const FieldReader message(frames[0].payload);
        for (const auto& [parent, number, value] : fields) {
            const FieldReader reader = parent ? FieldReader(message.text(parent)) : message;
            QVERIFY2(reader.has(number), hex);
            if (const auto* text = std::get_if<QByteArray>(&value))
                QCOMPARE(reader.text(number), *text);
            else
                QCOMPARE(reader.number(number), std::get<quint64>(value));
        }
        QVERIFY(!message.has(6));
        QCOMPARE(message.number(6), 0u);
    }
    QCOMPARE(textOfUserId(jan), u"67890");
    QCOMPARE(framesOf(QByteArray::fromHex("08000000 00000000 86000000 06000000 08")).size(), 1);
}

QTEST_GUILESS_MAIN(ServerFramesTest)
#include "server_frames_test.moc"
