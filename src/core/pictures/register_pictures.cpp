#include "core/pictures/register_pictures.h"

#include "core/pictures/avatar_repository.h"
#include "core/pictures/pictures.h"

void registerPictures(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<Pictures>();
        user.registerLazySingleton<AvatarRepository>([](ServiceContainer& services) {
            return std::make_shared<AvatarRepository>(
                apiHttpClient(services, QStringLiteral("avatar_api_external_key"),
                    ApiHeader::authorization | ApiHeader::accept));
        });
    });
}

QString avatarServiceAddress(ServiceContainer& services)
{
    const bool isTest = services.environment() == Environment::test;
    return (isTest ? QStringLiteral("http://") : QStringLiteral("https://"))
        + services.resolveNamed<QString>(QStringLiteral("avatarBaseUrl"));
}
