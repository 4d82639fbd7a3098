#pragma once

#include "feature/organization/domain/organization_group_repository.h"

#include <QtQml/qqmlregistration.h>

// The groups that all members of a person's group may contact: that group itself, and the groups
// that it may contact.
struct ReachableGroups {
    Q_GADGET
    QML_VALUE_TYPE(reachableGroups)
    Q_PROPERTY(bool areAll MEMBER areAll)
    Q_PROPERTY(QList<qint64> ids MEMBER ids)

public:
    bool areAll = false;
    QList<qint64> ids;

    static ReachableGroups of(
        qint64 groupId, const std::optional<GroupContactPermissions>& permissions)
    {
        if (permissions && std::holds_alternative<AllGroupsPermissions>(*permissions))
            return {.areAll = true};
        ReachableGroups reachable{.ids = {groupId}};
        if (permissions)
            reachable.ids += std::get<SelectedGroupsPermissions>(*permissions);
        return reachable;
    }

    bool operator==(const ReachableGroups&) const = default;
};
