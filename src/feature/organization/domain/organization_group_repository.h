#pragma once

#include "core/api/api_http_client.h"
#include "feature/organization/domain/organization_scheme.h"

#include <variant>

// Which groups the people of a group may contact.
struct AllGroupsPermissions {
    bool operator==(const AllGroupsPermissions&) const = default;
};
using SelectedGroupsPermissions = QList<qint64>; // group ids; if empty, only their own group
using GroupContactPermissions = std::variant<SelectedGroupsPermissions, AllGroupsPermissions>;

// Changes the company's groups at the organization service. Only for administrators.
class OrganizationGroupRepository : public KeptAlive {
public:
    explicit OrganizationGroupRepository(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    struct Created {
        SchemeGroup group;
        std::optional<qint64> parentId;
    };

    // Adds a top-level group if `parentId` is null.
    Task<ApiResult<Created>> addGroup(QString name, std::optional<qint64> parentId);
    Task<ApiResult<>> renameGroup(qint64 groupId, QString name);
    Task<ApiResult<>> removeGroup(qint64 groupId);

    // Returns the person's new group.
    Task<ApiResult<qint64>> movePersonToGroup(qint64 personId, qint64 groupId);

    // Null if the permissions were never set.
    Task<ApiResult<std::optional<GroupContactPermissions>>> getGroupPermissions(
        qint64 groupId, WhenOffline whenOffline = WhenOffline::waits);
    Task<ApiResult<>> updateGroupPermissions(qint64 groupId, GroupContactPermissions permissions);

private:
    ApiHttpClient m_http;
};
