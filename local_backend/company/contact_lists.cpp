/*
 * Keeps one contact list per user in step with the company's scheme. of() is the way to a list: it
 * creates a missing record and, if schemesChanged() was called since the list's last update, lets
 * syncGroups() and syncPeople() compare it with the scheme. A list's version rises with its
 * changes, and a changed group or contact stores that version, so both must be set together. Other
 * edits start with beginChange(), which also drops the cache that has() fills with the owner's own
 * contacts. The constructor and snapshot() translate between the records and the JSON file.
 */
#include "company/contact_lists.h"

#include <QJsonArray>

#include <algorithm>

using namespace Qt::StringLiterals;

static constexpr qint64 othersGroup = 1; // for contacts that are in no other group
// setMainGroup() takes ids from here on for units of the scheme, and lower ones for groups that a
// contact keeps when it moves.
static constexpr qint64 firstUnit = 1000;

// A missing attribute gives a null string, which compares equal to an empty one. assignAttribute()
// therefore adds no attribute for an empty value.
QString ListedContact::valueOf(const QString& type) const
{
    const auto found = std::ranges::find(attributes, type, &ListedAttribute::type);
    return found == attributes.end() ? QString() : found->value;
}

// An empty externalId is ignored; otherwise it would match the first contact that has none. The
// pointer leads into the contacts, so it is good only until entries are added or removed.
ListedContact* ContactListRecord::find(qint64 id, const QString& externalId)
{
    const auto found = std::ranges::find_if(contacts, [&](const ListedContact& contact) {
        return contact.id == id || (!externalId.isEmpty() && contact.externalId == externalId);
    });
    return found == contacts.end() ? nullptr : &*found;
}

static QJsonObject toJson(const ListedContact& contact)
{
    QJsonArray groups;
    for (const auto group : contact.groups)
        groups.append(group);
    QJsonArray attributes;
    // Attributes are stored as arrays of id, type and value, which contactFromJson() reads by
    // position.
    for (const auto& [id, type, value] : contact.attributes)
        attributes.append(QJsonArray{id, type, value});
    return {{u"id"_s, contact.id}, {u"isConference"_s, contact.isConference},
        {u"externalId"_s, contact.externalId}, {u"groups"_s, groups}, {u"attributes"_s, attributes},
        {u"changed"_s, contact.changed}, {u"isOwn"_s, contact.isOwn},
        {u"givenName"_s, contact.givenName}};
}

static ListedContact contactFromJson(const QJsonObject& json)
{
    ListedContact contact{.id = json[u"id"_s].toInteger(),
        .isConference = json[u"isConference"_s].toBool(),
        .externalId = json[u"externalId"_s].toString(),
        .changed = json[u"changed"_s].toInteger(),
        .isOwn = json[u"isOwn"_s].toBool(json[u"externalId"_s].toString().isEmpty()),
        .givenName = json[u"givenName"_s].toString()};
    for (const auto& group : json[u"groups"_s].toArray())
        contact.groups.append(group.toInteger());
    for (const auto& attribute : json[u"attributes"_s].toArray())
        contact.attributes.append(
            {attribute[0].toInteger(), attribute[1].toString(), attribute[2].toString()});
    return contact;
}

static QJsonObject toJson(const ListedGroup& group)
{
    return {{u"id"_s, group.id}, {u"name"_s, group.name}, {u"isSpecial"_s, group.isSpecial},
        {u"parent"_s, group.parent.value_or(0)}, {u"order"_s, group.order},
        {u"changed"_s, group.changed}};
}

static ListedGroup listedGroupFromJson(const QJsonObject& json)
{
    const auto parent = json[u"parent"_s].toInteger();
    return {.id = json[u"id"_s].toInteger(),
        .name = json[u"name"_s].toString(),
        .isSpecial = json[u"isSpecial"_s].toBool(),
        .parent = parent ? std::optional(parent) : std::nullopt,
        .order = json[u"order"_s].toString(),
        .changed = json[u"changed"_s].toInteger()};
}

