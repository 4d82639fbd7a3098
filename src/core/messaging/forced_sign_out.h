#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// Signs the user out when the program can't stay connected, and keeps the reason to show it to the
// user.
class ForcedSignOut : public KeptAlive {
public:
    // `reason` is a SessionEndedByServer or a LoginRefused.
    virtual Task<> signOut(ApiFailure reason) = 0;
};
