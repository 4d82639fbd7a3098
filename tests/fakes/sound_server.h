#pragma once

#include <QProcess>
#include <QTemporaryDir>
#include <QTest>

// A sound server for this program alone. Nobody hears its speaker, and it has no microphone until
// one is plugged in. Link the test to desktop_servers_for_tests.
class SoundServer {
public:
    // What looks for sounds before there is a server must call this first.
    static void prepare(const QTemporaryDir& folder)
    {
        qputenv("PULSE_SERVER", "unix:" + folder.filePath(QStringLiteral("sounds")).toLocal8Bit());
        qputenv("PULSE_RUNTIME_PATH", folder.path().toLocal8Bit());
        qputenv("XDG_CONFIG_HOME", folder.path().toLocal8Bit());
    }

    explicit SoundServer(const QTemporaryDir& folder)
    {
        const QString socket = folder.filePath(QStringLiteral("sounds"));
        prepare(folder);
        m_server.start(QStringLiteral(ORVO_DESKTOP_SERVERS "/pulseaudio"),
            {QStringLiteral("-n"), QStringLiteral("--daemonize=no"),
                QStringLiteral("--use-pid-file=no"), QStringLiteral("--exit-idle-time=-1"),
                QStringLiteral("--load=module-null-sink"),
                QStringLiteral("--load=module-native-protocol-unix auth-anonymous=1 socket=")
                    + socket});
        m_isRunning = QTest::qWaitFor([&] { return QFile::exists(socket); });
    }
    ~SoundServer()
    {
        m_server.terminate();
        m_server.waitForFinished();
    }
    Q_DISABLE_COPY_MOVE(SoundServer)

    bool isRunning() const { return m_isRunning; }

    static bool plugMicrophone()
    {
        return control({QStringLiteral("load-module"), QStringLiteral("module-null-source"),
            QStringLiteral("source_name=microphone"), QStringLiteral("description=Microphone")});
    }
    // One that hears a tone.
    static bool plugLoudMicrophone()
    {
        return control({QStringLiteral("load-module"), QStringLiteral("module-sine-source"),
            QStringLiteral("source_name=microphone")});
    }
    static bool unplugMicrophone()
    {
        return control({QStringLiteral("unload-module"), QStringLiteral("module-null-source")});
    }

    static bool pauseMicrophone(bool isPaused)
    {
        return control({QStringLiteral("suspend-source"), QStringLiteral("microphone"),
            QString::number(int(isPaused))});
    }

    // Whether something comes out of the speaker within a second.
    static bool isHeard()
    {
        QProcess ear;
        ear.start(QStringLiteral("parec"), {QStringLiteral("--device=null.monitor")});
        const bool isHeard = QTest::qWaitFor(
            [&] {
                const QByteArray heard = ear.readAllStandardOutput();
                return heard.count('\0') < heard.size();
            },
            1000);
        ear.kill();
        ear.waitForFinished();
        return isHeard;
    }

private:
    static bool control(const QStringList& command)
    {
        QProcess tool;
        tool.setProcessChannelMode(QProcess::MergedChannels);
        tool.start(QStringLiteral("pactl"), command);
        return tool.waitForFinished() && tool.exitCode() == 0;
    }

    QProcess m_server;
    bool m_isRunning = false;
};
