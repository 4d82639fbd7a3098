#pragma once

#include "deadlines.h"

#include <QProcess>
#include <QTemporaryDir>
#include <QTest>

// A private sound server without real devices. It has a speaker, but no microphone until the test
// plugs one in. Link the test to desktop_servers_for_tests.
class SoundServer {
public:
    // Must be called first if the program uses sounds before the test creates a server.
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
        m_isRunning = waitUntil([&] { return QFile::exists(socket); });
    }
    ~SoundServer()
    {
        m_server.terminate();
        m_server.waitForFinished();
    }
    Q_DISABLE_COPY_MOVE(SoundServer)

    bool isRunning() const { return m_isRunning; }

    // Runs a command of pactl.
    static bool control(const QStringList& command)
    {
        QProcess tool;
        tool.setProcessChannelMode(QProcess::MergedChannels);
        tool.start(QStringLiteral("pactl"), command);
        return tool.waitForFinished() && tool.exitCode() == 0;
    }

    static bool plugMicrophone()
    {
        return control({QStringLiteral("load-module"), QStringLiteral("module-null-source"),
            QStringLiteral("source_name=microphone"), QStringLiteral("description=Microphone")});
    }
    // Plugs in a microphone that records a constant tone.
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

    // For how many of the next two seconds the speaker plays a sound.
    static double secondsHeard(const std::function<void()>& play = [] { })
    {
        static constexpr int bytesPerSecond = 44100 * 2 * 2; // in stereo, with 16 bits
        QProcess recorder;
        // With a short latency, a sound that is stopped ends at once.
        recorder.start(QStringLiteral("parec"),
            {QStringLiteral("--device=null.monitor"), QStringLiteral("--latency-msec=20")});
        const auto records = [&](qint64 size) {
            return waitUntil([&] { return recorder.bytesAvailable() >= size; });
        };
        if (!records(1))
            return 0;
        recorder.readAll();
        play();
        records(2 * bytesPerSecond);
        const QByteArray samples = recorder.readAll();
        recorder.kill();
        recorder.waitForFinished();
        return double(samples.size() - samples.count('\0')) / bytesPerSecond;
    }

private:
    QProcess m_server;
    bool m_isRunning = false;
};
