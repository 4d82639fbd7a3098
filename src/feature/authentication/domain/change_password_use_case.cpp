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

    if (self.client->signedInUser.value() == user) {
        if (result)
            self.client->replacePassword(newPassword);
        else if (result.error().mayHaveHappened)
            self.client->expectPassword(newPassword);
    }
    if (result)
        co_await self.settings->replaceStoredPassword(oldPassword, newPassword);
    co_return result;
}
