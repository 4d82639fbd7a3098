/*
 * Translates between a person's list of permissions and the simpler PersonRights, and merges group
 * selections that were edited at the same time. rightsOf() and setRights() must agree on what
 * marks an administrator.
 */
#include "feature/organization/domain/organization_person.h"

using enum OrganizationPermissionType;

GroupIds mergedGroups(const GroupIds& edited, const GroupIds& before, const GroupIds& now)
{
    // With `before` {1, 2}, `edited` {2, 4} and `now` {1, 2, 3}, the result is {2, 3, 4}: 1 was
    // deselected, 3 was added by someone else and 4 is new.
    GroupIds merged;
    for (const qint64 id : now) {
        if (edited.contains(id) || !before.contains(id))
            merged.append(id);
    }
    for (const qint64 id : edited) {
        if (!before.contains(id) && !merged.contains(id))
            merged.append(id);
    }
    return merged;
}

bool OrganizationPerson::isOrganizationAdmin() const
{
    // Exactly these two in this order, as setRights() writes them if `groups` is empty. A further
    // permission makes this false.
    return permissions == std::vector<PersonPermission>{{writeAll, {}}, {readAll, {}}};
}

GroupIds OrganizationPerson::targetGroupIds() const
{
    GroupIds ids;
    for (const PersonPermission& permission : permissions) {
        if (permission.targetGroupId)
            ids.push_back(*permission.targetGroupId);
    }
    return ids;
}

PersonData dataOf(const OrganizationPerson& person)
{
    return {person.name, person.surname, person.profession, person.gender};
}

void setData(OrganizationPerson& person, const PersonData& data)
{
    std::tie(person.name, person.surname, person.profession, person.gender)
        = std::tie(data.name, data.surname, data.profession, data.gender);
}

PersonRights rightsOf(const OrganizationPerson& person)
{
    const bool isAdmin = person.isOrganizationAdmin();
    return {isAdmin, isAdmin ? GroupIds() : person.targetGroupIds()};
}

void setRights(OrganizationPerson& person, const PersonRights& rights)
{
    person.permissions.clear();
    if (rights.isAdmin)
        person.permissions = {{writeAll, {}}, {readAll, {}}};
    for (const qint64 id : rights.groups)
        person.permissions.push_back({readUnit, id});
}
