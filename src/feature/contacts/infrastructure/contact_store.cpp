#include "feature/contacts/infrastructure/contact_store.h"

#include "core/database/tables/contact_tables.h"
#include "feature/contacts/infrastructure/contact_attributes.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static std::vector<ContactGroup> readGroups(SqlConnection& connection)
{
    std::vector<ContactGroup> groups;
    for (const auto& row : ContactGroupEntityTable::select(connection)) {
        groups.push_back({.id = row.groupId,
            .name = row.name,
            .type = row.type == u"special" ? ContactGroupType::special : ContactGroupType::custom,
            .parentId = row.parentGid,
            .order = row.order});
    }
    return groups;
}

static std::vector<Contact> readContacts(SqlConnection& connection)
{
    const auto stored = ContactEntityTable::select(connection, "ORDER BY contact_id");
    std::vector<Contact> contacts;
    contacts.reserve(stored.size());
    QHash<qint64, size_t> indexes;
    for (const auto& row : stored) {
        indexes.insert(row.contactId, contacts.size());
        contacts.push_back({.contactId = row.contactId, .externalId = row.externalId});
    }
    const auto find = [&](qint64 id) {
        const auto index = indexes.constFind(id);
        return index == indexes.constEnd() ? nullptr : &contacts[*index];
    };

    auto members = connection.query(
        "SELECT contact_id, group_id FROM contact_group_contact_entity ORDER BY rowid");
    while (members.next()) {
        if (Contact* contact = find(members.value<qint64>(0)))
            contact->groupIds.push_back(members.value<qint64>(1));
    }
    QSet<QString> texts; // equal texts share their memory
    auto attributes = connection.query("SELECT contact_id, attribute_id, type, value "
                                       "FROM contact_attribute_entity ORDER BY attribute_id");
    while (attributes.next()) {
        Contact* contact = find(attributes.value<qint64>(0));
        if (!contact)
            continue;
        contact->attributes.push_back(attributeFromStore(attributes.value<qint64>(1),
            attributes.value<QString>(2), *texts.insert(attributes.value<QString>(3))));
        if (contact->attributes.back().kind == ContactAttributeKind::conferenceId)
            contact->kind = ContactKind::conference;
    }
    for (Contact& contact : contacts)
        contact.attributes.shrink_to_fit();
    for (const auto& bot : BotContactEntityTable::select(connection)) {
        if (Contact* contact = find(bot.contactId))
            contact->isBot = contact->kind == ContactKind::user;
    }
    return contacts;
}

static std::vector<Contact> readTemporaryContacts(SqlConnection& connection)
{
    std::vector<Contact> contacts;
    auto rows = connection.query(
        "SELECT known.contact_id, attribute_id, type, value, present.contact_id IS NULL "
        "FROM temporary_contact_attribute_entity known "
        "LEFT JOIN temporary_contact_entity present USING (contact_id) "
        "ORDER BY known.contact_id, attribute_id");
    while (rows.next()) {
        const auto id = rows.value<qint64>(0);
        if (contacts.empty() || contacts.back().contactId != id) {
            contacts.push_back(
                {.kind = ContactKind::temporary, .contactId = id, .isFormer = rows.value<bool>(4)});
        }
        contacts.back().attributes.push_back(attributeFromStore(
            rows.value<qint64>(1), rows.value<QString>(2), rows.value<QString>(3)));
    }
    return contacts;
}

WatchedQuery<std::shared_ptr<const ContactBook>> ContactStore::watchBook()
{
    const TableNames tables{ContactListEntityTable::name(), ContactEntityTable::name(),
        ContactGroupEntityTable::name(), ContactGroupContactEntityTable::name(),
        ContactAttributeEntityTable::name(), BotContactEntityTable::name(),
        TemporaryContactEntityTable::name(), TemporaryContactAttributeEntityTable::name()};
    return m_database->watch(
        tables, [](SqlConnection& connection) -> std::shared_ptr<const ContactBook> {
            std::optional<ContactList> list;
            if (const auto stored = ContactListEntityTable::select(connection); !stored.empty()) {
                list = ContactList{.groups = readGroups(connection),
                    .contacts = readContacts(connection),
                    .version = stored[0].contactListVersion};
            }
            return std::make_shared<const ContactBook>(
                std::move(list), readTemporaryContacts(connection));
        });
}

