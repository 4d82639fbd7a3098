#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// Signs the user out when the program can't stay connected, and remembers why for the user.
class ForcedSignOut : public KeptAlive {
public:
    // The reason is SessionEndedByServer or LoginRefused.
    virtual Task<> signOut(ApiFailure reason) = 0;
};
