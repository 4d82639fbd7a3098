#pragma once

#include "core/platform/push_messaging.h"
#include "feature/authentication/domain/authentication_service.h"
#include "feature/authentication/domain/set_user_status_use_case.h"
#include "feature/authentication/domain/sign_in_settings_store.h"

// Ends the session and deletes the user's data, except the credentials if they are to be
// remembered. A step that fails is logged, and the next one follows.
struct SignOutUseCase {
    SetUserStatusUseCase setUserStatus;
    UnregisterPushTokenUseCase unregisterPushToken;
    std::shared_ptr<AuthenticationService> authentication;
    std::shared_ptr<SignInSettingsStore> settings;
    std::shared_ptr<UserSessionStore> session;

    Task<> operator()(this SignOutUseCase self);
};
