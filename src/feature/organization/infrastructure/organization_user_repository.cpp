/*
 * Sends the requests about the company's people and translates between their JSON and the domain
 * types. Replies with a value go through a reader function. For adding, inviting and resetting a
 * password, failures are also mapped to ones that name the refusal. The remaining methods pass on
 * the client's failures unchanged.
 */
#include "feature/organization/domain/organization_user_repository.h"

#include "core/api/json_fields.h"
#include "feature/organization/domain/person_failure.h"
#include "feature/registration/domain/account_failure.h"

using namespace Qt::StringLiterals;
using enum OrganizationPermissionType;

// Pairs each permission type with its name in the service's JSON, for decoding a person's
// permissions.
static const QList<std::pair<OrganizationPermissionType, QString>> permissionTypes{
    {readUnit, u"READ_UNIT"_s},
    {writeUnit, u"WRITE_UNIT"_s},
    {readAll, u"READ_ALL"_s},
    {writeAll, u"WRITE_ALL"_s},
};

// Returned by value, so callers can append further parts such as "permissions" with <<.
static QStringList pathOfPerson(qint64 personId)
{
    return {u"v1"_s, u"organization"_s, u"person"_s, QString::number(personId)};
}

// The group id stays null for an entry that has no targetGroupId.
static std::vector<PersonPermission> readPermissions(const QJsonArray& entries)
{
    std::vector<PersonPermission> permissions;
    permissions.reserve(size_t(entries.size()));
    for (const QJsonValue entry : entries) {
        permissions.push_back({decodeEnumValue(permissionTypes, entry[u"type"_s]),
            JsonFields(entry.toObject()).optionalInteger(u"targetGroupId"_s)});
    }
    return permissions;
}

// Each group becomes one READ_UNIT entry, so groups 4 and 9 give two entries. No groups give an
// empty array.
static QJsonArray toJson(const GroupIds& readableGroups)
{
    QJsonArray permissions;
    for (const qint64 id : readableGroups)
        permissions.append(QJsonObject{{u"type"_s, u"READ_UNIT"_s}, {u"targetGroupId"_s, id}});
    return permissions;
}

// The group's id and name come from the nested "group" object. A missing phone or pseudonym
// becomes an empty string, so callers needn't tell missing from empty.
static OrganizationPerson readPerson(const QJsonObject& result)
{
    const JsonFields fields(result);
    const JsonFields group(fields.object(u"group"_s));
    return {
        .id = fields.integer(u"personId"_s),
        .qvNumber = fields.text(u"qvNumber"_s),
        .name = fields.text(u"name"_s),
        .surname = fields.text(u"surname"_s),
        .profession = fields.text(u"profession"_s),
        .gender = genderOf(fields.integer(u"gender"_s)),
        .email = fields.text(u"email"_s),
        .phone = fields.optionalText(u"phone"_s).value_or(QString()),
        .isActive = fields.boolean(u"active"_s),
        .permissions = readPermissions(fields.array(u"permissions"_s)),
        .groupId = group.integer(u"id"_s),
        .groupName = group.text(u"name"_s),
        .pseudonym = fields.optionalText(u"pseudonym"_s).value_or(QString()),
    };
}

// Translates the status in the error's body into a failure that names the reason. Failures without
// such a body, and combinations not listed here, are returned unchanged.
static ApiFailure invitationFailure(const ApiFailure& failure)
{
    const auto* details = failure.as<HttpErrorBodyFailure>();
    if (!details)
        return failure;
    // Status 6 needs the second code to be understood: 17 means an unknown number, 16 a member of
    // another organization. A missing code counts as 0, which matches neither.
    const qint64 reason = details->appStatus.value_or(0);
    if (details->status == 3 || (details->status == 6 && reason == 17))
        return PersonFailure(PersonFailure::UserNumberNotFoundFailure);
    if (details->status == 6 && reason == 16)
        return PersonFailure(PersonFailure::UserInOtherOrganizationFailure);
    if (details->status == 7)
        return AccountFailure(AccountFailure::PlanPersonLimitFailure);
    return failure;
}

// Replaces any failure with a PersonFailure of this kind.
static auto as(PersonFailure::Kind kind)
{
    // Drops the original failure, so its details don't reach the caller.
    return [kind](const ApiFailure& /*failure*/) -> ApiFailure { return PersonFailure(kind); };
}

