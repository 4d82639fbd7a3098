#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/messaging/sign_in_credentials.h"

// Signing in and out, and the confirmation of a new device.
class AuthenticationService : public KeptAlive {
public:
    // A refusal is a SignInError; a missing answer is ServerUnreached.
    virtual Task<ApiResult<>> signIn(SignInCredentials credentials) = 0;

    virtual Task<> signOutClient() = 0;

    // Says that nobody will be signed in, without touching a connection.
    virtual void markSignedOut() = 0;

    virtual Task<ApiResult<>> verifyDevice(quint32 qvNumber, QString code) = 0;
    virtual Task<ApiResult<>> resendDeviceCode(quint32 qvNumber) = 0;
};
