#pragma once

#include "core/async/stream.h"

// Asks the desktop to keep the screen on until the subscription ends. The desktop may show `reason`
// to the user.
[[nodiscard]] Subscription keepScreenAwake(const QString& reason);
