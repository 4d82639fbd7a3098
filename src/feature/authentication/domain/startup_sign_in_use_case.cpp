#include "feature/authentication/domain/startup_sign_in_use_case.h"

#include "core/async/race.h"
#include "core/log/log.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

Task<> ResetInstallationIdOnFirstRunUseCase::operator()(
    this ResetInstallationIdOnFirstRunUseCase self)
{
    if (co_await self.detector->detectFirstRun())
        co_await self.installation->resetInstallationIdentity();
}

static Task<bool> signInAutomatically(
    AutoSignInUseCase autoSignIn, std::shared_ptr<SignOutReasonHolder> announced)
{
    try {
        const ApiResult<bool> result = co_await autoSignIn();
        if (result)
            co_return *result;
        logError(u"Auto login failed"_s, *result.error().error);
        announced->reason = unattendedFailure(result.error());
        announced->isTemporary = isTemporary(result.error());
    } catch (...) {
        logError(u"Auto login failed"_s, std::current_exception());
    }
    co_return false;
}

Task<> StartupSignInUseCase::operator()(this StartupSignInUseCase self)
{
    try {
        co_await self.resetInstallationId();
    } catch (...) {
        logError(u"The installation's ids could not be reset"_s, std::current_exception());
    }

    if (!self.settings->isAutoSignIn())
        std::ignore = self.toasts->removeStaleToasts();
    Task<> startScreen = waitFor(self.clock, 1s);
    const bool isSignedIn = self.settings->isAutoSignIn()
        && co_await signInAutomatically(self.autoSignIn, self.announced);
    co_await startScreen;
    if (!isSignedIn)
        self.authentication->markSignedOut();
}
