/*
 * Describes the signed-in user's membership in a company, and declares the repository that fetches
 * it over HTTP.
 */
#pragma once

#include "core/api/api_http_client.h"
#include "core/api/api_result.h"
#include "core/async/task.h"

#include <QString>

// The signed-in user's place in a company.
struct UserOrganization {
    QString organizationName;
    bool isAdmin = false;
    // Zero in a default-constructed value, which has no name and no administrator's rights either.
    qint64 organizationId = 0;

    bool operator==(const UserOrganization&) const = default;
};

class OrganizationUserRepository : public KeptAlive {
public:
    explicit OrganizationUserRepository(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    // Reports failures in the ApiResult.
    Task<ApiResult<UserOrganization>> userOrganization();

private:
    ApiHttpClient m_http;
};
