#pragma once

#include "core/async/stream.h"

// Asks the desktop to leave the screen on, until the subscription ends. `reason` is for the user.
[[nodiscard]] Subscription keepScreenAwake(const QString& reason);
