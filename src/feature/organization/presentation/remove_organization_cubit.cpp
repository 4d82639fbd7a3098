#include "feature/organization/presentation/remove_organization_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/domain/signed_in_user.h"
#include "feature/authentication/domain/sign_out_use_case.h"
#include "feature/organization/domain/organization_scheme_repository.h"

RemoveOrganizationCubit::RemoveOrganizationCubit(QObject* parent)
    : StateHolder({.number = QString::number(services().resolve<SignedInUser>()->number)}, parent)
{
}

// Completes even if the page closes before the reply: removing the company also ends the user's
// connections.
static Task<ApiResult<>> removeAndSignOut(std::shared_ptr<OrganizationSchemeRepository> schemes,
    std::shared_ptr<SignInSettingsStore> settings, SignOutUseCase signOut)
{
    const ApiResult<> removed = co_await schemes->removeOrganization();
    if (removed) {
        co_await settings->deleteStoredCredentials();
        co_await signOut();
    }
    co_return removed;
}

void RemoveOrganizationCubit::removeOrganizationWithAdmin()
{
    if (state().isBusy)
        return;
    change([](auto& next) { next.isBusy = true; });
    auto removal = removeAndSignOut(services().resolve<OrganizationSchemeRepository>(),
        services().resolve<SignInSettingsStore>(), services().build<SignOutUseCase>());
    deliver(settled(std::move(removal), "Error occurred when removing organization"), this,
        [this](const ApiResult<>& removed) {
            if (removed)
                return;
            change([](auto& next) { next.isBusy = false; });
            Q_EMIT failed();
        });
}
