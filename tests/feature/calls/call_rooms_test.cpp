#include "feature/calls/infrastructure/media_call_rooms.h"
#include "local_backend.h"
#include "result_of.h"

#include <QTimer>

using namespace Qt::StringLiterals;

// People in rooms of the local back end. All of them are in this program.
class CallRoomsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void peopleSeeEachOther();
    void strangersStayOutside();
    void aRoomCanBeClosed();

private:
    std::shared_ptr<CallRoom> join(const QString& room, int number)
    {
        const auto joined = resultOf(m_rooms.join(m_backend.admissionTo(room, number)));
        return joined ? *joined : nullptr;
    }

    LocalBackend m_backend;
    MediaCallRooms m_rooms{u"ws://"_s + m_backend.address() + u"/calls"_s};
};

void CallRoomsTest::peopleSeeEachOther()
{
    const auto anna = join(u"a"_s, 1001);
    const auto jan = join(u"a"_s, 1002);
    QVERIFY(anna && jan);
    QTRY_COMPARE(anna->people.value().others.size(), 1U);
    QCOMPARE(anna->people.value().others[0].number, u"1002"_s);

    jan->setPicturesOn(CallSource::camera, true, {640, 360});
    QTimer frames;
    connect(&frames, &QTimer::timeout, this, [&] {
        QImage picture(640, 360, QImage::Format_RGB32);
        picture.fill(Qt::blue);
        jan->showPicture(CallSource::camera, picture);
    });
    frames.start(33);
    QImage seen;
    const CallTrack* camera = nullptr;
    QTRY_VERIFY((camera = anna->people.value().others[0].live(CallSource::camera)));
    const Subscription pictures = anna->followPictures(
        camera->id, {640, 360}, [&](const CallPicture& picture) { seen = picture.picture.copy(); });
    QTRY_VERIFY_WITH_TIMEOUT(!seen.isNull() && seen.pixelColor(99, 99).blue() > 200, 20'000);

    jan->setPicturesOn(CallSource::camera, false, {});
    QTRY_VERIFY(!anna->people.value().others[0].live(CallSource::camera));
    jan->leave();
    QTRY_VERIFY(anna->people.value().others.empty());
}

void CallRoomsTest::strangersStayOutside()
{
    QString token = m_backend.admissionTo(u"b"_s, 1001);
    token.back() = token.back() == u'A' ? u'Q' : u'A'; // another signature
    QVERIFY(!resultOf(m_rooms.join(token)));
}

void CallRoomsTest::aRoomCanBeClosed()
{
    const auto anna = join(u"c"_s, 1001);
    QVERIFY(anna);
    bool isOver = false;
    const Subscription end = anna->ended.subscribe([&](bool) { isOver = true; });
    m_backend.control("close", {{u"room"_s, u"c"_s}});
    QTRY_VERIFY(isOver);
}

QTEST_GUILESS_MAIN(CallRoomsTest)

#include "call_rooms_test.moc"
