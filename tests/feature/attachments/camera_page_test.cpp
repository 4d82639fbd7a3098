#include "feature/attachments/presentation/phone/camera_page_cubit.h"

#include "core/di/service_container.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "fakes/fake_clock.h"
#include "fakes/sound_server.h"

#include <QDir>
#include <QRegularExpression>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

struct RecordedUploads : AttachmentUploadService {
    Task<bool> uploadAndSendAttachment(PlatformAbstractFile file, Interlocutor /*chat*/) override
    {
        files.push_back(file);
        co_return true;
    }

    std::vector<PlatformAbstractFile> files;
};

class CameraPageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        SoundServer::prepare(m_sounds);
        m_server = std::make_unique<SoundServer>(m_sounds);
        QVERIFY(m_server->isRunning() && SoundServer::plugMicrophone());
    }

    void init()
    {
        m_uploads = std::make_shared<RecordedUploads>();
        m_clock = std::make_shared<FakeClock>();
        services().registerLazySingleton<AttachmentUploadService>(
            [this](auto&) { return m_uploads; });
        services().registerLazySingleton<Clock>([this](auto&) { return m_clock; });
        services().registerLazySingleton<DesktopWindowService>(
            [](auto&) { return std::make_shared<DesktopWindowService>(); });
        services().registerLazySingleton<KnownFolders>([this](auto&) {
            return std::make_shared<KnownFolders>(KnownFolders{.cache = m_cache.path()});
        });
    }
    void cleanup() { services().clear(); }

    void aPhotoIsSentOnce()
    {
        qputenv("TEST_CAMERA", "videotestsrc is-live=true");
        CameraPageCubit page;
        QSignalSpy done(&page, &CameraPageCubit::done);
        page.start(Interlocutor{u"67890"_s}, false);
        QTRY_VERIFY(page.state().isOpen());
        page.capture();
        page.capture();
        QTRY_COMPARE(done.size(), 1);
        QTest::qWait(200);
        QCOMPARE(m_uploads->files.size(), 1);
        const PlatformAbstractFile& photo = m_uploads->files.front();
        static const QRegularExpression name(u"^IMG_[0-9]{8}_[0-9]{6}\\.jpg$"_s);
        QVERIFY2(name.match(photo.name).hasMatch(), qPrintable(photo.name));
        const QImage picture = QImage::fromData(std::get<QByteArray>(photo.content), "JPEG");
        QCOMPARE(picture.size(), page.state().pictureSize);
    }

    void aFilmIsSentCompletely()
    {
        qputenv("TEST_CAMERA", "videotestsrc is-live=true");
        CameraPageCubit page;
        QSignalSpy done(&page, &CameraPageCubit::done);
        page.start(Interlocutor{u"67890"_s}, true);
        QTRY_VERIFY(page.state().isOpen());
        page.capture();
        QTRY_VERIFY(page.state().isRecording);
        QTest::qWait(500);
        page.capture();
        QTRY_COMPARE(done.size(), 1);
        QCOMPARE(m_uploads->files.size(), 1);
        QVERIFY(m_uploads->files.front().open()->readAll().contains("moov"));
    }

    void anUnpluggedCameraLeavesNoFile()
    {
        qputenv("TEST_CAMERA", "videotestsrc is-live=true num-buffers=75");
        CameraPageCubit page;
        QSignalSpy denied(&page, &CameraPageCubit::accessDenied);
        page.start(Interlocutor{u"67890"_s}, true);
        QTRY_VERIFY(page.state().isOpen());
        page.capture();
        QTRY_VERIFY(page.state().isRecording);
        QTRY_COMPARE(page.state(), CameraPageState{.hasFailed = true});
        QTRY_VERIFY(QDir(m_cache.path()).isEmpty(QDir::Files | QDir::Hidden));
        QVERIFY(m_uploads->files.empty());
        QCOMPARE(denied.size(), 0);

        page.capture(); // turns the camera on again
        QTRY_VERIFY(page.state().isOpen());
    }

    void aMissingCameraIsReportedAfterSomeSeconds()
    {
        qunsetenv("TEST_CAMERA");
        CameraPageCubit page;
        QSignalSpy denied(&page, &CameraPageCubit::accessDenied);
        page.start(Interlocutor{u"67890"_s}, false);
        QTest::qWait(200);
        QCOMPARE(denied.size(), 0);
        m_clock->advance(3s);
        QCOMPARE(denied.size(), 1);
    }

private:
    const QTemporaryDir m_sounds;
    const QTemporaryDir m_cache;
    std::unique_ptr<SoundServer> m_server;
    std::shared_ptr<RecordedUploads> m_uploads;
    std::shared_ptr<FakeClock> m_clock;
};

QTEST_GUILESS_MAIN(CameraPageTest)
#include "camera_page_test.moc"
