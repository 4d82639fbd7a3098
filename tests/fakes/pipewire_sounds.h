#pragma once

#include "fakes/pipewire_server.h"

// A private PipeWire server that also plays sounds, as on most desktops.
class PipeWireSounds {
public:
    PipeWireSounds()
    {
        // If a program leaves while the session manager is starting, PipeWire 0.3 never reports a
        // change of the default device. So the first program that looks for the manager stays.
        m_monitor.start(QStringLiteral("pw-metadata"), {QStringLiteral("--monitor")});
        waitUntil([this] { return m_monitor.bytesAvailable() > 0; });

        QFile settings(m_folder.filePath(QStringLiteral("pulse.conf")));
        std::ignore = settings.open(QFile::WriteOnly);
        settings.write(R"(
            context.spa-libs = {
                audio.convert.* = audioconvert/libspa-audioconvert
                support.* = support/libspa-support
            }
            context.modules = [
                { name = libpipewire-module-protocol-native }
                { name = libpipewire-module-client-node }
                { name = libpipewire-module-adapter }
                { name = libpipewire-module-metadata }
                { name = libpipewire-module-protocol-pulse }
            ]
            pulse.properties = { server.address = [ "unix:native" ] }
        )");
        settings.close();
        m_server.start(QStringLiteral("pipewire"), {QStringLiteral("-c"), settings.fileName()});
        const QString socket
            = qEnvironmentVariable("XDG_RUNTIME_DIR") + QStringLiteral("/pulse/native");
        m_isRunning = waitUntil([&] { return QFile::exists(socket); });
    }
    ~PipeWireSounds()
    {
        for (QProcess* process : {&m_server, &m_monitor}) {
            process->terminate();
            process->waitForFinished();
        }
    }
    Q_DISABLE_COPY_MOVE(PipeWireSounds)

    bool isRunning() const { return m_isRunning; }

    // Returns the output of a pactl command, without the newline. While a program connects, the
    // others aren't told of a new default device, so the next command waits until it's chosen.
    static QString ask(const QStringList& command)
    {
        QProcess tool;
        tool.start(QStringLiteral("pactl"), command);
        tool.waitForFinished();
        QTest::qWait(200);
        return QString::fromUtf8(tool.readAllStandardOutput().trimmed());
    }

private:
    const PipeWireServer m_devices;
    const QTemporaryDir m_folder;
    QProcess m_monitor;
    QProcess m_server;
    bool m_isRunning = false;
};

// A speaker and a microphone that are plugged in together.
class PipeWireHeadset {
public:
    explicit PipeWireHeadset(const QString& name)
        : m_speaker(plug(name, QStringLiteral("Audio/Sink")))
        , m_microphone(
              plug(name + QStringLiteral("-microphone"), QStringLiteral("Audio/Source/Virtual")))
    {
    }
    ~PipeWireHeadset()
    {
        for (const QString& module : {m_speaker, m_microphone})
            PipeWireSounds::ask({QStringLiteral("unload-module"), module});
    }
    Q_DISABLE_COPY_MOVE(PipeWireHeadset)

private:
    static QString plug(const QString& name, const QString& kind)
    {
        return PipeWireSounds::ask(
            {QStringLiteral("load-module"), QStringLiteral("module-null-sink"),
                QStringLiteral("sink_name=") + name, QStringLiteral("media.class=") + kind});
    }

    QString m_speaker;
    QString m_microphone;
};
