/*
 * Changes the groups of the company's scheme and their contact permissions at the organization
 * service. Each method builds its path with pathOfGroup() and sends one request. The static
 * functions translate between the service's JSON and the domain types, and are passed to the
 * client as readers where a reply has a value.
 */
#include "feature/organization/domain/organization_group_repository.h"

#include "core/api/json_fields.h"

#include <algorithm>

using namespace Qt::StringLiterals;

// Without an id this is the path of all groups, with id 5 it ends in group/5. The list is returned
// by value, so callers can append to it with <<.
static QStringList pathOfGroup(std::optional<qint64> groupId)
{
    QStringList path{u"v1"_s, u"organization"_s, u"group"_s};
    if (groupId)
        path.append(QString::number(*groupId));
    return path;
}

static OrganizationGroupRepository::Created readCreated(
    const QJsonObject& result, std::optional<qint64> parentId)
{
    // The new group's fields may be nested in a "result" object or stand at the top level.
    const QJsonValue inner = result[u"result"_s];
    const JsonFields fields(inner.isObject() ? inner.toObject() : result);
    // The parent named by the service takes precedence over the requested one.
    const auto namedParent = fields.optionalInteger(u"parentGroupId"_s);
    return {.group = {.id = fields.integer(u"groupId"_s), .name = fields.text(u"name"_s)},
        .parentId = namedParent ? namedParent : parentId};
}

static std::optional<GroupContactPermissions> readPermissions(const QJsonObject& result)
{
    const QJsonArray entries = JsonFields(result).array(u"payload"_s);
    // No entries give null, which callers can tell apart from a selection of groups.
    if (entries.isEmpty())
        return std::nullopt;
    // Access to all groups comes as a single READ_ALL entry, without a list of groups.
    if (entries.size() == 1 && entries[0][u"type"_s] == u"READ_ALL"_s)
        return AllGroupsPermissions();
    SelectedGroupsPermissions groups;
    groups.reserve(entries.size());
    for (const QJsonValue entry : entries)
        groups.push_back(JsonFields(entry.toObject()).integer(u"targetGroupId"_s));
    // Gives equal selections the same order, whatever order the service sent.
    std::ranges::sort(groups);
    return groups;
}

// Groups 4 and 9 give readAll false and two READ_UNIT entries. Access to all groups gives readAll
// true and an empty list.
static QJsonObject toJson(const GroupContactPermissions& permissions)
{
    QJsonArray entries;
    const auto* selected = std::get_if<SelectedGroupsPermissions>(&permissions);
    for (const qint64 id : selected ? *selected : SelectedGroupsPermissions())
        entries.append(QJsonObject{{u"targetGroupId"_s, id}, {u"type"_s, u"READ_UNIT"_s}});
    return {{u"readAll"_s, selected == nullptr}, {u"permissions"_s, entries}};
}

Task<ApiResult<OrganizationGroupRepository::Created>> OrganizationGroupRepository::addGroup(
    QString name, std::optional<qint64> parentId)
{
    // With a parent, the request goes to the parent's own path. Without one, it goes to the path
    // of all groups.
    const ApiRequest request{
        .method = "POST", .path = pathOfGroup(parentId), .body = QJsonObject{{u"name"_s, name}}};
    co_return co_await m_http.send(
        request, [=](const QJsonObject& result) { return readCreated(result, parentId); });
}

Task<ApiResult<>> OrganizationGroupRepository::renameGroup(qint64 groupId, QString name)
{
    const ApiRequest request{
        .method = "PATCH", .path = pathOfGroup(groupId), .body = QJsonObject{{u"name"_s, name}}};
    co_return (co_await m_http.send(request)).withoutValue();
}

Task<ApiResult<>> OrganizationGroupRepository::removeGroup(qint64 groupId)
{
    co_return (co_await m_http.send({.method = "DELETE", .path = pathOfGroup(groupId)}))
        .withoutValue();
}

Task<ApiResult<qint64>> OrganizationGroupRepository::movePersonToGroup(
    qint64 personId, qint64 groupId)
{
    const QStringList path = pathOfGroup(groupId) << u"person"_s << QString::number(personId);
    co_return co_await m_http.send({.method = "PUT", .path = path}, [=](const QJsonObject& result) {
        // Returns the group in which the service put the person, or the requested one if the reply
        // names none.
        return JsonFields(result).optionalInteger(u"groupId"_s).value_or(groupId);
    });
}

Task<ApiResult<std::optional<GroupContactPermissions>>>
OrganizationGroupRepository::getGroupPermissions(qint64 groupId, WhenOffline whenOffline)
{
    const ApiRequest request{.method = "GET",
        .path = pathOfGroup(groupId) << u"permissions"_s,
        .whenOffline = whenOffline};
    co_return co_await m_http.send(request, readPermissions);
}

Task<ApiResult<>> OrganizationGroupRepository::updateGroupPermissions(
    qint64 groupId, GroupContactPermissions permissions)
{
    const ApiRequest request{.method = "PUT",
        .path = pathOfGroup(groupId) << u"permissions"_s,
        .body = toJson(permissions)};
    co_return (co_await m_http.send(request)).withoutValue();
}
