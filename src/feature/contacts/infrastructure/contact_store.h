#pragma once

#include "core/database/local_database.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/contact_list_changes.h"

// The versions of the parts of a person's profile, such as "avatar".
struct ProfileVersions {
    struct Part {
        QString kind;
        qint64 version = 0;
        QString value;
    };

    QString number;
    std::vector<Part> parts;
    bool isFirstOfSession = false; // replaces the versions from earlier sessions
};

// A temporary contact whose entry in the public directory is newer than the stored one.
struct OutdatedProfile {
    qint64 number = 0;
    qint64 version = 0;

    bool operator==(const OutdatedProfile&) const = default;
};

// The contact list and the temporary contacts in the user's database.
class ContactStore : public KeptAlive {
public:
    explicit ContactStore(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    WatchedQuery<std::shared_ptr<const ContactBook>> watchBook();

    // Null if no list is stored.
    Task<std::optional<qint64>> listVersion();
    WatchedQuery<std::optional<qint64>> watchListVersion();
    Task<> replaceList(ContactList list);
    Task<> applyChanges(ContactListChanges changes);

    // Returns the numbers that weren't stored yet.
    Task<std::vector<qint64>> addTemporaryContacts(std::vector<qint64> numbers);
    Task<std::vector<qint64>> temporaryContacts();
    Task<> clearTemporaryContacts();

    Task<> storeProfileVersions(std::vector<ProfileVersions> people);
    WatchedQuery<QHash<QString, AvatarVersion>> watchAvatarVersions();
    WatchedQuery<std::vector<OutdatedProfile>> watchOutdatedProfiles();
    Task<> storeProfile(OutdatedProfile profile, std::vector<ContactAttribute> attributes);

private:
    std::shared_ptr<LocalDatabase> m_database;
};
