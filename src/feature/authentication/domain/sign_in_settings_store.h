#pragma once

#include "core/async/task.h"
#include "core/messaging/sign_in_credentials.h"

// What the user chose at the last sign-in, and the credentials that the choice keeps.
class SignInSettingsStore : public KeptAlive {
public:
    virtual bool isRememberMe() const = 0;
    virtual bool isAutoSignIn() const = 0;

    // False when the choice could not be stored.
    virtual Task<bool> setRememberMe(bool isChosen) = 0;
    virtual Task<bool> setAutoSignIn(bool isChosen) = 0;

    virtual Task<std::optional<SignInCredentials>> readStoredCredentials() = 0;
    virtual Task<> saveCredentials(SignInCredentials credentials) = 0;
    virtual Task<> deleteStoredCredentials() = 0;
};
