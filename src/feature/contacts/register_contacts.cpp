#include "core/di/feature_registration.h"
#include "feature/contacts/infrastructure/contacts_local_repository_impl.h"

void registerContacts(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<ContactsLocalRepository, ContactsLocalRepositoryImpl>();
    });
}
