#pragma once

#include <QProcess>

// A session bus for this test and the programs that it starts.
class PrivateBus {
public:
    PrivateBus()
    {
        m_bus.start(QStringLiteral("dbus-daemon"),
            {QStringLiteral("--session"), QStringLiteral("--nofork"),
                QStringLiteral("--print-address")});
        m_bus.waitForReadyRead();
        qputenv("DBUS_SESSION_BUS_ADDRESS", m_bus.readLine().trimmed());
    }
    ~PrivateBus()
    {
        m_bus.terminate();
        m_bus.waitForFinished();
    }
    Q_DISABLE_COPY_MOVE(PrivateBus)

private:
    QProcess m_bus;
};
