#pragma once

#include "fakes/private_bus.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>
#include <QTest>

// A private PipeWire server, which provides cameras and shared windows. Link the test to
// desktop_servers_for_tests.
class PipeWireServer {
public:
    PipeWireServer()
    {
        qputenv("XDG_RUNTIME_DIR", m_folder.path().toLocal8Bit());
        qputenv("HOME", m_folder.path().toLocal8Bit());
        m_bus = std::make_unique<PrivateBus>();
        start();
    }
    ~PipeWireServer() { stop(); }
    Q_DISABLE_COPY_MOVE(PipeWireServer)

    void restart()
    {
        stop();
        start();
    }

private:
    void start()
    {
        m_server.start(QStringLiteral("pipewire"), {});
        waitUntil(
            [this] { return QFile::exists(m_folder.filePath(QStringLiteral("pipewire-0"))); });
        m_manager.start(QStringLiteral(ORVO_DESKTOP_SERVERS "/wireplumber"), {});
    }
    void stop()
    {
        for (QProcess* process : {&m_manager, &m_server}) {
            process->terminate();
            process->waitForFinished();
        }
    }

    QTemporaryDir m_folder;
    std::unique_ptr<PrivateBus> m_bus;
    QProcess m_server;
    QProcess m_manager;
};