// The groups that every contact list has. `language` is "en" or "pl".
static QList<ListedGroup> specialGroups(const QByteArray& language = "pl")
{
    const bool isEnglish = language == "en";
    return {{.id = othersGroup, .name = isEnglish ? u"Others"_s : u"Inne"_s, .isSpecial = true},
        {.id = 3, .name = isEnglish ? u"Favourites"_s : u"Ulubione"_s, .isSpecial = true},
        {.id = 5, .name = isEnglish ? u"Ignored"_s : u"Ignorowani"_s, .isSpecial = true}};
}

// Without a file there are simply no lists. The loaded records keep scheme 0 while m_scheme starts
// at 1, so each is compared with the company at its first use. m_file is the last member and is
// destroyed first, so the write in its destructor can still copy m_lists.
ContactLists::ContactLists(Company& company, const QString& path)
    : m_company(company)
    , m_file(path, [this] { return snapshot(); })
{
    const auto stored = m_file.read().value_or(QJsonDocument()).array();
    for (const auto& list : stored) {
        const auto owner = quint32(list[u"owner"_s].toInteger());
        ContactListRecord& record = m_lists[owner];
        record.owner = owner;
        record.version = list[u"version"_s].toInteger();
        record.nextId = list[u"nextId"_s].toInteger();
        for (const auto& group : list[u"groups"_s].toArray())
            record.groups.append(listedGroupFromJson(group.toObject()));
        if (record.groups.isEmpty())
            record.groups = specialGroups();
        for (const auto& contact : list[u"contacts"_s].toArray())
            record.contacts.append(contactFromJson(contact.toObject()));
    }
}

DataFile::Serializer ContactLists::snapshot() const
{
    // The lists are copied here, in the calling thread. The returned function runs in the writing
    // thread and must touch nothing but its copy, so it doesn't capture this. The fields announced
    // and scheme aren't stored.
    return [lists = m_lists] {
        QJsonArray stored;
        for (const auto& [owner, list] : lists) {
            QJsonArray groups;
            for (const auto& group : list.groups)
                groups.append(toJson(group));
            QJsonArray contacts;
            for (const auto& contact : list.contacts)
                contacts.append(toJson(contact));
            stored.append(QJsonObject{{u"owner"_s, qint64(owner)}, {u"version"_s, list.version},
                {u"nextId"_s, list.nextId}, {u"groups"_s, groups}, {u"contacts"_s, contacts}});
        }
        return QJsonDocument(stored);
    };
}

// The reference stays valid when other lists are added, because a std::map doesn't move its
// entries.
ContactListRecord& ContactLists::of(quint32 number)
{
    auto& list = m_lists[number];
    // Owner 0 marks a record that the line above has just created.
    if (list.owner == 0) {
        // The owner's devices may still have a list from before the back end's data was deleted.
        // The current time is higher than the old list's version.
        const auto now = QDateTime::currentSecsSinceEpoch();
        list = {.owner = number, .version = now, .groups = specialGroups()};
    }
    if (list.scheme != m_scheme)
        syncWithScheme(list);
    return list;
}

void ContactLists::syncWithScheme(ContactListRecord& list)
{
    // This is set before the check for an account, so that a list without one isn't tried again
    // until the next schemesChanged().
    list.scheme = m_scheme;
    const auto* owner = m_company.find(list.owner);
    if (!owner)
        return;
    // The next version is only proposed here: changed entries receive it, but the list takes it
    // over only if there are any. Own contacts and their numbers stay as they are, so the cache of
    // has() needn't be dropped.
    const auto version = list.version + 1;
    const bool hasOtherGroups = syncGroups(list, *owner, version);
    // Both results are computed before they are combined, because || would skip the people once
    // the groups had changed.
    const bool hasOtherPeople = syncPeople(list, *owner, version);
    if (hasOtherGroups || hasOtherPeople) {
        list.version = version;
        m_file.changed();
    }
}

