#pragma once

#include <QSocketNotifier>

#ifndef Q_MOC_RUN
#include <chrono>
#include <functional>
#endif

// Measures how long a call has had no connection. This includes the time while the computer sleeps,
// even if the program notices the lost connection only afterwards.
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
