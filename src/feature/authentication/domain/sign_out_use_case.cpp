#include "feature/authentication/domain/sign_out_use_case.h"

#include "core/log/log.h"

using namespace Qt::StringLiterals;

template <class Step>
static Task<> run(Step step)
{
    try {
        co_await step();
    } catch (...) {
        logError(u"A step of the sign-out failed"_s, std::current_exception());
    }
}

Task<> SignOutUseCase::operator()(this SignOutUseCase self)
{
    co_await run([&] { return self.setUserStatus(PresenceStatus::unavailable); });
    co_await run([&] { return self.unregisterPushToken(); });
    // Before signOutClient(), which opens the sign-in page. That page reads this choice.
    co_await run([&] { return self.settings->setAutoSignIn(false); });
    co_await run([&] { return self.authentication->signOutClient(); });
    if (!self.settings->isRememberMe())
        co_await run([&] { return self.settings->deleteStoredCredentials(); });
    co_await run([&] { return self.session->clearUserData(); });
}
