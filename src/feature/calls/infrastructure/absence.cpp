#include "feature/calls/infrastructure/absence.h"

#include <sys/timerfd.h>
#include <unistd.h>

static constexpr std::chrono::minutes longestAbsence(1);

// Qt's timers know nothing of sleep. This one is due at once after it.
Absence::Absence(TimeSource now)
    : m_now(std::move(now))
    , m_lastSeen(m_now())
    , m_timer(timerfd_create(CLOCK_BOOTTIME, TFD_NONBLOCK | TFD_CLOEXEC))
    , m_ticks(m_timer, QSocketNotifier::Read)
{
    const itimerspec everySecond{.it_interval = {1, 0}, .it_value = {1, 0}};
    timerfd_settime(m_timer, 0, &everySecond, nullptr);
    connect(&m_ticks, &QSocketNotifier::activated, this, &Absence::checkTime);
}

Absence::~Absence()
{
    m_ticks.setEnabled(false);
    close(m_timer);
}

void Absence::checkTime()
{
    quint64 ticks = 0;
    std::ignore = read(m_timer, &ticks, sizeof ticks);
    const auto now = m_now();
    if (now - m_lastSeen > longestAbsence)
        Q_EMIT tooLong();
    else if (!m_isAway)
        m_lastSeen = now;
}
