#pragma once

#include "feature/organization/domain/organization_scheme_repository.h"
#include "feature/organization/domain/own_organization.h"

// The company's scheme, shared by all views. Code that changes the scheme at the service must also
// call edit().
class OrganizationSchemeStore : public KeptAlive {
    ValuePublisher<std::optional<OrganizationScheme>> m_scheme{std::nullopt};

public:
    OrganizationSchemeStore(std::shared_ptr<OrganizationSchemeRepository> schemes,
        std::shared_ptr<OwnOrganization> own);

    // Null until the scheme is loaded.
    const ValueStream<std::optional<OrganizationScheme>> scheme = m_scheme;

    // Empty until the scheme is loaded.
    const SchemeGroups& groups() const;

    // Fetches the scheme from the service.
    Task<ApiResult<>> load(WhenOffline whenOffline = WhenOffline::waits);

    // Loads the scheme first if it isn't loaded yet.
    Task<ApiResult<OrganizationInfo>> organizationInfo(
        WhenOffline whenOffline = WhenOffline::waits);

    using Edit = std::function<bool(SchemeGroups&)>;

    // Returns false if the change doesn't fit the loaded scheme.
    bool edit(const Edit& change);

private:
    Task<ApiResult<CompanyScheme>> fetchOrganizationScheme(WhenOffline whenOffline);

    std::shared_ptr<OrganizationSchemeRepository> m_schemes;
    std::shared_ptr<OwnOrganization> m_own;
    std::optional<OrganizationInfo> m_info;
    int m_edits = 0;
};
