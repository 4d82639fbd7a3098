#include "core/di/feature_registration.h"
#include "core/messaging/qv_client.h"
#include "core/pictures/register_pictures.h"
#include "feature/organization/domain/organization_edits.h"
#include "feature/organization/domain/person_numbers.h"

using namespace Qt::StringLiterals;

static std::shared_ptr<OrganizationLogoUrlHolder> logoUrl(ServiceContainer& container)
{
    return std::make_shared<OrganizationLogoUrlHolder>(
        QUrl(avatarServiceAddress(container)), container.resolve<Clock>());
}

// Registers a repository that uses the organization service.
template <class Repository>
static void registerRepository(RegistrationHelper& user)
{
    user.registerLazySingleton<Repository>([](ServiceContainer& container) {
        return std::make_shared<Repository>(apiHttpClient(container,
            u"organizationApiClientBaseUrl"_s, ApiHeader::authorization | ApiHeader::accept));
    });
}

void registerOrganization(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<OrganizationLogoUrlHolder>(logoUrl);
        registerRepository<OrganizationUserRepository>(user);
        registerRepository<OrganizationGroupRepository>(user);
        registerRepository<OrganizationSchemeRepository>(user);
        user.registerLazySingleton<OwnOrganization>();
        user.registerLazySingleton<OrganizationSchemeStore>();
        user.registerLazySingleton<OrganizationEdits>();
        user.registerLazySingleton<PersonNumbers>();
    });
    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        return services.resolve<OwnOrganization>()->followLogins(
            services.resolve<QVClient>()->live);
    });
}
