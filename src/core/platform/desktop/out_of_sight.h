#pragma once

#include "core/async/clock.h"
#include "core/platform/desktop/desktop_window_service.h"

// Acts each time the window has been out of sight for two seconds. Less than that may be a turn of
// the screen.
[[nodiscard]] inline Subscription whenOutOfSight(
    const DesktopWindowService& window, std::shared_ptr<Clock> clock, std::function<void()> action)
{
    return window.isWindowExposed.subscribe(
        [clock, action, absence = Subscription()](bool isExposed) mutable {
            absence = isExposed ? Subscription() : clock->after(std::chrono::seconds(2), action);
        });
}
