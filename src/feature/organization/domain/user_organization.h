#pragma once

#include "core/api/api_http_client.h"
#include "core/api/api_result.h"
#include "core/async/task.h"
#include "feature/organization/domain/organization_logo_url_holder.h"

// The signed-in user's place in a company.
struct UserOrganization {
    QString organizationName;
    bool isAdmin = false;
    qint64 organizationId = 0;

    bool operator==(const UserOrganization&) const = default;
};

class OrganizationUserRepository : public KeptAlive {
public:
    explicit OrganizationUserRepository(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    Task<ApiResult<UserOrganization>> userOrganization();

private:
    ApiHttpClient m_http;
};

// Also tells whose logo is to be shown.
struct GetUserOrganizationUseCase {
    std::shared_ptr<OrganizationUserRepository> users;
    std::shared_ptr<OrganizationLogoUrlHolder> logo;

    Task<ApiResult<UserOrganization>> operator()(this GetUserOrganizationUseCase self)
    {
        const auto organization = co_await self.users->userOrganization();
        if (organization)
            self.logo->setLogoOrganizationId(organization->organizationId);
        co_return organization;
    }
};
