#pragma once

#include "core/async/task.h"

#include <QString>

#ifndef Q_MOC_RUN
#include <stop_token>
#endif

// Authorizes requests for the signed-in user.
class ApiAuthorization : public KeptAlive {
public:
    // False while requests would have to wait for a connection.
    virtual bool isConnected() const = 0;

    // Waits until a lost connection is back. Null if no user is signed in.
    virtual Task<std::optional<QString>> accessToken() = 0;

    // Whether the connection that this token belongs to is lost. If so, a request that got no reply
    // can be repeated with the next token.
    virtual Task<bool> isConnectionLost(QString token) = 0;

    // Stopped when the user signs out, so that no request is repeated for the next user.
    virtual std::stop_token session() const { return {}; }
};
