#pragma once

#include "core/async/task.h"

#include <QString>

#ifndef Q_MOC_RUN
#include <stop_token>
#endif

// What lets a request act for the signed-in user.
class ApiAuthorization : public KeptAlive {
public:
    // Whether a request would go out at once.
    virtual bool isConnected() const = 0;

    // The access token, or nothing when nobody is signed in. Waits for a lost connection.
    virtual Task<std::optional<QString>> accessToken() = 0;

    // Whether the connection that gave this token is lost. Then a request that has no reply may
    // only have met the same fate.
    virtual Task<bool> isLost(QString token) = 0;

    // Stops when the user signs out: the next one must not ask for the same.
    virtual std::stop_token session() const { return {}; }
};
