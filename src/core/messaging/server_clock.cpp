#include "core/messaging/server_clock.h"

#include "core/async/time_since_boot.h"

using std::chrono::milliseconds;

milliseconds computerBootTime()
{
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::round<milliseconds>(now - timeSinceBoot());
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
