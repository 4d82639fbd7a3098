/*
 * Builds the rows of the conversation list and keeps them current. Conversations come from the
 * full list or, while a filter is set, from search results; both go through show, which sets
 * m_conversations, loads details, fills the model and requests histories. Scrolling and changed
 * details update only the rows in or near view. startConversationList must run before the other
 * operations, because it resolves the services they use.
 */
#include "feature/conversations/presentation/conversation_list_cubit.h"

#include "core/di/service_container.h"

// The number of rows before and after the visible ones whose details are loaded in advance.
static constexpr int readyRows = 20;
// Limits how many history requests run at once; each one that ends makes room for the next.
static constexpr int maxFetches = 4;

ConversationListCubit::ConversationListCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void ConversationListCubit::startConversationList()
{
    m_list = services().resolve<ConversationList>();
    m_stored = services().resolve<LastConversationDao>();
    m_history = services().resolve<ChatHistory>();
    m_connection = services().resolve<LiveConnection>();
    m_connections = m_connection->number.subscribe([this](int) {
        // Messages may have arrived while there was no connection, so each conversation may be
        // requested again. m_fetching isn't reset, because the callbacks of running requests still
        // count it down.
        m_requested.clear();
        if (m_conversations)
            fetchHistories();
    });
    // The details and calls must exist before the conversations are subscribed to below, since
    // showing rows reads both.
    m_details.emplace(services().resolve<InterlocutorProfiles>(),
        services().resolve<ConferenceInfoLocalRepository>(), [this] { showDetailsSoon(); });
    m_calls = services().resolve<ConversationCalls>();
    m_callChanges = m_calls->running.subscribe([this](const auto&) { showDetailsSoon(); });
    m_changes = m_list->conversations.subscribe([this](const auto& conversations) {
        // While a filter is set, changes of the full list don't replace the filtered rows.
        // showResults takes the current list when the filter ends.
        if (conversations && !m_filter)
            show(conversations);
    });
    m_results = services().resolve<ConversationSearchState>()->results.subscribe(
        [this](const auto& results) { showResults(results); });
    m_fetched = m_list->isFetched.subscribe([this](bool isFetched) {
        change([&](auto& next) { next.isLoading = next.isEmpty && !isFetched; });
    });
}

// Results of another kind don't change the rows, because the list is hidden then.
void ConversationListCubit::showResults(const std::optional<ConversationSearchResults>& results)
{
    const auto* filtered = results ? std::get_if<ListedConversations>(&results->items) : nullptr;
    // An empty list of matches is still a filter result; only a null list isn't.
    const bool isFiltered = filtered && *filtered;
    if (results && !isFiltered)
        return;
    const auto filter = isFiltered ? std::optional(results->query) : std::nullopt;
    // Stores the new filter and compares it with the former one. New results for the same query
    // keep the rows, so the model can update them.
    const bool isNew = std::exchange(m_filter, filter) != filter;
    if (isNew)
        m_model.setItems({}); // comparing the old rows with the new ones would be slow
    // When the filter has just ended, the full list returns. If there was none before, nothing is
    // shown again.
    if (isFiltered)
        show(*filtered);
    else if (const auto& all = m_list->conversations.value(); isNew && all)
        show(all);
    if (isNew)
        Q_EMIT filterChanged();
}

void ConversationListCubit::show(const ListedConversations& conversations)
{
    // Comes first, because the calls below read m_conversations. Details are updated before the
    // rows are built, so that the rows already contain the previews at hand.
    m_conversations = conversations;
    updateDetails();
    showList();
    fetchHistories();
}

void ConversationListCubit::refreshConversationList()
{
    m_requested.clear(); // some requests may have failed
    std::ignore = m_list->fetchLastConversations();
}

void ConversationListCubit::showRows(int first, int last)
{
    // The same range again causes no work. A range that is reported before the conversations
    // arrive is kept, and show uses it later.
    const bool isNew = first != m_first || last != m_last;
    m_first = first;
    m_last = last;
    if (!isNew || !m_conversations)
        return;
    updateDetails();
    showDetails();
    fetchHistories();
}

// Returns the visible rows and up to `margin` rows on either side. Rows 30 to 39 of 100 with a
// margin of 20 give 10 to 59. m_conversations must not be null.
std::span<const ListedConversation> ConversationListCubit::inView(int margin) const
{
    const int count = int(m_conversations->size());
    const int first = std::clamp(m_first - margin, 0, count);
    // m_last is inclusive, hence the 1. The lower limit `first` prevents a negative length when
    // the list has become shorter: rows 50 to 60 of a list of 30 give an empty span. The initial
    // range 0 to -1 is empty too, but a margin of 20 adds the first 20 rows.
    const int end = std::clamp(m_last + 1 + margin, first, count);
    return std::span(*m_conversations).subspan(size_t(first), size_t(end - first));
}

