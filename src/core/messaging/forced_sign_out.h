#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// The server announced the end of the session.
class SessionEndedByServer : public AppFailure { };

// Signs the user out when the program can't stay connected, and remembers why for the user.
class ForcedSignOut : public KeptAlive {
public:
    // The reason is SessionEndedByServer or LoginRefused.
    virtual Task<> signOut(ApiFailure reason) = 0;
};
