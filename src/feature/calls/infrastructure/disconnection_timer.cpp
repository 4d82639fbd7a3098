#include "feature/calls/infrastructure/disconnection_timer.h"

#include <sys/timerfd.h>
#include <unistd.h>

static constexpr std::chrono::minutes maxDisconnection(1);

// Qt's timers don't count the time while the computer sleeps. This timer does, so it expires as
// soon as the computer wakes up.
DisconnectionTimer::DisconnectionTimer(TimeSource now)
    : m_now(std::move(now))
    , m_lastConnected(m_now())
    , m_timer(timerfd_create(CLOCK_BOOTTIME, TFD_NONBLOCK | TFD_CLOEXEC))
    , m_ticks(m_timer, QSocketNotifier::Read)
{
    const itimerspec everySecond{.it_interval = {1, 0}, .it_value = {1, 0}};
    timerfd_settime(m_timer, 0, &everySecond, nullptr);
    connect(&m_ticks, &QSocketNotifier::activated, this, &DisconnectionTimer::checkTime);
}

DisconnectionTimer::~DisconnectionTimer()
{
    m_ticks.setEnabled(false);
    close(m_timer);
}

void DisconnectionTimer::checkTime()
{
    quint64 ticks = 0;
    std::ignore = read(m_timer, &ticks, sizeof ticks);
    const auto now = m_now();
    if (now - m_lastConnected > maxDisconnection)
        Q_EMIT expired();
    else if (!m_isDisconnected)
        m_lastConnected = now;
}
