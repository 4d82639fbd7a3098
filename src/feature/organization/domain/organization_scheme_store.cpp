#include "feature/organization/domain/organization_scheme_store.h"

OrganizationSchemeStore::OrganizationSchemeStore(
    std::shared_ptr<OrganizationSchemeRepository> schemes, std::shared_ptr<OwnOrganization> own)
    : m_schemes(std::move(schemes))
    , m_own(std::move(own))
{
}

const SchemeGroups& OrganizationSchemeStore::groups() const
{
    static const SchemeGroups none;
    return m_scheme.value() ? m_scheme.value()->groups() : none;
}

// A new company has no scheme. Whoever is no administrator any more gets the same refusal, and
// must not choose one for the company.
Task<ApiResult<CompanyScheme>> OrganizationSchemeStore::fetchOrganizationScheme(
    WhenOffline whenOffline)
{
    auto answer = co_await m_schemes->getOrganizationScheme(whenOffline);
    const auto* refusal = answer ? nullptr : answer.error().as<HttpFailure>();
    if (!refusal || refusal->statusCode != 403 || !co_await m_own->isStillAdministrator())
        co_return answer;
    std::ignore = co_await m_schemes->pickSchemeTemplate({});
    co_return co_await m_schemes->getOrganizationScheme(whenOffline);
}

Task<ApiResult<>> OrganizationSchemeStore::load(WhenOffline whenOffline)
{
    for (;;) {
        const int edits = m_edits;
        const auto answer = co_await fetchOrganizationScheme(whenOffline);
        if (!answer)
            co_return answer.error();
        if (edits != m_edits)
            continue; // it may lack what has been changed meanwhile
        m_info = answer->info;
        m_scheme.set(OrganizationScheme(answer->groups));
        co_return {};
    }
}

Task<ApiResult<OrganizationInfo>> OrganizationSchemeStore::organizationInfo(WhenOffline whenOffline)
{
    if (!m_info) {
        const ApiResult<> loaded = co_await load(whenOffline);
        if (!loaded)
            co_return loaded.error();
    }
    co_return *m_info;
}

bool OrganizationSchemeStore::edit(const Edit& change)
{
    ++m_edits;
    SchemeGroups edited = groups();
    if (!m_scheme.value() || !change(edited))
        return false;
    if (edited != groups())
        m_scheme.set(OrganizationScheme(std::move(edited)));
    return true;
}
