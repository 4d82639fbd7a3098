#include "feature/organization/presentation/organization_header_cubit.h"

#include "core/di/service_container.h"
#include "core/log/log.h"
#include "core/platform/web_pages.h"

OrganizationHeaderCubit::OrganizationHeaderCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_getOrganization(services().build<GetUserOrganizationUseCase>())
    , m_pages(services().resolve<ExternalUrlOpener>())
{
}

void OrganizationHeaderCubit::start()
{
    m_logo = m_getOrganization.logo->logoUrl.subscribe(
        [this](const QUrl& url) { change([&](auto& next) { next.logoUrl = url; }); });
    deliver(m_getOrganization(), this, [this](const ApiResult<UserOrganization>& organization) {
        if (!organization) {
            logError(QStringLiteral(
                         "Unable to retrieve if user is Admin, value set to false by default"),
                *organization.error().error);
            return;
        }
        change([&](auto& next) {
            next.isAdmin = organization->isAdmin;
            next.organizationName = organization->organizationName;
        });
    });
}

void OrganizationHeaderCubit::openOffer()
{
    m_pages->openExternalUrl(servicePage(QStringLiteral("/info/reklama/")));
}
