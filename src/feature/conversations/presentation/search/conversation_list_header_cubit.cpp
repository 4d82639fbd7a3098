/*
 * Maps the shared search results to the kind of content to show and fills a model with found
 * summaries or messages. Each change of the results runs through show(), which updates the model
 * first, then the state, and signals a new query last. followSearchResults() has to be called once
 * to start this.
 */
#include "feature/conversations/presentation/search/conversation_list_header_cubit.h"

#include "core/di/service_container.h"

static FoundEntry entryOf(const MessageSearchHit& hit)
{
    return {.interlocutor = hit.interlocutor,
        .conversationId = hit.conversationId,
        .messageId = hit.messageId,
        .senderId = hit.senderId,
        .time = hit.sentTime,
        .text = hit.content};
}

static FoundEntry entryOf(const ConversationSummary& summary)
{
    return {.interlocutor = summary.interlocutor,
        .conversationId = summary.conversationId,
        .time = summary.beginTime,
        .text = summary.contentPreview};
}

static std::vector<FoundEntry> entriesOf(const ListedConversations& /*conversations*/)
{
    return {}; // ConversationListCubit has the rows of found conversations
}

template <class Found>
static std::vector<FoundEntry> entriesOf(const std::shared_ptr<const QList<Found>>& found)
{
    std::vector<FoundEntry> entries;
    entries.reserve(size_t(found->size()));
    for (const Found& one : *found)
        entries.push_back(entryOf(one));
    return entries;
}

static ConversationListContent::Type contentOf(
    const std::optional<ConversationSearchResults>& results)
{
    using enum ConversationListContent::Type;
    // Must keep the order of the alternatives in the items variant, because index() selects the
    // entry. at() throws if an alternative has no entry here.
    static constexpr std::array kinds{FoundConversations, ConversationSummaries, MessageHits};
    if (!results)
        return AllConversations;
    if (results->status == ConversationSearchResults::Status::failed)
        return Error;
    if (results->status == ConversationSearchResults::Status::loading)
        return Loading;
    return results->count() == 0 ? NothingFound : kinds.at(results->items.index());
}

ConversationListHeaderCubit::ConversationListHeaderCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void ConversationListHeaderCubit::followSearchResults()
{
    m_results = services().resolve<ConversationSearchState>()->results.subscribe(
        [this](const auto& results) { show(results); });
}

void ConversationListHeaderCubit::show(const std::optional<ConversationSearchResults>& results)
{
    const auto content = contentOf(results);
    const bool hasEntries = content == ConversationListContent::ConversationSummaries
        || content == ConversationListContent::MessageHits;
    // The exchange stores the new query and returns the previous one. It is skipped when there are
    // no entries to show, so m_query stays the query of the entries in the model even while
    // another search is loading.
    const bool isNew = hasEntries && results->query != std::exchange(m_query, results->query);
    if (hasEntries) {
        // The model applies differences one by one, which is slow for many.
        static constexpr qsizetype maxSteps = 200;
        // Signed, as the list can shrink. Going from 20 entries to 250 gives 230, which is above
        // the limit, so the model is emptied first and filled in one go.
        const qsizetype difference = results->count() - qsizetype(m_entries.items().size());
        if (isNew || std::abs(difference) > maxSteps)
            m_entries.setItems({});
        m_entries.setItems(
            std::visit([](const auto& found) { return entriesOf(found); }, results->items));
    }
    // Comes after the model is filled, so a view that switches to the new content finds its
    // entries there.
    emit({.content = content, .searchText = results ? results->query.text : QString()});
    if (isNew)
        Q_EMIT found();
}
