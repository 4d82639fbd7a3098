#pragma once

#include "core/async/clock.h"
#include "core/messaging/installation_identity.h"
#include "core/platform/desktop/toast_notification_service.h"
#include "feature/authentication/domain/first_run_detector.h"
#include "feature/authentication/domain/sign_in_use_cases.h"
#include "feature/authentication/domain/sign_out_reason.h"

// Creates new installation ids at the first start after an installation, so that the servers
// treat this installation as a new one.
struct ResetInstallationIdOnFirstRunUseCase {
    std::shared_ptr<FirstRunDetector> detector;
    std::shared_ptr<InstallationIdentityStore> installation;

    Task<> operator()(this ResetInstallationIdOnFirstRunUseCase self);
};

// Runs while the start screen is shown, and takes at least a second. At the end a user is signed
// in, or the session is marked as signed out.
struct StartupSignInUseCase {
    ResetInstallationIdOnFirstRunUseCase resetInstallationId;
    std::shared_ptr<SignInSettingsStore> settings;
    std::shared_ptr<ToastNotificationService> toasts;
    AutoSignInUseCase autoSignIn;
    std::shared_ptr<AuthenticationService> authentication;
    std::shared_ptr<SignOutReasonHolder> announced;
    std::shared_ptr<Clock> clock;

    Task<> operator()(this StartupSignInUseCase self);
};
