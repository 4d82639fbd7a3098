#pragma once

#include "core/api/api_http_client.h"
#include "feature/organization/domain/organization_person.h"

// The company to which the signed-in user belongs.
struct UserOrganization {
    QString organizationName;
    bool isAdmin = false;
    qint64 organizationId = 0;

    bool operator==(const UserOrganization&) const = default;
};

// Loads and changes the company's people at the organization service. Only userOrganization() is
// for all users, the rest is for administrators.
class OrganizationUserRepository : public KeptAlive {
public:
    explicit OrganizationUserRepository(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    Task<ApiResult<UserOrganization>> userOrganization();

    Task<ApiResult<OrganizationPerson>> getOrganizationPerson(
        qint64 personId, WhenOffline whenOffline = WhenOffline::waits);

    // Returns the new person's id. Refusals are an AccountFailure or an InvalidFieldsFailure.
    Task<ApiResult<qint64>> addNewPerson(qint64 groupId, NewPersonForm form);

    // The user joins the group after accepting the invitation.
    Task<ApiResult<>> inviteExistingUser(qint64 groupId, QString qvNumber);

    Task<ApiResult<>> sendPersonData(qint64 personId, PersonData data);
    Task<ApiResult<>> sendPersonPermissions(qint64 personId, PersonRights rights);
    Task<ApiResult<>> removePerson(qint64 personId);

    // Sends the person a new password by SMS.
    Task<ApiResult<>> resetPersonPassword(qint64 personId);

private:
    ApiHttpClient m_http;
};
