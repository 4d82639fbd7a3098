#include "feature/organization/domain/organization_person.h"

#include <algorithm>

bool OrganizationPerson::isOrganizationAdmin() const
{
    using enum OrganizationPermissionType;
    return permissions == std::vector<PersonPermission>{{writeAll, {}}, {readAll, {}}};
}

GroupIds OrganizationPerson::targetGroupIds() const
{
    GroupIds ids;
    ids.reserve(qsizetype(permissions.size()));
    for (const PersonPermission& permission : permissions) {
        if (permission.targetGroupId)
            ids.push_back(*permission.targetGroupId);
    }
    return ids;
}
