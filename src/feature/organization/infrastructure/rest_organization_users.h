/*
 * Takes over an HTTP client for the organization service and declares the request for the
 * signed-in user's organization on it.
 */
#pragma once

#include "core/api/api_http_client.h"
#include "feature/organization/domain/user_organization.h"

class RestOrganizationUsers : public OrganizationUserRepository {
public:
    explicit RestOrganizationUsers(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    Task<ApiResult<UserOrganization>> userOrganization() override;

private:
    ApiHttpClient m_http;
};
