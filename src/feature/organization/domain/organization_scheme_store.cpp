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

// If the company is new and has no scheme yet, the service refuses the request, and this function
// creates a default scheme. Users who are no longer administrators get the same refusal but mustn't
// create one.
Task<ApiResult<CompanyScheme>> OrganizationSchemeStore::fetchOrganizationScheme(
    WhenOffline whenOffline)
{
    auto reply = co_await m_schemes->getOrganizationScheme(whenOffline);
    const auto* refusal = reply ? nullptr : reply.error().as<HttpFailure>();
    if (!refusal || refusal->statusCode != 403 || !co_await m_own->isStillAdministrator())
        co_return reply;
    std::ignore = co_await m_schemes->pickSchemeTemplate({});
    co_return co_await m_schemes->getOrganizationScheme(whenOffline);
}

Task<ApiResult<>> OrganizationSchemeStore::load(WhenOffline whenOffline)
{
    for (;;) {
        const int edits = m_edits;
        const auto reply = co_await fetchOrganizationScheme(whenOffline);
        if (!reply)
            co_return reply.error();
        if (edits != m_edits)
            continue; // the reply may lack an edit that was made during the request
        m_info = reply->info;
        m_scheme.set(OrganizationScheme(reply->groups));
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
