#pragma once

#include "core/database/local_database.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/contact_list_changes.h"

// What the server says of the parts of one person's profile, such as "avatar".
struct ProfileVersions {
    struct Part {
        QString kind;
        qint64 version = 0;
        QString value;
    };

    QString number;
    std::vector<Part> parts;
    bool isFirstOfSession = false; // then nothing else is known any more
};

// A person beside the list whose directory record is newer than what is stored of it.
struct OutdatedProfile {
    qint64 number = 0;
    qint64 version = 0;

    bool operator==(const OutdatedProfile&) const = default;
};

// The user's own copy of the contact list, with the people who aren't on it.
class ContactStore : public KeptAlive {
public:
    explicit ContactStore(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    WatchedQuery<std::shared_ptr<const ContactBook>> watchBook();

    // Nothing while no list is stored.
    Task<std::optional<qint64>> listVersion();
    WatchedQuery<std::optional<qint64>> watchListVersion();
    Task<> replaceList(ContactList list);
    Task<> applyChanges(ContactListChanges changes);

    // Gives those who weren't known.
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
