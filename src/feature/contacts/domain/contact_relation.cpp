#include "feature/contacts/domain/contact_relation.h"

#include "feature/contacts/domain/contact_tree.h"

#include <algorithm>

static constexpr qint64 firstOrganizationGroupId = 1000;

ContactRelation relationTo(const Contact* contact)
{
    if (!contact || contact->kind == ContactKind::temporary)
        return ContactRelation::canBefriend;
    return contact->isBot || contact->externalId ? ContactRelation::canNotUnfriend
                                                 : ContactRelation::canUnfriend;
}

QStringList contactGroupPath(const ContactList& list, const Contact& contact)
{
    std::optional<qint64> next;
    for (const qint64 id : contact.groupIds) {
        if (id >= firstOrganizationGroupId && id < next.value_or(id + 1))
            next = id;
    }
    QStringList path;
    QSet<qint64> visited; // the parents may form a cycle
    while (next && path.size() <= maxNestedGroups && !visited.contains(*next)) {
        const auto group = std::ranges::find(list.groups, *next, &ContactGroup::id);
        if (group == list.groups.end())
            break;
        visited.insert(*next);
        path.prepend(group->name);
        next = group->parentId;
    }
    return path;
}