static std::optional<qint64> readListVersion(SqlConnection& connection)
{
    return connection.first<qint64>("SELECT contact_list_version FROM contact_list_entity");
}

Task<std::optional<qint64>> ContactStore::listVersion()
{
    return m_database->read(readListVersion);
}

WatchedQuery<std::optional<qint64>> ContactStore::watchListVersion()
{
    return m_database->watch({ContactListEntityTable::name()}, readListVersion);
}

static void insertGroup(SqlConnection& connection, const ContactGroup& group)
{
    const bool isSpecial = group.type == ContactGroupType::special;
    ContactGroupEntityTable::insert(connection,
        ContactGroupEntityData{.createdAt = QDateTime::currentDateTime(),
            .groupId = group.id,
            .name = group.name,
            .type = isSpecial ? u"special"_s : u"custom"_s,
            .parentGid = group.parentId,
            .order = group.order},
        OnConflict::replace);
}

static void insertContact(SqlConnection& connection, const Contact& contact)
{
    const QDateTime now = QDateTime::currentDateTime();
    ContactEntityTable::insert(connection,
        ContactEntityData{
            .createdAt = now, .contactId = contact.contactId, .externalId = contact.externalId},
        OnConflict::replace);
    for (const qint64 group : contact.groupIds) {
        ContactGroupContactEntityTable::insert(connection,
            ContactGroupContactEntityData{.createdAt = now,
                .groupId = group,
                .contactId = contact.contactId,
                .externalId = contact.externalId},
            OnConflict::replace);
    }
    for (const ContactAttribute& attribute : contact.attributes) {
        ContactAttributeEntityTable::insert(connection,
            ContactAttributeEntityData{.createdAt = now,
                .attributeId = attribute.id,
                .contactId = contact.contactId,
                .type = storedType(attribute),
                .value = storedValue(attribute)},
            OnConflict::replace);
    }
}

static void removeContact(SqlConnection& connection, qint64 id)
{
    ContactGroupContactEntityTable::remove(connection, "WHERE contact_id = ?", id);
    ContactAttributeEntityTable::remove(connection, "WHERE contact_id = ?", id);
    ContactEntityTable::remove(connection, "WHERE contact_id = ?", id);
}

// Keeps the names of a person who leaves the list: the public directory may no longer have them.
static void keepNames(SqlConnection& connection, qint64 id)
{
    connection.execute(
        "INSERT INTO temporary_contact_attribute_entity (created_at, contact_id, type, value) "
        "SELECT kept.created_at, CAST(number.value AS INTEGER), kept.type, kept.value "
        "FROM contact_attribute_entity number "
        "JOIN contact_attribute_entity kept USING (contact_id) "
        "WHERE contact_id = ? AND number.type = 'QVNumber' "
        "AND kept.type IN ('QVNumber', 'ShowName') ORDER BY kept.attribute_id",
        id);
}

// The server sends the bot flags separately, often before the contact list.
static void markBots(SqlConnection& connection)
{
    const QByteArray botFlags = "(SELECT contact_id FROM contact_attribute_entity "
                                "JOIN person_application_version_entity ON qv_number = value "
                                "WHERE type = 'QVNumber' AND application_type = 'bot' AND data ";
    connection.execute("DELETE FROM bot_contact_entity WHERE contact_id IN " + botFlags + "= '0')");
    connection.execute("INSERT OR IGNORE INTO bot_contact_entity (created_at, contact_id) "
                       "SELECT strftime('%s', 'now'), contact_id FROM "
        + botFlags + "<> '0')");
}

