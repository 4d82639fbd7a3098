#include "core/platform/desktop/out_of_sight.h"
#include "fakes/active_call.h"
#include "fakes/numbers_as_names.h"
#include "fakes/private_bus.h"
#include "feature/calls/domain/screen_share_service.h"
#include "feature/calls/domain/stop_camera_when_hidden.h"
#include "view_under_test.h"

#include <QDBusConnection>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const bool isPhone = qputenv("QT_QUICK_CONTROLS_MOBILE", "1");

namespace {

// The desktop's service that keeps the screen on at the request of programs.
class ScreenSaver : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.freedesktop.ScreenSaver")

public:
    void start()
    {
        QDBusConnection bus
            = QDBusConnection::connectToBus(QDBusConnection::SessionBus, u"desktop"_s);
        QVERIFY(bus.registerObject(
            u"/org/freedesktop/ScreenSaver"_s, this, QDBusConnection::ExportAllSlots));
        QVERIFY(bus.registerService(u"org.freedesktop.ScreenSaver"_s));
    }

    QSet<quint32> inhibitions;

public Q_SLOTS:
    quint32 Inhibit(const QString& /*program*/, const QString& /*reason*/)
    {
        inhibitions.insert(++m_last);
        return m_last;
    }
    void UnInhibit(quint32 inhibition) { inhibitions.remove(inhibition); }

private:
    PrivateBus m_bus;
    quint32 m_last = 0;
};

class LockedDevices : public MeetingDeviceService {
public:
    bool setCameraEnabled(bool isEnabled) override
    {
        isCameraRequested = isEnabled;
        return false;
    }
    bool setMicrophoneEnabled(bool /*isEnabled*/) override { return false; }
    bool select(const MediaDeviceOption& option) override
    {
        chosen = option.deviceId;
        return true;
    }
    void offer(std::vector<MediaDeviceOption> devices) const { m_options.set(std::move(devices)); }
    void loseCamera(bool hasWorked) const { m_cameraLost.publish(hasWorked); }

    bool isCameraRequested = true;
    QString chosen;
};

class NothingToShare : public ScreenShareService {
public:
    bool isChosenByDesktop() const override { return false; }
    Task<std::vector<ScreenSource>> windows() override { co_return {}; }
    Task<std::vector<ScreenSource>> screens() override { co_return {}; }
    Task<ApiResult<>> startScreenShare(QString /*source*/) override { co_return {}; }
    void stopScreenShare() override { }
};

} // namespace

class PhoneCallTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { m_screen.start(); }

    void init()
    {
        m_call = std::make_unique<ActiveCall>();
        m_devices = std::make_shared<LockedDevices>();
        m_call->helper.registerLazySingleton<InterlocutorProfiles, NumbersAsNames>();
        m_call->helper.registerLazySingleton<MeetingDeviceService>(
            [this](ServiceContainer&) { return m_devices; });
        m_call->helper.registerLazySingleton<ScreenShareService, NothingToShare>();
        m_call->helper.registerLazySingleton<Clock>(
            [this](ServiceContainer&) { return m_call->clock; });
    }
    void cleanup() { m_call.reset(); }

    void theScreenStaysOnWhileTheCallIsVisible()
    {
        {
            ViewUnderTest page(m_page, m_inputs);
            QVERIFY(page.isShown());
            QTRY_COMPARE(m_screen.inhibitions.size(), 1);
            QQuickWindow* window = page.root()->window();
            services().resolve<DesktopWindowService>()->attachWindow(window);
            window->hide();
            QTRY_COMPARE(m_screen.inhibitions.size(), 0);
            window->show();
            QTRY_COMPARE(m_screen.inhibitions.size(), 1);
            page.root()->setVisible(false);
            QTRY_COMPARE(m_screen.inhibitions.size(), 0);
            page.root()->setVisible(true);
            QTRY_COMPARE(m_screen.inhibitions.size(), 1);
        }
        QTRY_COMPARE(m_screen.inhibitions.size(), 0);
    }

    // If a camera fails before its first picture, the user may have denied access to it. A camera
    // that has worked before leads to a general error message instead.
    void deniedDevicesLeadToTheSettings()
    {
        m_devices->offer({{MediaDeviceOption::VideoInput, u"a"_s, u"ov5640"_s, true}});
        ViewUnderTest page(m_page, m_inputs);
        QVERIFY(page.isShown());
        QSignalSpy pushed(
            navigatorOf(qmlEngine(page.root())), SIGNAL(pushRequested(QString, QVariant)));
        page.click(u"Camera"_s);
        page.click(u"Microphone"_s);
        m_devices->loseCamera(false);
        QCOMPARE(pushed.size(), 3);
        QStringList devices;
        for (const QVariantList& dialog : pushed) {
            QCOMPARE(dialog[0].toString(), u"openAppSettingsDialog"_s);
            const QString text = dialog[1].toMap()[u"description"_s].toString();
            devices.append(text.section(u' ', -1));
        }
        QCOMPARE(devices, (QStringList{u"Camera."_s, u"Microphone."_s, u"Camera."_s}));
        const QString failure = u"Something went wrong, try again."_s;
        QVERIFY(!page.find(failure));
        m_devices->loseCamera(true);
        QCOMPARE(pushed.size(), 3);
        QVERIFY(page.find(failure));
    }

    void camerasAreNamedByTheirPlace()
    {
        using enum MediaDeviceOption::Kind;
        m_devices->offer({{VideoInput, u"a"_s, u"ov5640"_s, true, true, false},
            {VideoInput, u"b"_s, u"gc2145"_s, false, false, true},
            {AudioInput, u"c"_s, u"Headset"_s, true}});
        ViewUnderTest page(m_page, m_inputs);
        QVERIFY(page.isShown());
        page.click(u"Device settings"_s);
        QTRY_VERIFY(page.findInPopup(u"Front camera"_s) && page.findInPopup(u"Headset"_s));
        QQuickItem* back = page.findInPopup(u"Back camera"_s);
        QVERIFY(back);
        QMetaObject::invokeMethod(back, "click");
        QCOMPARE(m_devices->chosen, u"b"_s);
        QTRY_VERIFY(!page.isPopupOpen());
    }

    void theCameraGoesOffWhenTheWindowIsHidden()
    {
        const auto service = std::make_shared<DesktopWindowService>();
        QWindow window;
        service->attachWindow(&window);
        window.show();
        QVERIFY(QTest::qWaitForWindowExposed(&window, deadline));
        const Subscription watch = StopCameraWhenHiddenUseCase{m_devices, service, m_call->clock}();
        const auto setSeen = [&](bool isSeen) {
            window.setVisible(isSeen);
            return waitUntil([&] { return service->isWindowExposed.value() == isSeen; });
        };
        QVERIFY(setSeen(false));
        m_call->clock->advance(1900ms);
        QVERIFY(setSeen(true));
        m_call->clock->advance(5s);
        QVERIFY(m_devices->isCameraRequested);
        QVERIFY(setSeen(false));
        m_call->clock->advance(2s);
        QVERIFY(!m_devices->isCameraRequested);
    }

private:
    const QUrl m_page{u"qrc:/qt/qml/Orvo/Calls/PhoneMeetingPage.qml"_s};
    const QVariantMap m_inputs{{u"interlocutor"_s, QVariant::fromValue(Interlocutor{u"2"_s})},
        {u"width"_s, 360}, {u"height"_s, 640}};
    ScreenSaver m_screen;
    std::unique_ptr<ActiveCall> m_call;
    std::shared_ptr<LockedDevices> m_devices;
};

QTEST_MAIN(PhoneCallTest)
#include "phone_call_test.moc"
