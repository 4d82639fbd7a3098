#pragma once

#include "core/api/api_http_client.h"
#include "feature/organization/domain/organization_person.h"

// The signed-in user's place in a company.
struct UserOrganization {
    QString organizationName;
    bool isAdmin = false;
    qint64 organizationId = 0;

    bool operator==(const UserOrganization&) const = default;
};

// The people of the company, as the organization service has them. All but the first are for
// administrators.
class OrganizationUserRepository : public KeptAlive {
public:
    explicit OrganizationUserRepository(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    Task<ApiResult<UserOrganization>> userOrganization();

    Task<ApiResult<OrganizationPerson>> getOrganizationPerson(
        qint64 personId, WhenOffline whenOffline = WhenOffline::waits);

    // Gives the new person's id. A refusal is an AccountFailure or an InvalidFieldsFailure.
    Task<ApiResult<qint64>> addNewPerson(qint64 groupId, NewPersonForm form);

    // Joins the group as soon as the account's owner agrees.
    Task<ApiResult<>> inviteExistingUser(qint64 groupId, QString qvNumber);

    Task<ApiResult<>> sendPersonData(qint64 personId, PersonData data);
    Task<ApiResult<>> sendPersonPermissions(qint64 personId, PersonRights rights);
    Task<ApiResult<>> removePerson(qint64 personId);

    // Sends a new password to the person's telephone.
    Task<ApiResult<>> resetPersonPassword(qint64 personId);

private:
    ApiHttpClient m_http;
};
