#include "core/di/feature_registration.h"
#include "core/pictures/register_pictures.h"
#include "feature/organization/domain/own_organization.h"

using namespace Qt::StringLiterals;

static std::shared_ptr<OrganizationLogoUrlHolder> logoUrl(ServiceContainer& container)
{
    return std::make_shared<OrganizationLogoUrlHolder>(
        QUrl(avatarServiceAddress(container)), container.resolve<Clock>());
}

void registerOrganization(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<OrganizationLogoUrlHolder>(logoUrl);
        user.registerLazySingleton<OrganizationUserRepository>([](ServiceContainer& container) {
            return std::make_shared<OrganizationUserRepository>(apiHttpClient(container,
                u"organizationApiClientBaseUrl"_s, ApiHeader::authorization | ApiHeader::accept));
        });
        user.registerLazySingleton<OwnOrganization>();
    });
    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        return services.resolve<OwnOrganization>()->followLogins(*services.resolve<QVClient>());
    });
}
