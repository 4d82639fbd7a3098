#pragma once

#include "core/async/stream.h"

// Ask the desktop to keep the screen on, or at least not to suspend the computer by itself, until
// the subscription ends. The desktop may show `reason` to the user.
[[nodiscard]] Subscription keepScreenAwake(const QString& reason);
[[nodiscard]] Subscription keepComputerAwake(const QString& reason);
