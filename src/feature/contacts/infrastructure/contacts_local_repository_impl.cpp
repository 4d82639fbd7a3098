/*
 * Builds contacts from the rows of the contact tables. `findContact` starts from the attribute
 * that holds the interlocutor's id and collects the rest by contact id;
 * `watchContactByInterlocutor` runs it as a watched query. `listConferenceContacts` starts from
 * the group memberships instead and reads once.
 */
#include "feature/contacts/infrastructure/contacts_local_repository_impl.h"

#include "core/database/tables/contact_tables.h"
#include "feature/contacts/infrastructure/stored_contact_attribute.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static std::vector<ContactAttribute> attributesOf(SqlConnection& connection, qint64 contactId)
{
    std::vector<ContactAttribute> attributes;
    for (const auto& row :
        ContactAttributeEntityTable::select(connection, "WHERE contact_id = ?", contactId))
        attributes.push_back(parseStoredContactAttribute(row));
    return attributes;
}

static std::vector<qint64> groupsOf(SqlConnection& connection, qint64 contactId)
{
    std::vector<qint64> groups;
    for (const auto& row :
        ContactGroupContactEntityTable::select(connection, "WHERE contact_id = ?", contactId))
        groups.push_back(row.groupId);
    return groups;
}

static std::optional<Contact> findContact(
    SqlConnection& connection, const Interlocutor& interlocutor)
{
    const bool isUser = interlocutor.type == InterlocutorType::user;
    // Two rows are enough to tell a single match from a duplicate, which is reported as an error
    // below rather than resolved by picking one.
    const auto found
        = ContactAttributeEntityTable::select(connection, "WHERE type = ? AND value = ? LIMIT 2",
            isUser ? u"QVNumber"_s : u"ConferenceId"_s, interlocutor.id);
    if (found.empty())
        return std::nullopt;
    if (found.size() > 1) {
        throw DatabaseError(
            DatabaseError::Kind::failed, u"Two contacts are stored for one interlocutor"_s);
    }

    const qint64 contactId = found[0].contactId;
    Contact contact{.kind = isUser ? ContactKind::user : ContactKind::conference,
        .contactId = contactId,
        .groupIds = groupsOf(connection, contactId)};
    // An attribute alone doesn't make a full contact. Without a contact row or a group, the result
    // has only its kind, its id and the groups found, so callers must expect empty attributes
    // here.
    const auto rows = ContactEntityTable::select(connection, "WHERE contact_id = ?", contactId);
    if (rows.empty() || contact.groupIds.empty())
        return contact; // it is leaving the list: nothing more is known of it
    contact.externalId = rows[0].externalId;
    contact.attributes = attributesOf(connection, contactId);
    // The bot table is asked only for users; for a conference `isBot` is false without a query.
    contact.isBot = isUser
        && !BotContactEntityTable::select(connection, "WHERE contact_id = ?", contactId).empty();
    return contact;
}

WatchedQuery<std::optional<Contact>> ContactsLocalRepositoryImpl::watchContactByInterlocutor(
    Interlocutor interlocutor)
{
    // These must be all the tables that `findContact` reads, through its helpers too. A change in
    // a table left out here wouldn't be noticed by the watch.
    const TableNames tables{ContactEntityTable::name(), ContactAttributeEntityTable::name(),
        ContactGroupContactEntityTable::name(), BotContactEntityTable::name()};
    return m_database->watch(tables, [interlocutor](SqlConnection& connection) {
        return findContact(connection, interlocutor);
    });
}

Task<std::vector<Contact>> ContactsLocalRepositoryImpl::listConferenceContacts()
{
    return m_database->read([](SqlConnection& connection) {
        std::vector<Contact> contacts;
        // A contact without a group has no membership row and so isn't listed.
        for (const auto& membership : ContactGroupContactEntityTable::select(connection)) {
            auto attributes = attributesOf(connection, membership.contactId);
            // Nothing in a membership tells users from conferences, so the attributes have to be
            // read first; those without a conference id are skipped.
            if (std::ranges::find(
                    attributes, ContactAttributeKind::conferenceId, &ContactAttribute::kind)
                == attributes.end())
                continue;
            contacts.push_back({.kind = ContactKind::conference,
                .contactId = membership.contactId,
                .externalId = membership.externalId,
                .groupIds = groupsOf(connection, membership.contactId),
                .attributes = std::move(attributes)});
        }
        return contacts;
    });
}
