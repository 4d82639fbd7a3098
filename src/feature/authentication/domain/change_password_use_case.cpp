#include "feature/authentication/domain/change_password_use_case.h"

#include "feature/authentication/domain/password_failure.h"

Task<ApiResult<>> ChangePasswordUseCase::operator()(
    this ChangePasswordUseCase self, QString oldPassword, QString newPassword)
{
    const std::optional<SignedInUser> user = self.client->signedInUser.value();
    if (!user)
        co_return ApiUnauthorizedException();
    const ApiResult<> result
        = co_await self.workers->changePassword({user->number, oldPassword, newPassword});

    // Without a clear answer the new password may hold already.
    const bool isRefused = !result && result.error().as<PasswordFailure>();
    if (!isRefused && self.client->signedInUser.value() == user)
        self.client->replacePassword(newPassword);
    if (!result)
        co_return result;

    auto stored = co_await self.settings->readStoredCredentials();
    if (stored && stored->password == oldPassword) {
        stored->password = newPassword;
        co_await self.settings->saveCredentials(*stored);
    }
    co_return result;
}
