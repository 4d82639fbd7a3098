#include "core/platform/capture/film_recorder.h"

#include "fakes/sound_server.h"
#include "full_disk.h"

#include <QDir>
#include <QSignalSpy>
#include <QTimer>

using namespace Qt::StringLiterals;

class FilmRecorderTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        SoundServer::prepare(m_sounds);
        m_pictures.setInterval(33);
        connect(&m_pictures, &QTimer::timeout, this, [this] {
            QImage picture(320, 240, QImage::Format_RGB32);
            picture.fill(QColor::fromHsv(++m_hue % 360, 255, 255));
            m_recorder.add(picture);
        });
        m_pictures.start();
    }

    // Without a microphone, the sound server would record the output of the speakers.
    void withoutAMicrophoneThereIsNoFilm()
    {
        QSignalSpy refused(&m_recorder, &FilmRecorder::microphoneRefused);
        m_recorder.start(m_folder.path(), {320, 240});
        QTRY_COMPARE(refused.size(), 1); // no sound server

        m_server = std::make_unique<SoundServer>(m_sounds);
        QVERIFY(m_server->isRunning());
        m_recorder.start(m_folder.path(), {320, 240});
        QTRY_COMPARE(refused.size(), 2);
        QVERIFY(SoundServer::plugMicrophone());
    }

    void aFilmIsDeletedWithItsLastCopy()
    {
        QSignalSpy begun(&m_recorder, &FilmRecorder::begun);
        QSignalSpy failed(&m_recorder, &FilmRecorder::failed);
        std::optional<PlatformAbstractFile> film;
        const QObject context;
        connect(&m_recorder, &FilmRecorder::finished, &context,
            [&](const PlatformAbstractFile& file) { film = file; });
        m_recorder.start(m_folder.path(), {320, 240});
        QTRY_COMPARE(begun.size(), 1);
        QTest::qWait(1500);
        m_recorder.finish();
        QTRY_VERIFY(film);
        QCOMPARE(failed.size(), 0);
        QVERIFY2(film->name.startsWith(u"VID_"_s) && film->name.endsWith(u".mp4"_s),
            qPrintable(film->name));

        const auto file = film->open();
        QVERIFY(file);
        const QByteArray content = file->readAll();
        for (const auto* part : {"ftyp", "moov", "avc1", "mp4a"})
            QVERIFY2(content.contains(part), part);
        QVERIFY(content.size() > 10'000);

        const QString path = std::get<QString>(film->content);
        film.reset();
        QVERIFY(QDir(m_folder.path()).isEmpty(QDir::Files | QDir::Hidden));
        QTRY_VERIFY(!QFile::exists(path));
    }

    // On phones the microphone may pause, and its clock stands still during the pause.
    void theMicrophoneMayPause()
    {
        QSignalSpy begun(&m_recorder, &FilmRecorder::begun);
        QSignalSpy failed(&m_recorder, &FilmRecorder::failed);
        QSignalSpy finished(&m_recorder, &FilmRecorder::finished);
        m_recorder.start(m_folder.path(), {320, 240});
        QTRY_COMPARE(begun.size(), 1);
        for (const bool isPaused : {true, false, true, false}) {
            QTest::qWait(500);
            QVERIFY(SoundServer::pauseMicrophone(isPaused));
        }
        QTest::qWait(500);
        m_recorder.finish();
        QTRY_COMPARE(finished.size() + failed.size(), 1);
        QCOMPARE(failed.size(), 0);
    }

    void aFullDiskIsReported()
    {
        QSignalSpy begun(&m_recorder, &FilmRecorder::begun);
        QSignalSpy failed(&m_recorder, &FilmRecorder::failed);
        QSignalSpy finished(&m_recorder, &FilmRecorder::finished);
        const FullDisk disk(100); // too small even for the shortest film
        m_recorder.start(m_folder.path(), {320, 240});
        QTRY_COMPARE(begun.size(), 1);
        QTest::qWait(1000);
        m_recorder.finish();
        QTRY_COMPARE(failed.size(), 1);
        QCOMPARE(finished.size(), 0);
        QVERIFY(QDir(m_folder.path()).isEmpty(QDir::Files | QDir::Hidden));
    }

private:
    const QTemporaryDir m_sounds;
    const QTemporaryDir m_folder;
    std::unique_ptr<SoundServer> m_server;
    FilmRecorder m_recorder;
    QTimer m_pictures;
    int m_hue = 0;
};

QTEST_GUILESS_MAIN(FilmRecorderTest)
#include "film_recorder_test.moc"
