#pragma once

#include "core/async/clock.h"
#include "core/platform/desktop/desktop_window_service.h"

// Calls `action` each time the window has been invisible for `duration`. The default ignores the
// moment in which a window is invisible because the phone's screen rotates.
[[nodiscard]] inline Subscription whenOutOfSight(const DesktopWindowService& window,
    std::shared_ptr<Clock> clock, std::function<void()> action,
    std::chrono::seconds duration = std::chrono::seconds(2))
{
    return window.isWindowExposed.subscribe([=, timer = Subscription()](bool isExposed) mutable {
        timer = isExposed ? Subscription() : clock->after(duration, action);
    });
}
