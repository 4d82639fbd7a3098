#pragma once

#include "core/api/api_http_client.h"
#include "feature/organization/domain/organization_scheme.h"

#include <variant>

// Whom the people of a group may contact.
struct AllGroupsPermissions {
    bool operator==(const AllGroupsPermissions&) const = default;
};
using SelectedGroupsPermissions = QList<qint64>; // ids; with none nobody but the own group
using GroupContactPermissions = std::variant<SelectedGroupsPermissions, AllGroupsPermissions>;

// The groups of the company, as the organization service has them. They are for administrators.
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

    // Without a parent it is an outermost one.
    Task<ApiResult<Created>> addGroup(QString name, std::optional<qint64> parentId);
    Task<ApiResult<>> renameGroup(qint64 groupId, QString name);
    Task<ApiResult<>> removeGroup(qint64 groupId);

    // Gives the group in which the person is now.
    Task<ApiResult<qint64>> movePersonToGroup(qint64 personId, qint64 groupId);

    // Nothing while nobody has said anything.
    Task<ApiResult<std::optional<GroupContactPermissions>>> getGroupPermissions(
        qint64 groupId, WhenOffline whenOffline = WhenOffline::waits);
    Task<ApiResult<>> updateGroupPermissions(qint64 groupId, GroupContactPermissions permissions);

private:
    ApiHttpClient m_http;
};