static void finishListChange(SqlConnection& connection, qint64 version)
{
    ContactListEntityTable::insert(connection,
        ContactListEntityData{
            .createdAt = QDateTime::currentDateTime(), .contactListVersion = version},
        OnConflict::replace);
    // People on the contact list are no longer temporary contacts.
    const QByteArray listed = "WHERE contact_id IN (SELECT CAST(value AS INTEGER) "
                              "FROM contact_attribute_entity WHERE type = 'QVNumber')";
    TemporaryContactEntityTable::remove(connection, listed);
    TemporaryContactAttributeEntityTable::remove(connection, listed);
    TemporaryContactProfileVersionEntityTable::remove(connection, listed);
    markBots(connection);
}

Task<> ContactStore::replaceList(ContactList list)
{
    return m_database->write([list = std::move(list)](SqlConnection& connection) {
        ContactListEntityTable::remove(connection);
        ContactGroupContactEntityTable::remove(connection);
        ContactAttributeEntityTable::remove(connection);
        ContactEntityTable::remove(connection);
        ContactGroupEntityTable::remove(connection);
        for (const ContactGroup& group : list.groups)
            insertGroup(connection, group);
        for (const Contact& contact : list.contacts)
            insertContact(connection, contact);
        finishListChange(connection, list.version);
    });
}

// The stored ids that aren't in `kept`.
static std::vector<qint64> removedIds(
    SqlConnection& connection, const QByteArray& statement, QSet<qint64> kept)
{
    std::vector<qint64> removed;
    auto rows = connection.query(statement);
    while (rows.next()) {
        if (const auto id = rows.value<qint64>(0); !kept.contains(id))
            removed.push_back(id);
    }
    return removed;
}

Task<> ContactStore::applyChanges(ContactListChanges changes)
{
    return m_database->write([changes = std::move(changes)](SqlConnection& connection) {
        QSet<qint64> contacts(changes.unchangedContacts.begin(), changes.unchangedContacts.end());
        for (const Contact& contact : changes.changedContacts)
            contacts.insert(contact.contactId);
        for (const qint64 id :
            removedIds(connection, "SELECT contact_id FROM contact_entity", contacts)) {
            keepNames(connection, id);
            removeContact(connection, id);
        }
        for (const Contact& contact : changes.changedContacts) {
            removeContact(connection, contact.contactId);
            insertContact(connection, contact);
        }

        QSet<qint64> groups(changes.unchangedGroups.begin(), changes.unchangedGroups.end());
        for (const ContactGroup& group : changes.changedGroups) {
            groups.insert(group.id);
            insertGroup(connection, group);
        }
        for (const qint64 id :
            removedIds(connection, "SELECT group_id FROM contact_group_entity", groups))
            ContactGroupEntityTable::remove(connection, "WHERE group_id = ?", id);
        finishListChange(connection, changes.version);
    });
}

Task<std::vector<qint64>> ContactStore::addTemporaryContacts(std::vector<qint64> numbers)
{
    return m_database->write([numbers = std::move(numbers)](SqlConnection& connection) {
        const QDateTime now = QDateTime::currentDateTime();
        std::vector<qint64> added;
        for (const qint64 number : numbers) {
            const int rows = TemporaryContactEntityTable::insert(connection,
                TemporaryContactEntityData{.contactId = number, .createdAt = now},
                OnConflict::ignore);
            if (rows == 0)
                continue;
            added.push_back(number);
            const bool hasName = connection
                                     .first<qint64>("SELECT contact_id FROM "
                                                    "temporary_contact_attribute_entity "
                                                    "WHERE contact_id = ?",
                                         number)
                                     .has_value();
            if (!hasName) {
                TemporaryContactAttributeEntityTable::insert(connection,
                    TemporaryContactAttributeEntityCompanion{.contactId = number,
                        .type = u"QVNumber"_s,
                        .value = QString::number(number)});
            }
        }
        return added;
    });
}

