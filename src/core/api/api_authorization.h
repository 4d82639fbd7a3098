#pragma once

#include "core/async/task.h"

#include <QString>

// What lets a request act for the signed-in user.
class ApiAuthorization : public KeptAlive {
public:
    // The access token, or nothing when nobody is signed in. Waits while a sign-in is under way.
    virtual Task<std::optional<QString>> accessToken() = 0;

    // Whether the connection that gave this token is lost. Then a request that has no reply may
    // only have met the same fate.
    virtual Task<bool> isLost(QString token) = 0;
};
