#include "feature/authentication/domain/set_user_status_use_case.h"

Task<> SetUserStatusUseCase::operator()(
    this SetUserStatusUseCase self, PresenceStatus status, std::optional<QString> description)
{
    self.sender->sendStatus(status, description);
    co_await self.session->storeUserStatus(
        storedUserStatusFromSelection(status, std::move(description)));
}
