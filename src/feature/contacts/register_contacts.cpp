#include "feature/contacts/register_contacts.h"

#include "feature/contacts/infrastructure/contacts_local_repository_impl.h"

void registerSignedInContacts(RegistrationHelper& helper)
{
    helper.registerLazySingleton<ContactsLocalRepository, ContactsLocalRepositoryImpl>();
}
