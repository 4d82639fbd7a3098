#pragma once

#include "core/async/clock.h"
#include "core/messaging/qv_client.h"

// The time as the server has it: the computer's own may be wrong.
class ServerClock : public Clock {
public:
    ServerClock(std::shared_ptr<Clock> clock, std::shared_ptr<QVClient> client)
        : m_clock(std::move(clock))
        , m_client(std::move(client))
    {
    }

    QDateTime now() const override
    {
        return m_clock->now().addDuration(m_client->serverAhead.value());
    }

    [[nodiscard]] Subscription after(
        std::chrono::milliseconds delay, std::function<void()> action) override
    {
        return m_clock->after(delay, std::move(action));
    }

private:
    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<QVClient> m_client;
};