// Updates the list's groups: all groups whose people the owner may contact, and their parent
// groups.
bool ContactLists::syncGroups(ContactListRecord& list, const Account& owner, qint64 version) const
{
    const auto& units = m_company.scheme.units;
    QSet<qint64> visible;
    for (const auto& [id, unit] : units) {
        if (unit.organization != owner.organization || !m_company.mayContact(owner, id))
            continue;
        // Parents become visible even if the owner may not contact their people, so that no group
        // hangs in the air. The walk ends at parent 0, and each parent has to exist in units.
        for (auto next = id; next; next = units.at(next).parent)
            visible.insert(next);
    }

    const auto before = std::exchange(list.groups, {});
    bool hasChanged = false;
    // Special groups are kept as they are and come first; the groups of units are built anew.
    std::ranges::copy_if(before, std::back_inserter(list.groups), &ListedGroup::isSpecial);
    for (const auto& [id, unit] : units) {
        if (!visible.contains(id))
            continue;
        ListedGroup group{.id = id,
            .name = unit.name,
            .parent = unit.parent ? std::optional(unit.parent) : std::nullopt,
            .order = QString::number(unit.order)};
        const auto known = std::ranges::find(before, id, &ListedGroup::id);
        // The comparison below includes the changed field. The old value is copied first, or a
        // group that is otherwise the same would count as changed.
        if (known != before.end())
            group.changed = known->changed;
        if (known == before.end() || group != *known) {
            group.changed = version;
            hasChanged = true;
        }
        list.groups.append(group);
    }
    // The size reveals removed groups, which leave no changed entry behind. If one group is
    // removed and another added, the sizes match, but the new one has already set hasChanged.
    return hasChanged || list.groups.size() != before.size();
}

static quint32 numberOf(const ListedContact& contact)
{
    // Contacts without a valid number give 0.
    return contact.valueOf(u"QVNumber"_s).toUInt();
}

static bool assignAttribute(
    ContactListRecord& list, ListedContact& contact, const QString& type, const QString& value)
{
    if (contact.valueOf(type) == value)
        return false;
    const auto known = std::ranges::find(contact.attributes, type, &ListedAttribute::type);
    if (known != contact.attributes.end())
        known->value = value;
    else
        contact.attributes.append({list.nextId++, type, value});
    return true;
}

// Moves the contact to this group, which is the first of its groups. It stays in special groups
// such as the favourites. Returns false if nothing has changed.
static bool setMainGroup(ListedContact& contact, qint64 mainGroup)
{
    if (contact.groups.value(0) == mainGroup)
        return false;
    QList<qint64> groups{mainGroup};
    // Dropping the Others group and all units leaves the new main group as the only one of its
    // kind. Moving {1002, 3} to 1005 gives {1005, 3}, and moving it to Others gives {1, 3}.
    std::ranges::copy_if(contact.groups, std::back_inserter(groups),
        [](qint64 group) { return group != othersGroup && group < firstUnit; });
    contact.groups = groups;
    return true;
}

// Updates a colleague's data, but keeps a name that the owner has chosen. Returns false if nothing
// has changed.
static bool updateColleague(
    ContactListRecord& list, ListedContact& contact, const Account& colleague)
{
    // A contact without a stored company name takes the current one, so a different ShowName
    // counts as the owner's choice.
    if (contact.givenName.isEmpty())
        contact.givenName = colleague.name;
    // This must be compared before givenName is replaced. If ShowName equals the old company name,
    // it follows the new one; a nickname stays, though givenName is still updated.
    const bool hasCompanyName = contact.valueOf(u"ShowName"_s) == contact.givenName;
    contact.givenName = colleague.name;
    bool hasChanged
        = hasCompanyName && assignAttribute(list, contact, u"ShowName"_s, colleague.name);
    hasChanged |= assignAttribute(list, contact, u"Profession"_s, colleague.profession);
    // This also marks a person whom the owner had added before they became a colleague.
    // syncPeople() later recognizes a former colleague by this id.
    if (contact.externalId.isEmpty())
        contact.externalId = u"colleague-%1"_s.arg(colleague.number);
    // setMainGroup() stands first because it must run even if an attribute has changed.
    return setMainGroup(contact, colleague.unit) || hasChanged;
}

