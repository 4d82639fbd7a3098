/*
 * Registers the contact services of a signed-in user and connects them to the session. The
 * registrations are lazy, so a service is created when it is first resolved, either by another
 * service or by a session step. The steps for people fill the directory from the store and start
 * the list synchronization and the updates; the upkeep steps start the temporary contacts and the
 * announced invitations. Each step returns a Subscription that stands for the running work.
 */
#include "core/di/feature_registration.h"
#include "core/pictures/register_pictures.h"
#include "feature/contacts/infrastructure/announced_invitations.h"
#include "feature/contacts/infrastructure/contact_list_edits.h"
#include "feature/contacts/infrastructure/contact_list_sync.h"
#include "feature/contacts/infrastructure/contact_profiles.h"
#include "feature/contacts/infrastructure/contact_tree_search.h"
#include "feature/contacts/infrastructure/contact_updates.h"
#include "feature/contacts/infrastructure/rest_public_directory.h"
#include "feature/contacts/infrastructure/temporary_contacts.h"

using namespace Qt::StringLiterals;

static quint32 ownNumber(ServiceContainer& services)
{
    return services.resolve<SignedInUser>()->number;
}

// The authorization header is added whatever the caller passes. The default adds the content
// language to it, while an explicit {} leaves authorization alone, as for the notifications
// service.
static ApiHttpClient service(ServiceContainer& services, const QString& addressName,
    ApiHeaders extraHeaders = ApiHeader::contentLanguage)
{
    return apiHttpClient(services, addressName, ApiHeader::authorization | extraHeaders);
}

// Fills the directory from the database.
static Subscription followStore(ServiceContainer& services)
{
    // The callbacks below copy this pointer, so the directory stays alive as long as they do. Book
    // and avatar versions are watched separately, and a change in one doesn't set the other again.
    const auto directory = services.resolve<ContactDirectory>();
    const auto store = services.resolve<ContactStore>();
    return {
        store->watchBook().subscribe([=](const auto& book) { directory->setBook(book); }),
        store->watchAvatarVersions().subscribe(
            [=](const auto& versions) { directory->setAvatars(versions); }),
    };
}

void registerContacts(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<ContactDirectory>();
        user.registerLazySingleton<ContactSearch, ContactTreeSearch>();
        user.registerLazySingleton<ContactStore>();
        user.registerLazySingleton<ContactUpdates>();
        user.registerLazySingleton<ContactListSync>();
        user.registerLazySingleton<TemporaryContacts>();
        // Returns the instance registered above instead of creating another one. So whoever asks
        // for StrangerNames gets the same object that the upkeep step starts, with the same data.
        user.registerLazySingleton<StrangerNames>(
            [](ServiceContainer& services) { return services.resolve<TemporaryContacts>(); });
        // Needs a factory, because the avatar address and the user's number are plain values that
        // are worked out from the container when the object is created.
        user.registerLazySingleton<InterlocutorProfiles>([](ServiceContainer& services) {
            return std::make_shared<ContactProfiles>(services.resolve<ContactDirectory>(),
                services.resolve<ConferenceInfoLocalRepository>(), avatarServiceAddress(services),
                ownNumber(services));
        });
        user.registerLazySingleton<ContactEdits, ContactListEdits>();
        user.registerLazySingleton<ContactListService>([](ServiceContainer& services) {
            return std::make_shared<ContactListService>(
                service(services, u"contactApiClientBaseUrl"_s), ownNumber(services));
        });
        user.registerLazySingleton<PublicProfileRepository>([](ServiceContainer& services) {
            return std::make_shared<RestPublicDirectory>(
                service(services, u"keysteadApiClientBaseUrl"_s));
        });
        user.registerLazySingleton<RestInvitations>([](ServiceContainer& services) {
            return std::make_shared<RestInvitations>(
                service(services, u"invitationsApiClientBaseUrl"_s), ownNumber(services));
        });
        user.registerLazySingleton<NotificationStateService>([](ServiceContainer& services) {
            return std::make_shared<NotificationStateService>(
                service(services, u"notificationsApiClientBaseUrl"_s, {}), ownNumber(services));
        });
        user.registerLazySingleton<AnnouncedInvitations>();
        // Shares one object between both types, as for StrangerNames, so the invitations seen
        // through this interface are those of the started AnnouncedInvitations.
        user.registerLazySingleton<ContactInvitations>(
            [](ServiceContainer& services) { return services.resolve<AnnouncedInvitations>(); });
    });

    feature.inSession(SessionStep::people, followStore);
    feature.inSession(SessionStep::people,
        [](ServiceContainer& services) { return services.resolve<ContactListSync>()->start(); });
    // Resolving creates the lazy ContactUpdates, which otherwise wouldn't exist until something
    // else asked for it. No start() is called here; the object itself is handed over as the
    // Subscription.
    feature.inSession(SessionStep::people, [](ServiceContainer& services) {
        return Subscription(services.resolve<ContactUpdates>());
    });
    feature.inSession(SessionStep::upkeep,
        [](ServiceContainer& services) { return services.resolve<TemporaryContacts>()->start(); });
    feature.inSession(SessionStep::upkeep, [](ServiceContainer& services) {
        return services.resolve<AnnouncedInvitations>()->start();
    });
}
