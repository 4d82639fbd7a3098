/*
 * Holds the state of the scheme editor and keeps it in step with the store. The user's own
 * organization decides whether the scheme is loaded. After a successful load the store's scheme is
 * followed, and each new scheme ends the current search. Searching filters the scheme in the state
 * and leaves that scheme unchanged.
 */
#include "feature/organization/presentation/editor/scheme_editor_page_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

using namespace std::chrono_literals;

SchemeEditorPageCubit::SchemeEditorPageCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_store(services().resolve<OrganizationSchemeStore>())
    , m_clock(services().resolve<Clock>())
{
    m_own = services().resolve<OwnOrganization>()->organization.subscribe(
        [this](const std::optional<UserOrganization>& own) {
            if (!own)
                return;
            change([&](auto& next) { next.isNotAdmin = !own->isAdmin; });
            // The organization can change repeatedly. A finished load isn't started again from
            // here, and after a failed one only retry() starts another.
            if (own->isAdmin && !state().progress.isLoaded() && !state().progress.hasFailed())
                fetchSchemeEditorData();
        });
}

void SchemeEditorPageCubit::retry()
{
    if (state().progress.isRetrying())
        return;
    change([](auto& next) { next.progress.retry(); });
    fetchSchemeEditorData();
}

void SchemeEditorPageCubit::fetchSchemeEditorData()
{
    m_scheme = {};
    deliver(
        settled(m_store->load(), "fetch scheme error"), this, [this](const ApiResult<>& loaded) {
            if (loaded)
                followScheme();
            else
                change([](auto& next) { next.progress.end(false); });
        });
}

void SchemeEditorPageCubit::followScheme()
{
    // Needs no request: the store has loaded the info together with the scheme.
    deliver(m_store->organizationInfo(), this, [this](const ApiResult<OrganizationInfo>& info) {
        if (info)
            change([&](auto& next) { next.organizationName = info->name; });
    });
    // Subscribed only after a successful load, because the handler dereferences the scheme.
    m_scheme = m_store->scheme.subscribe([this](const std::optional<OrganizationScheme>& scheme) {
        m_search = {};
        change([&](auto& next) {
            next.progress.end(true);
            next.scheme = *scheme;
            next.isSearching = false;
            next.found = {};
        });
        Q_EMIT schemeChanged();
    });
}

void SchemeEditorPageCubit::setSearchText(const QString& text)
{
    if (text.isEmpty())
        return clearSearch();
    // Replaces the wait for the previous text, so only the last text is searched. The scheme is
    // read when the time is up.
    m_search = m_clock->after(300ms, [=, this] {
        change([&](auto& next) {
            next.isSearching = true;
            next.found = filterSchemeByQuery(next.scheme, text);
        });
    });
}

void SchemeEditorPageCubit::clearSearch()
{
    // Also drops a search that is still waiting, which would otherwise bring the results back
    // after the text was cleared.
    m_search = {};
    change([](auto& next) {
        next.isSearching = false;
        next.found = {};
    });
}