Task<ApiResult<UserOrganization>> OrganizationUserRepository::userOrganization()
{
    const ApiRequest request{.method = "GET", .path = {u"v1"_s, u"user"_s, u"organization"_s}};
    co_return co_await m_http.send(request, [](const QJsonObject& result) {
        const JsonFields fields(result);
        return UserOrganization{
            .organizationName = fields.text(u"organizationName"_s),
            .isAdmin = fields.boolean(u"isAdmin"_s),
            .organizationId = fields.integer(u"organizationId"_s),
        };
    });
}

Task<ApiResult<OrganizationPerson>> OrganizationUserRepository::getOrganizationPerson(
    qint64 personId, WhenOffline whenOffline)
{
    co_return co_await m_http.send(
        {.method = "GET", .path = pathOfPerson(personId), .whenOffline = whenOffline}, readPerson);
}

Task<ApiResult<qint64>> OrganizationUserRepository::addNewPerson(qint64 groupId, NewPersonForm form)
{
    // The gender is sent as null unless the form has one, since data.gender holds some value in
    // either case.
    const QJsonObject person{
        {u"name"_s, form.data.name},
        {u"surname"_s, form.data.surname},
        {u"gender"_s, form.hasGender ? QJsonValue(int(form.data.gender)) : QJsonValue()},
        {u"profession"_s, form.data.profession},
        {u"email"_s, form.email},
        {u"phone"_s, form.phone},
        {u"isAdmin"_s, form.rights.isAdmin},
        {u"permissions"_s, toJson(form.rights.groups)},
    };
    const ApiRequest request{.method = "POST",
        .path = {u"v1"_s, u"organization"_s, u"group"_s, QString::number(groupId), u"person"_s},
        .body = person};
    const auto id = co_await m_http.send(request, [](const QJsonObject& result) {
        // The id may be nested in a "result" object or stand at the top level. If "result" is
        // missing, toObject() gives an empty object and the outer one is read.
        const QJsonObject inner = result[u"result"_s].toObject();
        return JsonFields(inner.contains(u"id"_s) ? inner : result).integer(u"id"_s);
    });
    // Maps refusals in the way shared with registration, not with invitationFailure().
    co_return id.mapFailure(accountFailure);
}

Task<ApiResult<>> OrganizationUserRepository::inviteExistingUser(qint64 groupId, QString qvNumber)
{
    // The number is part of the path, and the request has no body.
    const ApiRequest request{.method = "POST",
        .path = {u"v1"_s, u"organization"_s, u"group"_s, QString::number(groupId), u"invite"_s,
            qvNumber}};
    const ApiResult<> answer = co_await m_http.send(request, ignoreResult);
    co_return answer.mapFailure(invitationFailure);
}

Task<ApiResult<>> OrganizationUserRepository::sendPersonData(qint64 personId, PersonData data)
{
    // Contains only these four fields. The e-mail address, phone and permissions aren't part of
    // this change.
    const QJsonObject changes{{u"name"_s, data.name}, {u"surname"_s, data.surname},
        {u"profession"_s, data.profession}, {u"gender"_s, int(data.gender)}};
    co_return (
        co_await m_http.send({.method = "PATCH", .path = pathOfPerson(personId), .body = changes}))
        .withoutValue();
}

Task<ApiResult<>> OrganizationUserRepository::sendPersonPermissions(
    qint64 personId, PersonRights rights)
{
    // Contains the administrator flag and the full list of readable groups, so the caller must
    // pass the groups to keep as well as the new ones.
    const QJsonObject permissions{
        {u"isAdmin"_s, rights.isAdmin}, {u"permissions"_s, toJson(rights.groups)}};
    co_return (co_await m_http.send({.method = "PUT",
                   .path = pathOfPerson(personId) << u"permissions"_s,
                   .body = permissions}))
        .withoutValue();
}

Task<ApiResult<>> OrganizationUserRepository::removePerson(qint64 personId)
{
    co_return (co_await m_http.send({.method = "DELETE", .path = pathOfPerson(personId)}))
        .withoutValue();
}

Task<ApiResult<>> OrganizationUserRepository::resetPersonPassword(qint64 personId)
{
    const auto answer = co_await m_http.send(
        {.method = "POST", .path = pathOfPerson(personId) << u"resetPassword"_s});
    // Any failure, even a lost connection, becomes ResetPersonPasswordFailure, so callers can't
    // tell the causes apart.
    co_return answer.withoutValue().mapFailure(as(PersonFailure::ResetPersonPasswordFailure));
}
