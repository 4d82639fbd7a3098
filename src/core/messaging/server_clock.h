#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"

// Changes by as much as somebody sets the computer's clock.
std::chrono::milliseconds clockSetting();

// The time as the server has it: the computer's own may be wrong, and may be set at any time.
class ServerClock : public Clock {
public:
    ServerClock(std::shared_ptr<Clock> clock, const std::shared_ptr<QVClient>& client,
        std::function<std::chrono::milliseconds()> setting = clockSetting);

    QDateTime now() const override;

    [[nodiscard]] Subscription after(
        std::chrono::milliseconds delay, std::function<void()> action) override
    {
        return m_clock->after(delay, std::move(action));
    }

private:
    std::shared_ptr<Clock> m_clock;
    std::function<std::chrono::milliseconds()> m_setting;
    std::chrono::milliseconds m_ahead{0}; // of the computer's clock, had nobody set it
    Subscription m_logins;
};
