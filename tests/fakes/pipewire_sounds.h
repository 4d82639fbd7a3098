#pragma once

#include "fakes/pipewire_server.h"

// A private PipeWire server that also plays sounds, as on most desktops.
class PipeWireSounds {
public:
    PipeWireSounds()
    {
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
        m_isRunning = waitUntil([] { return !ask({QStringLiteral("info")}).isEmpty(); });
    }
    ~PipeWireSounds()
    {
        m_server.terminate();
        m_server.waitForFinished();
    }
    Q_DISABLE_COPY_MOVE(PipeWireSounds)

    bool isRunning() const { return m_isRunning; }

    // Returns the output of a pactl command, without the newline.
    static QString ask(const QStringList& command)
    {
        QProcess tool;
        tool.start(QStringLiteral("pactl"), command);
        tool.waitForFinished();
        return QString::fromUtf8(tool.readAllStandardOutput().trimmed());
    }

private:
    const PipeWireServer m_devices;
    const QTemporaryDir m_folder;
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
