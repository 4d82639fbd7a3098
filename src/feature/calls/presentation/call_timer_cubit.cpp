/*
 * Publishes the time since the start of a call as text, and each tick schedules the next one.
 */
#include "feature/calls/presentation/call_timer_cubit.h"

#include "core/di/service_container.h"
#include "core/messaging/server_clock.h"

using namespace Qt::StringLiterals;

QString formatCallDuration(qint64 seconds)
{
    return u"%1:%2:%3"_s.arg(seconds / 3600, 2, 10, '0'_L1)
        .arg(seconds / 60 % 60, 2, 10, '0'_L1)
        .arg(seconds % 60, 2, 10, '0'_L1);
}

CallTimerCubit::CallTimerCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_clock(services().resolve<ServerClock>())
{
}

void CallTimerCubit::startCallClock(const QDateTime& start)
{
    m_start = start;
    tick();
}

// Reads the clock each time, because the computer may have slept.
void CallTimerCubit::tick()
{
    // A start that is still ahead of the clock counts as zero.
    const qint64 elapsed = std::max<qint64>(0, m_start.msecsTo(m_clock->now()));
    emit(formatCallDuration(elapsed / 1000));
    // Waits for the next full second: after 61250 ms it waits 750 ms, so delays don't add up.
    m_nextTick
        = m_clock->after(std::chrono::milliseconds(1000 - elapsed % 1000), [this] { tick(); });
}
