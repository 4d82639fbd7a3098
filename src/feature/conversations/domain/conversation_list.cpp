#include "feature/conversations/domain/conversation_list.h"

#include "core/log/log.h"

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
    if (std::exchange(m_isFetching, true))
        co_return;
    const auto end = qScopeGuard([this] {
        m_isFetching = false;
        m_isFetched.set(true);
    });
    do {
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
    const LastConversationList before = co_await m_stored->readLocalLastConversations();
    const auto remote = co_await m_remote->fetchRemoteLastConversations();
    if (remote)
        co_await m_stored->reconcile(before, *remote);
    else
        logWarning(u"ConversationList: the last conversations can't be fetched"_s);
}

Subscription FetchConversationsOnUserChangeUseCase::operator()() const
{
    return client->authState.subscribe([list = list](QVAuthState state) {
        if (state == QVAuthState::authenticated)
            std::ignore = list->fetchForLogin();
    });
}

static Task<bool> tryToRemove(RemoveConversationUseCase use, Interlocutor interlocutor)
{
    const bool isOnlyHere = co_await use.stored->isUnwrittenGroup(interlocutor);
    const bool isSecondTry = co_await use.stored->isBeingRemoved(interlocutor);
    const QString newestKnownId = co_await use.stored->noteRemoval(interlocutor);
    if (isOnlyHere) {
        co_await use.stored->deleteConversationLocally(interlocutor, newestKnownId);
        co_return true;
    }
    const auto entry = co_await use.remote->removeLastConversationEntry(interlocutor);
    const auto* refusal = entry ? nullptr : entry.error().as<HttpFailure>();
    const bool isGone = entry || (isSecondTry && refusal && refusal->statusCode == 404);
    if (!isGone || !co_await use.remote->removeConversationHistory(interlocutor))
        co_return false;
    co_await use.stored->deleteConversationLocally(interlocutor, newestKnownId);
    co_return true;
}

Task<bool> RemoveConversationUseCase::operator()(
    this RemoveConversationUseCase self, Interlocutor interlocutor)
{
    try {
        if (co_await tryToRemove(self, interlocutor))
            co_return true;
    } catch (const DatabaseError&) { // such as a full disk, which the database tells
    }
    logWarning(u"RemoveConversationUseCase: a conversation is removed in part at best"_s);
    co_return false;
}
