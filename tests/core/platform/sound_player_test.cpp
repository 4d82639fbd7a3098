#include "await.h"
#include "core/platform/sound_player.h"

#include <QElapsedTimer>
#include <QProcess>
#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;

// A sound server whose sounds nobody hears.
class SoundServer {
public:
    explicit SoundServer(const QString& folder)
    {
        m_server.start(u"pulseaudio"_s,
            {u"-n"_s, u"--daemonize=no"_s, u"--use-pid-file=no"_s, u"--exit-idle-time=-1"_s,
                u"--load=module-null-sink"_s,
                u"--load=module-native-protocol-unix auth-anonymous=1 socket="_s + folder
                    + u"/sounds"_s});
    }
    ~SoundServer()
    {
        m_server.terminate();
        m_server.waitForFinished();
    }
    Q_DISABLE_COPY_MOVE(SoundServer)

private:
    QProcess m_server;
};

class SoundPlayerTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("PULSE_SERVER", "unix:" + m_folder.filePath(u"sounds"_s).toLocal8Bit());
        qputenv("PULSE_RUNTIME_PATH", m_folder.path().toLocal8Bit());
        qputenv("XDG_CONFIG_HOME", m_folder.path().toLocal8Bit());
    }

    void nobodyWaitsForAMissingServer()
    {
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"Sounds can't be played"_s));
        QVERIFY(!await(m_player->playDialingTone()));
        m_player->playMessageSound();
    }

    void ringsToTheEndOrUntilStopped()
    {
        const SoundServer server(m_folder.path());
        QTRY_VERIFY(QFile::exists(m_folder.filePath(u"sounds"_s)));
        QElapsedTimer time;
        time.start();
        QVERIFY(await(m_player->playIncomingCallRing()));
        QVERIFY2(time.elapsed() >= 1400, "the ring lasts one and a half seconds");

        const auto ring = m_player->playIncomingCallRing();
        m_player->playCallEndedTone();
        QTest::qWait(100);
        QVERIFY(!ring.await_ready());
        m_player->stopIncomingCallRing();
        QTRY_VERIFY(ring.await_ready());
    }

private:
    QTemporaryDir m_folder;
    const std::shared_ptr<SoundPlayer> m_player = std::make_shared<SoundPlayer>();
};

QTEST_GUILESS_MAIN(SoundPlayerTest)
#include "sound_player_test.moc"
