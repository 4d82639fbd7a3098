#pragma once

#include "feature/authentication/domain/authentication_service.h"
#include "feature/authentication/domain/sign_in_error.h"
#include "feature/authentication/domain/sign_in_settings_store.h"
#include "feature/authentication/domain/user_session_store.h"

// The checkboxes of the sign-in form.
struct SignInChoices {
    bool rememberMe = false;
    bool autoSignIn = false;

    bool operator==(const SignInChoices&) const = default;
};

// Signs in and stores the choices, and the credentials if the user wants that. A choice that can't
// be stored is only logged.
struct SignInUseCase {
    std::shared_ptr<AuthenticationService> authentication;
    std::shared_ptr<SignInSettingsStore> settings;
    std::shared_ptr<UserSessionStore> session;

    Task<ApiResult<>> operator()(
        this SignInUseCase self, SignInCredentials credentials, SignInChoices choices);
};

// Signs in with the stored credentials. Returns false if there are none, or if the sign-in was
// cancelled before it reached the server.
struct AutoSignInUseCase {
    std::shared_ptr<AuthenticationService> authentication;
    std::shared_ptr<SignInSettingsStore> settings;

    Task<ApiResult<bool>> operator()(this AutoSignInUseCase self);
};

// Whether the same sign-in may succeed later without any action of the user in this program.
inline bool isTemporary(const ApiFailure& failure)
{
    return failure.as<ServerUnreached>() || failure.as<KeyStorageFailure>();
}

// Reads the credentials for filling in the sign-in form. Never asks the user for the keyring's
// password.
struct LoadRememberedCredentialsUseCase {
    std::shared_ptr<SignInSettingsStore> settings;

    Task<ApiResult<std::optional<SignInCredentials>>> operator()(
        this LoadRememberedCredentialsUseCase self)
    {
        if (!self.settings->isRememberMe())
            co_return std::nullopt;
        if (!co_await self.settings->retryKeyring())
            co_return KeyStorageFailure();
        co_return co_await self.settings->readStoredCredentials();
    }
};
