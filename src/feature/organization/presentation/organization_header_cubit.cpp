#include "feature/organization/presentation/organization_header_cubit.h"

#include "core/di/service_container.h"
#include "core/log/log.h"

OrganizationHeaderCubit::OrganizationHeaderCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_getOrganization(services().build<GetUserOrganizationUseCase>())
{
}

void OrganizationHeaderCubit::start()
{
    m_logo = m_getOrganization.logo->logoUrl.subscribe(
        [this](const QUrl& url) { change([&](auto& next) { next.logoUrl = url; }); });
    deliver(m_getOrganization(), this, [this](const ApiResult<UserOrganization>& organization) {
        if (!organization) {
            logError(QStringLiteral(
                "Unable to retrieve if user is Admin, value set to false by default"));
            return;
        }
        change([&](auto& next) {
            next.isAdmin = organization->isAdmin;
            next.organizationName = organization->organizationName;
        });
    });
}
