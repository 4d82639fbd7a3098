#pragma once

#include "core/api/api_http_client.h"
#include "feature/organization/domain/organization_scheme.h"

struct OrganizationInfo {
    qint64 id = 0;
    QString name;
    QString companyId; // by which other services know the company

    bool operator==(const OrganizationInfo&) const = default;
};

struct CompanyScheme {
    OrganizationInfo info;
    SchemeGroups groups;
};

// The company and its scheme, as the organization service has them. They are for administrators.
class OrganizationSchemeRepository : public KeptAlive {
public:
    explicit OrganizationSchemeRepository(ApiHttpClient organizationService)
        : m_http(std::move(organizationService))
    {
    }

    Task<ApiResult<CompanyScheme>> getOrganizationScheme(WhenOffline whenOffline);
    Task<ApiResult<std::vector<SchemeTemplate>>> getSchemeTemplates();

    // Without a template the company gets one group.
    Task<ApiResult<>> pickSchemeTemplate(std::optional<qint64> templateId);

    // With all accounts in it.
    Task<ApiResult<>> removeOrganization();

private:
    ApiHttpClient m_http;
};
