#pragma once

#include <QSocketNotifier>

#ifndef Q_MOC_RUN
#include <chrono>
#include <functional>
#endif

// How long the user has been away from a call. The time in which the computer sleeps counts too,
// from its beginning.
class Absence : public QObject {
    Q_OBJECT
public:
    using TimeSource = std::function<std::chrono::nanoseconds()>; // goes on during sleep

    explicit Absence(TimeSource now);
    ~Absence() override;

    void setAway(bool isAway) { m_isAway = isAway; }

Q_SIGNALS:
    void tooLong();

private:
    void checkTime();

    TimeSource m_now;
    bool m_isAway = false;
    std::chrono::nanoseconds m_lastSeen;
    int m_timer;
    QSocketNotifier m_ticks;
};
