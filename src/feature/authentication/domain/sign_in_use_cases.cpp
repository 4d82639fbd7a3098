#include "feature/authentication/domain/sign_in_use_cases.h"

#include "core/log/log.h"

using namespace Qt::StringLiterals;

static Task<> storeChoices(std::shared_ptr<SignInSettingsStore> settings, SignInChoices choices)
{
    if (!co_await settings->setRememberMe(choices.rememberMe))
        logError(u"Remember-me could not be stored"_s);
    if (!co_await settings->setAutoSignIn(choices.autoSignIn))
        logError(u"Automatic sign-in could not be stored"_s);
}

Task<ApiResult<>> SignInUseCase::operator()(
    this SignInUseCase self, SignInCredentials credentials, SignInChoices choices)
{
    const auto stored = (co_await self.settings->readStoredCredentials()).value_or(std::nullopt);
    // Clears the data even if no credentials are stored: the last user may have closed the program
    // without signing out, which leaves data behind.
    if (!stored || stored->identity != credentials.identity) {
        co_await self.session->clearUserData();
        if (stored)
            co_await self.settings->deleteStoredCredentials();
    }

    const ApiResult<> result = co_await self.authentication->signIn(credentials);
    const auto* refusal = result ? nullptr : result.error().as<SignInError>();
    if (result || (refusal && refusal->asksForNextStep()))
        co_await storeChoices(self.settings, choices);
    if (result) {
        if (choices.rememberMe || choices.autoSignIn)
            co_await self.settings->saveCredentials(credentials);
    }
    co_return result;
}

Task<ApiResult<bool>> AutoSignInUseCase::operator()(this AutoSignInUseCase self)
{
    const auto isWanted = self.authentication->beginSignIn();
    const auto stored = co_await self.settings->readStoredCredentials();
    if (!stored)
        co_return stored.error();
    if (!*stored || !isWanted())
        co_return false;
    const ApiResult<> result = co_await self.authentication->signIn(**stored);
    co_return result.mapValue([] { return true; });
}