void ConversationListCubit::updateDetails()
{
    QList<Interlocutor> ready;
    for (const ListedConversation& conversation : inView(readyRows))
        ready.append(conversation.interlocutor);
    // Must precede setPreview, which follows a sender only for rows that are followed.
    m_details->follow(ready);

    QList<Interlocutor> further;
    for (const ListedConversation& conversation : inView(readyRows)) {
        // A stored time of 0 means that there is no message to read, so the missing preview is set
        // at once. The other rows without a preview are read from the database together.
        if (conversation.preview || conversation.storedMessageTime == 0)
            m_details->setPreview(conversation.interlocutor.id, conversation.preview);
        else
            further.append(conversation.interlocutor);
    }
    if (further.isEmpty())
        return;
    // The previews are matched by position, so the result needs one entry for each requested
    // conversation, in the same order. The list may have changed by then, hence the copied
    // interlocutors and the storing by id.
    deliver(m_stored->readPreviews(further), this, [this, further](const auto& previews) {
        for (qsizetype i = 0; i < further.size(); ++i)
            m_details->setPreview(further[i].id, previews[size_t(i)]);
        showDetails();
    });
}

ConversationRow ConversationListCubit::rowOf(const ListedConversation& conversation) const
{
    return {.interlocutor = conversation.interlocutor,
        .seconds = conversation.time(),
        .isUnread = conversation.isUnread,
        .details = m_details->of(conversation.interlocutor.id),
        .call = m_calls->with(conversation.interlocutor)};
}

void ConversationListCubit::showList()
{
    std::vector<ConversationRow> rows;
    rows.reserve(m_conversations->size());
    for (const ListedConversation& conversation : *m_conversations)
        rows.push_back(rowOf(conversation));
    m_model.setItems(std::move(rows));
    // A filter without matches doesn't count as an empty list, so the state says neither empty nor
    // loading.
    const bool isEmpty = !m_filter && m_conversations->empty();
    emit({.isLoading = isEmpty && !m_list->isFetched.value(), .isEmpty = isEmpty});
}

void ConversationListCubit::showDetails()
{
    // Cleared before the rows are read, so a change from now on queues another update.
    m_isShowPending = false;
    if (!m_conversations)
        return;
    const auto changed = inView(readyRows);
    // The span points into m_conversations, so the distance is the index of its first row. The
    // model has the same order, because showList fills it from the same list.
    int row = int(changed.data() - m_conversations->data());
    for (const ListedConversation& conversation : changed)
        m_model.setItem(row++, rowOf(conversation));
}

void ConversationListCubit::showDetailsSoon()
{
    // Several changes before the event loop runs cause one update. The delay also lets
    // ConversationDetails::follow finish, since listeners may report values during it.
    if (!std::exchange(m_isShowPending, true))
        QMetaObject::invokeMethod(this, &ConversationListCubit::showDetails, Qt::QueuedConnection);
}

// Fetches the history of visible conversations that may have newer messages than the stored ones.
// Times are whole seconds, so a newer message can have the same time. Rows that are scrolled away
// before their request is sent are skipped.
void ConversationListCubit::fetchHistories()
{
    if (!m_connection->isConnected())
        return; // each new connection calls this function again
    for (const ListedConversation& conversation : inView(0)) {
        const QString& id = conversation.interlocutor.id;
        // With the last message at 100 and the stored one at 90 or 100, a request is made and 100
        // is remembered. The next scan skips the row until a different time is listed or
        // m_requested is cleared, so a failed request isn't repeated endlessly.
        const bool isNeeded = conversation.lastMessageTime >= conversation.storedMessageTime
            && m_requested.value(id) != conversation.lastMessageTime;
        if (!isNeeded)
            continue;
        // The remaining rows aren't queued. The callback below scans again, with the rows that are
        // visible then.
        if (m_fetching == maxFetches)
            return;
        ++m_fetching;
        // Recorded before the request starts, so that a scan during the request doesn't send it
        // twice.
        m_requested[id] = conversation.lastMessageTime;
        deliver(
            m_history->refreshNewest(conversation.interlocutor), this, [this](const ApiResult<>&) {
                --m_fetching;
                fetchHistories();
            });
    }
}
