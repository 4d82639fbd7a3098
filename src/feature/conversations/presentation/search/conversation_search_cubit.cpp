/*
 * Connects the search field to the shared ConversationSearchState. Typing changes only the local
 * text, until a search is started or the field is emptied; results and the active filter come back
 * through two subscriptions. initConversationSearch() has to run first, because the methods that
 * search, end or request the index use the objects it resolves.
 */
#include "feature/conversations/presentation/search/conversation_search_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

ConversationSearchCubit::ConversationSearchCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void ConversationSearchCubit::initConversationSearch()
{
    m_search = services().resolve<ConversationSearchState>();
    m_history = services().resolve<ConversationHistoryRepository>();
    m_clock = services().resolve<Clock>();
    // Set before subscribing, because the results callback compares this text with the query.
    change([&](auto& next) { next.searchText = m_search->searchText.value(); });
    m_results = m_search->results.subscribe([this](const auto& results) {
        change([&](auto& next) {
            // 0 means that a search found nothing, which differs from having no results at all.
            next.hitCount = results ? int(results->count()) : -1;
            next.isSearching = isSearching(next.searchText);
        });
    });
    m_filter = m_search->filter.subscribe([this](const ConversationFilter& filter) {
        change([&](auto& next) { next.isFilterActive = filter.isActive(); });
    });
}

bool ConversationSearchCubit::isSearching(const QString& text) const
{
    const auto& results = m_search->results.value();
    return results && results->status == ConversationSearchResults::Status::loading
        && results->query.text == text;
}

void ConversationSearchCubit::onConversationSearchTextChanged(const QString& text)
{
    // Other edits keep the shown results. Nothing is cleared if no text had been searched.
    if (text.isEmpty() && !m_search->searchText.value().isEmpty())
        m_search->clearConversationSearch();
    change([&](auto& next) {
        next.searchText = text;
        next.isSearching = isSearching(text);
    });
}

void ConversationSearchCubit::startConversationSearch()
{
    // The length is checked without outer spaces, but the text is passed on as typed.
    if (state().isSearchable())
        m_search->setConversationSearchText(state().searchText);
}

void ConversationSearchCubit::toggleFilterSection()
{
    change([](auto& next) { next.isFilterSectionOpen = !next.isFilterSectionOpen; });
}

void ConversationSearchCubit::endConversationSearch()
{
    m_search->clearConversationSearch();
    m_search->resetConversationFilter();
}

// A free function, so that it continues after its view is closed.
static Task<> requestIndex(std::shared_ptr<ConversationSearchState> search,
    std::shared_ptr<ConversationHistoryRepository> history)
{
    const auto requested = co_await settled(
        history->requestHistoryIndex(), "Failed to request the index of the history");
    // Forgets the time of a failed request, so the next call can try again at once.
    if (!requested)
        search->indexRequest.reset();
}

void ConversationSearchCubit::requestInitIndexThrottled()
{
    static constexpr qint64 secondsBetweenRequests = 300;
    const QDateTime now = m_clock->now();
    auto& latest = m_search->indexRequest;
    // After a request at 12:00:00, a call at 12:04:59 is dropped and one at 12:05:00 goes through.
    // The time is in the shared state, so reopening the panel doesn't reset it.
    if (latest && latest->secsTo(now) < secondsBetweenRequests)
        return;
    // Noted before the request starts, so that calls during it are dropped and a failure can still
    // reset it.
    latest = now;
    std::ignore = requestIndex(m_search, m_history);
}
