#pragma once

#include "core/async/task.h"

// Tells the first start after an installation, once.
class FirstRunDetector : public KeptAlive {
public:
    virtual Task<bool> detectFirstRun() = 0;
};