Task<std::vector<qint64>> ContactStore::temporaryContacts()
{
    return m_database->read([](SqlConnection& connection) {
        std::vector<qint64> numbers;
        for (const auto& row : TemporaryContactEntityTable::select(connection))
            numbers.push_back(row.contactId);
        return numbers;
    });
}

Task<> ContactStore::clearTemporaryContacts()
{
    return m_database->write(
        [](SqlConnection& connection) { TemporaryContactEntityTable::remove(connection); });
}

Task<> ContactStore::storeProfileVersions(std::vector<ProfileVersions> people)
{
    co_await m_database->writeWhenPossible([people = std::move(people)](SqlConnection& connection) {
        bool hasBotFlags = false;
        for (const ProfileVersions& person : people) {
            if (person.isFirstOfSession) {
                PersonApplicationVersionEntityTable::remove(
                    connection, "WHERE qv_number = ?", person.number);
            }
            for (const ProfileVersions::Part& part : person.parts) {
                PersonApplicationVersionEntityTable::insert(connection,
                    PersonApplicationVersionEntityData{.createdAt = QDateTime::currentDateTime(),
                        .qvNumber = person.number,
                        .applicationType = part.kind,
                        .applicationVersion = part.version,
                        .data = part.value},
                    OnConflict::replace);
                hasBotFlags |= part.kind == u"bot";
            }
        }
        if (hasBotFlags)
            markBots(connection);
    });
}

WatchedQuery<QHash<QString, AvatarVersion>> ContactStore::watchAvatarVersions()
{
    return m_database->watch(
        {PersonApplicationVersionEntityTable::name()}, [](SqlConnection& connection) {
            QHash<QString, AvatarVersion> versions;
            auto rows = connection.query("SELECT qv_number, application_version, data FROM "
                                         "person_application_version_entity "
                                         "WHERE application_type = 'avatar'");
            while (rows.next())
                versions.insert(
                    rows.value<QString>(0), {rows.value<qint64>(1), rows.value<QString>(2)});
            return versions;
        });
}

WatchedQuery<std::vector<OutdatedProfile>> ContactStore::watchOutdatedProfiles()
{
    const TableNames tables{PersonApplicationVersionEntityTable::name(),
        TemporaryContactEntityTable::name(), TemporaryContactProfileVersionEntityTable::name()};
    return m_database->watch(tables, [](SqlConnection& connection) {
        std::vector<OutdatedProfile> outdated;
        auto rows = connection.query(
            "SELECT t.contact_id, a.application_version FROM temporary_contact_entity t "
            "JOIN person_application_version_entity a ON a.qv_number = CAST(t.contact_id AS TEXT) "
            "AND a.application_type = 'pubdir' "
            "LEFT JOIN temporary_contact_profile_version_entity v ON v.contact_id = t.contact_id "
            "WHERE v.version IS NULL OR v.version < a.application_version");
        while (rows.next())
            outdated.push_back({rows.value<qint64>(0), rows.value<qint64>(1)});
        return outdated;
    });
}

Task<> ContactStore::storeProfile(OutdatedProfile profile, std::vector<ContactAttribute> attributes)
{
    return m_database->write([=](SqlConnection& connection) {
        if (!attributes.empty()) {
            TemporaryContactAttributeEntityTable::remove(
                connection, "WHERE contact_id = ?", profile.number);
        }
        for (const ContactAttribute& attribute : attributes) {
            TemporaryContactAttributeEntityTable::insert(connection,
                TemporaryContactAttributeEntityCompanion{.contactId = profile.number,
                    .type = storedType(attribute),
                    .value = storedValue(attribute)});
        }
        TemporaryContactProfileVersionEntityTable::insert(connection,
            TemporaryContactProfileVersionEntityData{.createdAt = QDateTime::currentDateTime(),
                .contactId = profile.number,
                .version = profile.version},
            OnConflict::replace);
    });
}
