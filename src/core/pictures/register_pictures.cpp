#include "core/pictures/register_pictures.h"

#include "core/pictures/pictures.h"

void registerPictures(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) { user.registerLazySingleton<Pictures>(); });
}

QString avatarServiceAddress(ServiceContainer& services)
{
    const bool isTest = services.environment() == Environment::test;
    return (isTest ? QStringLiteral("http://") : QStringLiteral("https://"))
        + services.resolveNamed<QString>(QStringLiteral("avatarBaseUrl"));
}