bool ContactLists::syncPeople(ContactListRecord& list, const Account& owner, qint64 version) const
{
    QSet<quint32> colleagues; // whom the owner may contact
    for (const auto& account : m_company.accounts) {
        // Comparing addresses works because the owner comes from m_company.find() and is itself an
        // element of accounts.
        if (&account != &owner && m_company.mayContact(owner, account))
            colleagues.insert(account.number);
    }
    const auto isGone = [&](const ListedContact& contact) {
        return !contact.isOwn && !colleagues.contains(numberOf(contact));
    };
    // This has to happen before the set is moved away in the next line, since isGone reads it.
    bool hasChanged = list.contacts.removeIf(isGone) > 0;
    auto missing = std::move(colleagues); // in the list
    for (auto& contact : list.contacts) {
        const auto number = numberOf(contact);
        bool isChanged = false;
        // remove() tells whether the person is a colleague and crosses them off, so that only
        // colleagues without a contact remain for the last loop.
        if (missing.remove(number)) {
            isChanged = updateColleague(list, contact, *m_company.find(number));
        } else if (!contact.externalId.isEmpty()) { // a former colleague whom the owner had added
            // Only own contacts get this far, as the others were removed above. With the id
            // cleared, the next update leaves the contact alone unless the person becomes a
            // colleague again.
            contact.externalId.clear();
            isChanged = setMainGroup(contact, othersGroup);
        }
        if (isChanged) {
            contact.changed = version;
            hasChanged = true;
        }
    }
    for (const auto& account : m_company.accounts) {
        if (!missing.contains(account.number))
            continue;
        // isOwn stays false, so the contact disappears once the owner may no longer contact this
        // person.
        ListedContact contact{.id = list.nextId++, .changed = version, .givenName = account.name};
        assignAttribute(list, contact, u"QVNumber"_s, QString::number(account.number));
        assignAttribute(list, contact, u"ShowName"_s, account.name);
        updateColleague(list, contact, account);
        list.contacts.append(contact);
        hasChanged = true;
    }
    return hasChanged;
}

bool ContactLists::has(quint32 owner, quint32 other)
{
    const auto* account = m_company.find(owner);
    const auto* colleague = m_company.find(other);
    if (account && colleague && m_company.mayContact(*account, *colleague))
        return true;
    // The list is looked up without of(), so a question neither creates nor updates one.
    const auto list = m_lists.find(owner);
    if (list == m_lists.end())
        return false;
    // The set is built at the first question and used until beginChange() removes it. Code that
    // changes own contacts without that call would leave old answers here.
    auto own = m_ownContacts.find(owner);
    if (own == m_ownContacts.end()) {
        own = m_ownContacts.insert(owner, {});
        for (const auto& contact : list->second.contacts) {
            if (contact.isOwn)
                own->insert(numberOf(contact));
        }
    }
    return own->contains(other);
}

void ContactLists::translateSpecialGroups(ContactListRecord& list, const QByteArray& language)
{
    qint64 version = 0;
    for (const auto& special : specialGroups(language)) {
        const auto group = std::ranges::find(list.groups, special.id, &ListedGroup::id);
        if (group == list.groups.end() || group->name == special.name)
            continue;
        // Only the first name that differs starts a change, and the others share its version: at
        // version 7, two renamed groups both get 8. If the names already fit, nothing is saved.
        // Sending the announcement is left to the caller.
        version = version ? version : beginChange(list);
        group->name = special.name;
        group->changed = version;
    }
}

// Saving is requested before the caller's edit, which works because the timer fires only after
// control returns to the event loop. has() must not be called between this and the edit, or it
// would cache the old contacts.
qint64 ContactLists::beginChange(ContactListRecord& list)
{
    m_ownContacts.remove(list.owner);
    m_file.changed();
    return list.announced = ++list.version;
}
