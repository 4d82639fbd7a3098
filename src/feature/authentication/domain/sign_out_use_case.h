#pragma once

#include "core/platform/push_messaging.h"
#include "feature/authentication/domain/authentication_service.h"
#include "feature/authentication/domain/set_user_status_use_case.h"
#include "feature/authentication/domain/sign_in_settings_store.h"

// Ends the session and leaves nothing of the user behind, except the credentials where the user
// wants them remembered. A step that fails is logged and stops none of the others.
struct SignOutUseCase {
    SetUserStatusUseCase setUserStatus;
    UnregisterPushTokenUseCase unregisterPushToken;
    std::shared_ptr<AuthenticationService> authentication;
    std::shared_ptr<SignInSettingsStore> settings;
    std::shared_ptr<UserSessionStore> session;

    Task<> operator()(this SignOutUseCase self);
};
