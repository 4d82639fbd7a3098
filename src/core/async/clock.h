#pragma once

#include "core/async/stream.h"

#include <QDateTime>

#include <chrono>
#include <functional>

// Returns the current time and is the only source of timers, so that tests can control the time.
class Clock {
public:
    virtual ~Clock() = default;

    virtual QDateTime now() const = 0;

    // Runs the action once after the delay, unless the subscription ends first.
    [[nodiscard]] virtual Subscription after(
        std::chrono::milliseconds delay, std::function<void()> action)
        = 0;
};

class SystemClock : public Clock {
public:
    QDateTime now() const override;
    [[nodiscard]] Subscription after(
        std::chrono::milliseconds delay, std::function<void()> action) override;
};
