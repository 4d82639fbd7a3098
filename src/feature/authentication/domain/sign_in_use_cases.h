#pragma once

#include "feature/authentication/domain/authentication_service.h"
#include "feature/authentication/domain/sign_in_error.h"
#include "feature/authentication/domain/sign_in_settings_store.h"
#include "feature/authentication/domain/user_session_store.h"

// What the boxes of the sign-in form say.
struct SignInChoices {
    bool rememberMe = false;
    bool autoSignIn = false;

    bool operator==(const SignInChoices&) const = default;
};

// Signs in and, once the server knows the credentials, keeps what the boxes say. A choice that
// can't be stored is only logged.
struct SignInUseCase {
    std::shared_ptr<AuthenticationService> authentication;
    std::shared_ptr<SignInSettingsStore> settings;
    std::shared_ptr<UserSessionStore> session;

    Task<ApiResult<>> operator()(
        this SignInUseCase self, SignInCredentials credentials, SignInChoices choices);
};

// Signs in with the stored credentials. False when there are none, or nobody wants it any more.
struct AutoSignInUseCase {
    std::shared_ptr<AuthenticationService> authentication;
    std::shared_ptr<SignInSettingsStore> settings;

    Task<ApiResult<bool>> operator()(this AutoSignInUseCase self);
};

// Whether the same sign-in may succeed later, without anybody's doing in this program.
inline bool mayPass(const ApiFailure& failure)
{
    return failure.as<ServerUnreached>() || failure.as<KeyStorageFailure>();
}

// The credentials that the sign-in form begins with. Nobody is asked for the keyring's password.
struct LoadRememberedCredentialsUseCase {
    std::shared_ptr<SignInSettingsStore> settings;

    Task<ApiResult<std::optional<SignInCredentials>>> operator()(
        this LoadRememberedCredentialsUseCase self)
    {
        if (!self.settings->isRememberMe())
            co_return std::nullopt;
        if (!co_await self.settings->isKeyringOpenAgain())
            co_return KeyStorageFailure();
        co_return co_await self.settings->readStoredCredentials();
    }
};
