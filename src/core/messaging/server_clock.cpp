#include "core/messaging/server_clock.h"

#include <ctime>

using std::chrono::milliseconds;

milliseconds computerBootTime()
{
    const auto read = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
    };
    return std::chrono::round<milliseconds>(read(CLOCK_REALTIME) - read(CLOCK_BOOTTIME));
}

ServerClock::ServerClock(std::shared_ptr<Clock> clock, const std::shared_ptr<QVClient>& client,
    std::function<milliseconds()> bootTime)
    : m_clock(std::move(clock))
    , m_bootTime(std::move(bootTime))
    , m_logins(client->serverAhead.subscribe(
          [this](milliseconds ahead) { m_serverBootTime = ahead + m_bootTime(); }))
{
}

QDateTime ServerClock::now() const
{
    return m_clock->now().addDuration(m_serverBootTime - m_bootTime());
}
