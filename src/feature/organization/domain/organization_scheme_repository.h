#pragma once

#include "core/api/api_http_client.h"
#include "feature/organization/domain/organization_scheme.h"

struct OrganizationInfo {
    qint64 id = 0;
    QString name;
    QString companyId; // the company's id in other services

    bool operator==(const OrganizationInfo&) const = default;
};

struct CompanyScheme {
    OrganizationInfo info;
    SchemeGroups groups;
};

// Loads and changes the company's scheme at the organization service. Only for administrators.
class OrganizationSchemeRepository : public KeptAlive {
public:
    explicit OrganizationSchemeRepository(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    Task<ApiResult<CompanyScheme>> getOrganizationScheme(WhenOffline whenOffline);
    Task<ApiResult<std::vector<SchemeTemplate>>> getSchemeTemplates();

    // Creates a single group if `templateId` is null.
    Task<ApiResult<>> pickSchemeTemplate(std::optional<qint64> templateId);

    // Also deletes all accounts of the organization.
    Task<ApiResult<>> removeOrganization();

private:
    ApiHttpClient m_http;
};
