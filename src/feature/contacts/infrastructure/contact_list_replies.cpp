#include "feature/contacts/infrastructure/contact_list_replies.h"

#include "core/api/json_fields.h"
#include "feature/contacts/infrastructure/contact_attributes.h"

using namespace Qt::StringLiterals;

static std::vector<JsonFields> entries(const JsonFields& result, const QString& name)
{
    std::vector<JsonFields> found;
    for (const auto& entry : result.array(name)) {
        if (!entry.isObject())
            throw UnreadableReplyFailure(u"An entry of %1 isn't an object"_s.arg(name));
        found.emplace_back(entry.toObject());
    }
    return found;
}

static ContactGroup parseGroup(const JsonFields& entry)
{
    const QString type = entry.text(u"type"_s);
    if (type != u"special" && type != u"custom")
        throw UnreadableReplyFailure(u"Unknown group type: "_s + type);
    bool isNumber = false;
    const qint64 order
        = entry.optionalText(u"external_id"_s).value_or(QString()).toLongLong(&isNumber);
    return {
        .id = entry.integer(u"gid"_s),
        .name = entry.text(u"name"_s),
        .type = type == u"special" ? ContactGroupType::special : ContactGroupType::custom,
        .parentId = entry.optionalInteger(u"parent_gid"_s),
        .order = isNumber ? std::optional(order) : std::nullopt,
    };
}

static Contact parseContact(const JsonFields& entry, ContactKind kind)
{
    Contact contact{.kind = kind,
        .contactId = entry.integer(u"cid"_s),
        .externalId = entry.optionalText(u"external_id"_s)};
    for (const auto& group : entry.array(u"gids"_s)) {
        if (!group.isDouble())
            throw UnreadableReplyFailure(u"The id of a contact's group isn't a number"_s);
        contact.groupIds.push_back(group.toInteger());
    }
    for (const JsonFields& attribute : entries(entry, u"attributes"_s)) {
        contact.attributes.push_back(attributeFromWire(
            attribute.integer(u"aid"_s), attribute.text(u"type"_s), attribute.text(u"value"_s)));
    }
    return contact;
}

static std::vector<Contact> parseContacts(const JsonFields& result)
{
    std::vector<Contact> contacts;
    for (const JsonFields& entry : entries(result, u"contacts"_s))
        contacts.push_back(parseContact(entry, ContactKind::user));
    for (const JsonFields& entry : entries(result, u"conferences"_s))
        contacts.push_back(parseContact(entry, ContactKind::conference));
    return contacts;
}

ContactList parseContactList(const QJsonObject& result)
{
    const JsonFields fields(result);
    ContactList list{
        .contacts = parseContacts(fields), .version = fields.integer(u"x-contactlist-version"_s)};
    for (const JsonFields& entry : entries(fields, u"groups"_s))
        list.groups.push_back(parseGroup(entry));
    return list;
}

ContactListChanges parseContactListChanges(const QJsonObject& result)
{
    const JsonFields fields(result);
    ContactListChanges changes{.version = fields.integer(u"x-contactlist-version"_s)};
    for (const JsonFields& entry : entries(fields, u"groups"_s)) {
        if (entry.optionalText(u"name"_s) && entry.optionalText(u"type"_s))
            changes.changedGroups.push_back(parseGroup(entry));
        else
            changes.unchangedGroups.push_back(entry.integer(u"gid"_s));
    }
    for (Contact& contact : parseContacts(fields)) {
        if (contact.groupIds.empty() || contact.attributes.empty())
            changes.unchangedContacts.push_back(contact.contactId);
        else
            changes.changedContacts.push_back(std::move(contact));
    }
    return changes;
}
