#pragma once

#include <QSocketNotifier>

#ifndef Q_MOC_RUN
#include <chrono>
#include <functional>
#endif

// Measures how long a call has had no connection. The time while the computer sleeps counts, too,
// even if the connection is found to be lost only afterwards.
class DisconnectionTimer : public QObject {
    Q_OBJECT
public:
    using TimeSource = std::function<std::chrono::nanoseconds()>; // must include sleep

    explicit DisconnectionTimer(TimeSource now);
    ~DisconnectionTimer() override;

    void setDisconnected(bool isDisconnected) { m_isDisconnected = isDisconnected; }

Q_SIGNALS:
    void expired();

private:
    void checkTime();

    TimeSource m_now;
    bool m_isDisconnected = false;
    std::chrono::nanoseconds m_lastConnected;
    int m_timer;
    QSocketNotifier m_ticks;
};
