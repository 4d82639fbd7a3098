/*
 * Copies the user's organization and its logo address into the header's state whenever they
 * change, and opens a page of the service on request.
 */
#include "feature/organization/presentation/organization_header_cubit.h"

#include "core/di/service_container.h"
#include "core/platform/web_pages.h"

OrganizationHeaderCubit::OrganizationHeaderCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_pages(services().resolve<ExternalUrlOpener>())
{
    m_organization = services().resolve<OwnOrganization>()->organization.subscribe(
        [this](const std::optional<UserOrganization>& organization) {
            // Without an organization, default values replace the earlier name and role, so that
            // nothing of a previous organization stays in the header.
            const UserOrganization own = organization.value_or(UserOrganization());
            change([&](auto& next) {
                next.isAdmin = own.isAdmin;
                next.organizationName = own.organizationName;
            });
        });
    m_logo = services().resolve<OrganizationLogoUrlHolder>()->logoUrl.subscribe(
        [this](const QUrl& url) { change([&](auto& next) { next.logoUrl = url; }); });
}

void OrganizationHeaderCubit::openOffer()
{
    m_pages->openExternalUrl(servicePage(QStringLiteral("/info/reklama/")));
}
