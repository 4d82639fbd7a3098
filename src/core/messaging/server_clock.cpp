#include "core/messaging/server_clock.h"

#include <ctime>

using std::chrono::milliseconds;

milliseconds clockSetting()
{
    const auto read = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
    };
    return std::chrono::round<milliseconds>(read(CLOCK_REALTIME) - read(CLOCK_BOOTTIME));
}

ServerClock::ServerClock(std::shared_ptr<Clock> clock, const std::shared_ptr<QVClient>& client,
    std::function<milliseconds()> setting)
    : m_clock(std::move(clock))
    , m_setting(std::move(setting))
    , m_logins(client->serverAhead.subscribe(
          [this](milliseconds ahead) { m_ahead = ahead + m_setting(); }))
{
}

QDateTime ServerClock::now() const
{
    return m_clock->now().addDuration(m_ahead - m_setting());
}
