#pragma once

#include "core/async/clock.h"
#include "core/platform/desktop/desktop_window_service.h"

// Acts each time the window has been out of sight for so long. Less than two seconds may be a turn
// of the screen.
[[nodiscard]] inline Subscription whenOutOfSight(const DesktopWindowService& window,
    std::shared_ptr<Clock> clock, std::function<void()> action,
    std::chrono::seconds duration = std::chrono::seconds(2))
{
    return window.isWindowExposed.subscribe([=, absence = Subscription()](bool isExposed) mutable {
        absence = isExposed ? Subscription() : clock->after(duration, action);
    });
}
