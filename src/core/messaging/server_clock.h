#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"

// The time when the computer was started, by its own clock. Changes only when that clock is set.
std::chrono::milliseconds computerBootTime();

// The server's time, even if the computer's clock is wrong or is changed.
class ServerClock : public Clock {
public:
    ServerClock(std::shared_ptr<Clock> clock, const std::shared_ptr<QVClient>& client,
        std::function<std::chrono::milliseconds()> bootTime = computerBootTime);

    QDateTime now() const override;

    [[nodiscard]] Subscription after(
        std::chrono::milliseconds delay, std::function<void()> action) override
    {
        return m_clock->after(delay, std::move(action));
    }

private:
    std::shared_ptr<Clock> m_clock;
    std::function<std::chrono::milliseconds()> m_bootTime;
    std::chrono::milliseconds m_serverBootTime{0}; // the boot time by the server's clock
    Subscription m_logins;
};
