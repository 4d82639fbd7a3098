#pragma once

#include "feature/organization/domain/organization_scheme_repository.h"
#include "feature/organization/domain/own_organization.h"

// The company's scheme, for all who show something of it. Whoever has changed the company at the
// service changes it here, too.
class OrganizationSchemeStore : public KeptAlive {
    ValuePublisher<std::optional<OrganizationScheme>> m_scheme{std::nullopt};

public:
    OrganizationSchemeStore(std::shared_ptr<OrganizationSchemeRepository> schemes,
        std::shared_ptr<OwnOrganization> own);

    // Nothing until it has been loaded.
    const ValueStream<std::optional<OrganizationScheme>> scheme = m_scheme;

    // None before that.
    const SchemeGroups& groups() const;

    // Asks the service.
    Task<ApiResult<>> load(WhenOffline whenOffline = WhenOffline::waits);

    // Asks only when nobody has asked yet.
    Task<ApiResult<OrganizationInfo>> organizationInfo(
        WhenOffline whenOffline = WhenOffline::waits);

    // False when the change doesn't fit what is held here.
    using Edit = std::function<bool(SchemeGroups&)>;
    bool edit(const Edit& change);

private:
    Task<ApiResult<CompanyScheme>> fetchOrganizationScheme(WhenOffline whenOffline);

    std::shared_ptr<OrganizationSchemeRepository> m_schemes;
    std::shared_ptr<OwnOrganization> m_own;
    std::optional<OrganizationInfo> m_info;
    int m_edits = 0;
};
