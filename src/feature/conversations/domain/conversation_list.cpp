/*
 * Keeps the published conversation list in step with a database query and updates that database
 * from the server. Fetched entries don't go straight to the listeners: reconcile() stores them,
 * and the watched query publishes the result. A removal asks the server first and deletes from the
 * database last; a mark in the database tells a later attempt that it is a retry.
 */
#include "feature/conversations/domain/conversation_list.h"

#include "core/api/settled.h"

#include <QScopeGuard>

using namespace Qt::StringLiterals;

ConversationList::ConversationList(std::shared_ptr<LastConversationDao> stored,
    std::shared_ptr<ConversationHistoryRepository> remote)
    : m_stored(std::move(stored))
    , m_remote(std::move(remote))
{
    m_query = m_stored->watchLastConversationsQuery().subscribe(
        [this](const ListedConversations& found) { m_conversations.set(found); });
}

Task<> ConversationList::fetchLastConversations()
{
    // A second caller returns at once and doesn't wait for the running update. A login isn't lost
    // by this, because fetchForLogin() sets m_isOutdated first and the running loop then does
    // another round.
    if (std::exchange(m_isFetching, true))
        co_return;
    const auto end = qScopeGuard([this] {
        m_isFetching = false;
        m_isFetched.set(true);
    });
    do {
        // Cleared before the fetch: a login during the wait sets it again, and clearing it
        // afterwards would lose that login.
        m_isOutdated = false;
        co_await fetchOnce();
    } while (m_isOutdated);
}

Task<> ConversationList::fetchForLogin()
{
    m_isOutdated = true;
    return fetchLastConversations();
}

Task<> ConversationList::fetchOnce()
{
    // Must be read before the request. A later copy would already contain the changes made
    // meanwhile, and reconcile() couldn't recognize them.
    const LastConversationList before = co_await m_stored->readLocalLastConversations();
    const auto remote = co_await m_remote->fetchRemoteLastConversations();
    if (remote)
        co_await m_stored->reconcile(before, *remote);
    else
        logError(u"The last conversations can't be fetched"_s, *remote.error().error);
}

Subscription FetchConversationsOnUserChangeUseCase::operator()() const
{
    return client->live.number.subscribe([list = list](int connection) {
        if (connection != 0)
            std::ignore = list->fetchForLogin();
    });
}

static Task<ApiResult<>> tryToRemove(RemoveConversationUseCase use, Interlocutor interlocutor)
{
    const bool isOnlyLocal = co_await use.stored->isEmptyGroup(interlocutor);
    // Must come before beginRemoval(), which sets the mark and would make a first attempt look
    // like a retry.
    const bool isRetry = co_await use.stored->isBeingRemoved(interlocutor);
    const QString newestKnownId = co_await use.stored->beginRemoval(interlocutor);
    if (isOnlyLocal) {
        co_await use.stored->deleteConversationLocally(interlocutor, newestKnownId);
        co_return {};
    }
    const auto entry = co_await use.remote->removeLastConversationEntry(interlocutor);
    const auto* refusal = entry ? nullptr : entry.error().as<HttpFailure>();
    const bool isMissing = refusal && refusal->statusCode == 404;
    // The mark goes only if a first attempt surely changed nothing. After a 404 it stays: the
    // first attempt fails, but a second 404 counts as gone and the history is removed next.
    if (!entry && !isMissing && !isRetry && !entry.error().mayHaveHappened)
        co_await use.stored->forgetRemoval(interlocutor);
    const bool isGone = entry || (isRetry && isMissing);
    if (!isGone)
        co_return entry;
    const auto history = co_await use.remote->removeConversationHistory(interlocutor);
    if (history)
        co_await use.stored->deleteConversationLocally(interlocutor, newestKnownId);
    co_return history;
}

Task<bool> RemoveConversationUseCase::operator()(
    this RemoveConversationUseCase self, Interlocutor interlocutor)
{
    const ApiResult<> removed = co_await settled(
        tryToRemove(self, interlocutor), "Error occurred when removing conversation");
    if (removed)
        logInfo(u"Successfully removed conversation"_s);
    co_return removed.has_value();
}
