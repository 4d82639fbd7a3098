#include "core/di/feature_registration.h"
#include "feature/organization/infrastructure/rest_organization_users.h"

using namespace Qt::StringLiterals;

static std::shared_ptr<OrganizationLogoUrlHolder> logoUrl(ServiceContainer& container)
{
    const QString scheme
        = container.environment() == Environment::test ? u"http://"_s : u"https://"_s;
    const QUrl avatars(scheme + container.resolveNamed<QString>(u"avatarBaseUrl"_s));
    return std::make_shared<OrganizationLogoUrlHolder>(avatars, container.resolve<Clock>());
}

void registerOrganization(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<OrganizationLogoUrlHolder>(logoUrl);
        user.registerLazySingleton<OrganizationUserRepository>([](ServiceContainer& container) {
            return std::make_shared<RestOrganizationUsers>(apiHttpClient(container,
                u"organizationApiClientBaseUrl"_s, ApiHeader::authorization | ApiHeader::accept));
        });
    });
}
