#include "core/messaging/server_clock.h"
#include "fakes/active_call.h"
#include "fakes/fake_qv_client.h"
#include "fakes/numbers_as_names.h"
#include "feature/calls/domain/meeting_device_service.h"
#include "feature/calls/domain/screen_share_service.h"
#include "feature/calls/presentation/screen/call_picture.h"
#include "view_under_test.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

class NoDevices : public MeetingDeviceService {
public:
    bool setCameraEnabled(bool /*isEnabled*/) override { return false; }
    bool setMicrophoneEnabled(bool /*isEnabled*/) override { return false; }
    bool select(const MediaDeviceOption& /*option*/) override { return false; }
};

class NoScreens : public ScreenShareService {
public:
    bool isChosenByDesktop() const override { return false; }
    Task<std::vector<ScreenSource>> windows() override { co_return {}; }
    Task<std::vector<ScreenSource>> screens() override { co_return {}; }
    Task<ApiResult<>> startScreenShare(QString /*source*/) override { co_return {}; }
    void stopScreenShare() override { }
};

CallParticipant withCamera(int number)
{
    const QString name = QString::number(number);
    return {.sid = name,
        .number = name,
        .name = u"Person "_s + name,
        .joinedAt = QDateTime::fromSecsSinceEpoch(number),
        .tracks = {{u"camera "_s + name, CallSource::camera}}};
}

QList<const QQuickItem*> tilesIn(const QQuickItem& item)
{
    if (QByteArrayView(item.metaObject()->className()).startsWith("ParticipantTileView"))
        return {&item};
    QList<const QQuickItem*> tiles;
    for (const QQuickItem* child : item.childItems())
        tiles += tilesIn(*child);
    return tiles;
}

} // namespace

class CallPageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_call = std::make_unique<ActiveCall>();
        m_call->helper.registerLazySingleton<InterlocutorProfiles, NumbersAsNames>();
        m_call->helper.registerLazySingleton<MeetingDeviceService, NoDevices>();
        m_call->helper.registerLazySingleton<ScreenShareService, NoScreens>();
        m_call->helper.registerLazySingleton<Clock>(
            [this](ServiceContainer&) { return m_call->clock; });
        m_call->helper.registerLazySingleton<ServerClock>([this](ServiceContainer&) {
            return std::make_shared<ServerClock>(m_call->clock, std::make_shared<FakeQVClient>());
        });
    }
    void cleanup() { m_call.reset(); }

    void onlyVisiblePicturesAreRequested()
    {
        GivenRoom& room = m_call->room();
        CallPeople people{.self = withCamera(100)};
        for (int number = 101; number < 119; ++number)
            people.others.push_back(withCamera(number));
        room.show(people);

        ViewUnderTest page(m_page, m_inputs);
        QVERIFY(page.isShown());
        const auto followed = [&] { return room.followed(); };
        QCOMPARE(followed().size(), 16);
        QCOMPARE(followed().last(), u"camera 115"_s);
        page.click(u"Next page"_s);
        QCOMPARE(followed(), (QStringList{u"camera 116"_s, u"camera 117"_s, u"camera 118"_s}));

        page.click(u"Pin Person 117"_s);
        QCOMPARE(followed(), QStringList{u"camera 117"_s});
        page.root()->window()->showMinimized();
        QTRY_COMPARE(followed(), QStringList());
        page.root()->window()->showNormal();
        QTRY_COMPARE(followed(), QStringList{u"camera 117"_s});

        page.click(u"Unpin Person 117"_s);
        people.others[5].tracks.push_back({u"a screen"_s, CallSource::screen});
        room.show(people);
        QTRY_COMPARE(followed(),
            (QStringList{u"a screen"_s, u"camera 100"_s, u"camera 101"_s, u"camera 102"_s,
                u"camera 103"_s}));
        page.click(u"Pin Person 106"_s);
        QCOMPARE(followed(), QStringList{u"a screen"_s});
    }

    void namesDoNotCoverAvatars_data()
    {
        QTest::addColumn<QSize>("size");
        QTest::addColumn<int>("others");
        QTest::addColumn<bool>("isShared"); // whether a shared screen is shown beside them
        QTest::newRow("two") << QSize(1280, 720) << 1 << false;
        QTest::newRow("many") << QSize(1280, 720) << 13 << false;
        QTest::newRow("many in a small window") << QSize(960, 540) << 15 << false;
        QTest::newRow("beside a screen") << QSize(1280, 720) << 3 << true;
        QTest::newRow("beside a small screen") << QSize(760, 500) << 3 << true;
    }

    void namesDoNotCoverAvatars()
    {
        QFETCH(QSize, size);
        QFETCH(int, others);
        QFETCH(bool, isShared);
        CallPeople people{.self = withCamera(100)};
        people.self.tracks.clear();
        for (int number = 101; number <= 100 + others; ++number) {
            people.others.push_back(withCamera(number));
            people.others.back().tracks.clear();
        }
        if (isShared)
            people.others.front().tracks = {{u"a screen"_s, CallSource::screen}};
        m_call->room().show(people);
        ViewUnderTest page(m_page, m_inputs);
        page.root()->setSize(size);
        QVERIFY(page.isShown());

        const QList<const QQuickItem*> tiles = tilesIn(*page.root());
        QVERIFY(tiles.size() > 1);
        for (const QQuickItem* tile : tiles) {
            const QList<QQuickItem*> parts = tile->childItems();
            const QQuickItem* avatar = parts.at(0);
            const QQuickItem* name = parts.at(2);
            QVERIFY(avatar->isVisible() && name->isVisible());
            QVERIFY(!avatar->mapRectToScene(avatar->boundingRect())
                    .intersects(name->mapRectToScene(name->boundingRect())));
        }
    }

    void thePageClosesWithItsCall()
    {
        ViewUnderTest page(m_page, m_inputs);
        QVERIFY(page.isShown());
        QQmlEngine* engine = qmlEngine(page.root());
        QSignalSpy closed(navigatorOf(engine), SIGNAL(closeRequested(QQuickItem*)));
        m_call->service->leaveMeeting();
        QCOMPARE(closed.takeFirst(), QVariantList{QVariant::fromValue(page.root())});

        // A page that is created after the end of the call closes at once.
        QQmlComponent later(engine, m_page);
        const std::unique_ptr<QObject> next(later.createWithInitialProperties(m_inputs));
        QVERIFY(next);
        QCOMPARE(closed.size(), 1);
    }

    void participantsChangeWhileThePanelOpens()
    {
        ViewUnderTest panel(QUrl(u"qrc:/qt/qml/Orvo/Calls/OngoingCallPanel.qml"_s),
            {{u"width"_s, 344}, {u"height"_s, 200}});
        QVERIFY(panel.isShown());
        for (int i = 0; i < 50; ++i) {
            for (const int others : {2, 0, 6, 1, 3}) {
                CallPeople people{.self = withCamera(100)};
                for (int number = 0; number < others; ++number)
                    people.others.push_back(withCamera(101 + i + number));
                m_call->room().show(people);
                QTest::qWait(i % 7);
            }
            m_call->service->leaveMeeting();
            QTest::qWait(i * 6 % 300);
            m_call->start(Interlocutor{QString::number(i)});
        }
        QTRY_VERIFY(panel.find(u"Hang up"_s));
    }

    void problemsAreShownForSomeSeconds()
    {
        ViewUnderTest page(m_page, m_inputs);
        QVERIFY(page.isShown());
        const QString failure = u"No camera"_s;
        page.click(u"Camera"_s);
        QVERIFY(page.find(failure));
        m_call->clock->advance(2s);
        page.click(u"Camera"_s);
        m_call->clock->advance(2s);
        QVERIFY(page.find(failure));
        page.click(u"Microphone"_s);
        QVERIFY(page.find(u"No microphone"_s) && !page.find(failure));
        m_call->clock->advance(3s);
        QVERIFY(!page.find(u"No microphone"_s) && !page.find(failure));
    }

    void aLostConnectionIsShown()
    {
        ViewUnderTest page(m_page, m_inputs);
        QVERIFY(page.isShown());
        const QString notice = u"No connection. Orvo is reconnecting…"_s;
        m_call->room().show({.self = withCamera(100), .isConnected = false});
        QVERIFY(page.find(notice));
        m_call->room().show({.self = withCamera(100)});
        QVERIFY(!page.find(notice));
    }

    // The user can continue to type a message during the call.
    void clicksDoNotTakeTheFocus()
    {
        ViewUnderTest panel(QUrl(u"qrc:/qt/qml/Orvo/Calls/OngoingCallPanel.qml"_s),
            {{u"width"_s, 344}, {u"height"_s, 200}});
        QVERIFY(panel.isShown());
        QQuickWindow* window = panel.root()->window();
        for (const QString& button : {u"Microphone"_s, u"Hang up"_s}) {
            QTRY_VERIFY(panel.find(button));
            const QQuickItem* before = window->activeFocusItem();
            panel.click(button);
            QCOMPARE(window->activeFocusItem(), before);
        }
        QVERIFY(!m_call->service->activeMeeting.value());
    }

    void picturesAreTurnedAndMirrored_data()
    {
        QTest::addColumn<int>("rotation");
        QTest::addColumn<bool>("isMirrored");
        QTest::addColumn<QPointF>("red"); // where the left half of the sent picture is shown
        QTest::newRow("as sent") << 0 << false << QPointF(0.2, 0.5);
        QTest::newRow("mirrored") << 0 << true << QPointF(0.8, 0.5);
        QTest::newRow("on its side") << 90 << false << QPointF(0.5, 0.2);
        QTest::newRow("upside down") << 180 << false << QPointF(0.8, 0.5);
    }

    void picturesAreTurnedAndMirrored()
    {
        QFETCH(int, rotation);
        QFETCH(bool, isMirrored);
        QFETCH(QPointF, red);
        QImage sent(160, 90, QImage::Format_RGB32);
        sent.fill(Qt::blue);
        for (int y = 0; y < 90; ++y)
            std::fill_n(reinterpret_cast<QRgb*>(sent.scanLine(y)), 80, qRgb(255, 0, 0));
        m_call->room().picture = {sent, rotation};

        QQuickWindow window;
        window.resize(100, 100);
        CallPictureView picture;
        picture.setParentItem(window.contentItem());
        picture.setSize({100, 100});
        picture.setProperty("isMirrored", isMirrored);
        picture.setProperty("track", u"camera"_s);
        window.show();
        QVERIFY(QTest::qWaitForWindowExposed(&window, deadline));
        const QImage shown = window.grabWindow();
        const auto at = [&](QPointF place) {
            return shown.pixelColor(
                int(place.x() * shown.width()), int(place.y() * shown.height()));
        };
        QCOMPARE(at(red), QColor(Qt::red));
        QCOMPARE(at(QPointF(1, 1) - red), QColor(Qt::blue));
    }

private:
    const QUrl m_page{u"qrc:/qt/qml/Orvo/Calls/MeetingPage.qml"_s};
    const QVariantMap m_inputs{{u"interlocutor"_s, QVariant::fromValue(Interlocutor{u"2"_s})},
        {u"width"_s, 1280}, {u"height"_s, 720}};
    std::unique_ptr<ActiveCall> m_call;
};

QTEST_MAIN(CallPageTest)
#include "call_page_test.moc"
