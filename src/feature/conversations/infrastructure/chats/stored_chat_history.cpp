/*
 * Fetches pages of a conversation's history from the server and stores their messages beside a row
 * that tells how far back the stored history reaches without a gap. fetchNewest() gets the newest
 * page and fetchPageBefore() goes back from a given message; refreshNewest(), fetchOlder() and
 * fetchSince() are built on these two, while extendWith() stores a part that the caller already
 * has. A conversation is followed only during the connection over which its newest page came, so a
 * change of the connection's number empties m_followed.
 */
#include "feature/conversations/infrastructure/chats/stored_chat_history.h"

#include "core/log/log.h"
#include "core/messaging/session_failures.h"
#include "feature/conversations/infrastructure/chats/try_to_write.h"
#include "feature/conversations/infrastructure/chats/whole_history.h"
#include "feature/conversations/infrastructure/message_rows.h"

// The type is part of the key, so that equal ids of different types stay apart: type 1 with id 25
// gives 1/25.
static QString keyOf(const Interlocutor& interlocutor)
{
    return QString::number(int(interlocutor.type)) + u'/' + interlocutor.id;
}

// Returns false if the page can't be stored. Doesn't throw, because only this page is affected.
template <class Change>
static Task<bool> tryToStore(std::shared_ptr<LocalDatabase> database, Change change)
{
    // tryToWrite() returns false for the other kinds of DatabaseError and throws the kind
    // "failed", so only that one is logged here.
    try {
        co_return co_await tryToWrite(std::move(database), std::move(change));
    } catch (const DatabaseError& error) {
        logError(QStringLiteral("A page can't be stored"), error);
        co_return false;
    }
}

StoredChatHistory::StoredChatHistory(std::shared_ptr<LiveConnection> connection,
    std::shared_ptr<LocalDatabase> database, std::shared_ptr<ConversationHistoryRepository> service)
    : m_connection(std::move(connection))
    , m_database(std::move(database))
    , m_service(std::move(service))
{
    // subscribe() also calls this function at once. The database may still mark conversations as
    // followed from the program's last run.
    m_connections = m_connection->number.subscribe([this](int) {
        // What is followed is recorded twice, in this set and by a null newest id in the database,
        // and both must end together. A row that stayed null would not be joined with the next
        // newest page, and its older part would have to be fetched again.
        m_followed.clear();
        std::ignore = m_database->writeWhenPossible(endFollowing);
    });
}

Task<std::optional<WholeHistoryEntityData>> StoredChatHistory::wholeHistory(
    Interlocutor interlocutor)
{
    // This isn't a coroutine, so its parameter ends when it returns. The lambda therefore keeps a
    // copy.
    return m_database->read(
        [=](SqlConnection& connection) { return wholeHistoryOf(connection, interlocutor); });
}

bool StoredChatHistory::isFollowed(const Interlocutor& interlocutor) const
{
    return m_followed.contains(keyOf(interlocutor));
}

Task<ApiResult<>> StoredChatHistory::refreshNewest(Interlocutor interlocutor)
{
    // A conversation that was removed on this device has no stored history: it is fetched again.
    if (isFollowed(interlocutor) && co_await wholeHistory(interlocutor))
        co_return {};
    // The key contains the connection's number: a request over an earlier connection may hang, and
    // would miss newer messages.
    const auto page = co_await m_newestPages.ask(
        keyOf(interlocutor) + u'/' + QString::number(m_connection->number.value()),
        [=, this] { return fetchNewest(interlocutor); });
    co_return page.withoutValue();
}

Task<ApiResult<LastMessagesResult>> StoredChatHistory::fetchNewest(Interlocutor interlocutor)
{
    // Taken before the request, so that a change of connection during it is noticed below. With 0,
    // there is no connection, and the page doesn't make the conversation followed.
    const int connection = m_connection->number.value();
    const ApiResult<LastMessagesResult> page = co_await m_service->fetchLastMessages(interlocutor);
    if (!page)
        co_return page;

    const auto isSameConnection
        = [&] { return connection != 0 && connection == m_connection->number.value(); };
    const bool wasFollowed = isFollowed(interlocutor);
    const bool isFollowed = isSameConnection();
    bool mustFetchOlder = false;
    // A followed row has no newest id, so storeNewestPage() would see no overlap and move the
    // oldest id up to this page, giving up the older ones. That is why a followed conversation
    // gets just its missing messages here.
    const bool isStored = co_await tryToStore(m_database, [&](SqlConnection& transaction) {
        // If the conversation was removed during the request, its stored history begins again with
        // this page.
        if (wasFollowed && wholeHistoryOf(transaction, interlocutor))
            insertMissingMessages(transaction, page->messages);
        else
            storeNewestPage(transaction, interlocutor, *page, isFollowed);
        mustFetchOlder = needsOlderPage(transaction, interlocutor, *page);
    });
    if (!isStored)
        co_return FileStorageFailure();
    // Asked again because the connection may have changed while the page was being stored. The set
    // was emptied then and must not get this key back.
    if (isSameConnection())
        m_followed.insert(keyOf(interlocutor));
    // needsOlderPage() is true only if the page has an oldest message, so the dereference is
    // valid. A failure is ignored, as the newest page is already stored.
    if (mustFetchOlder)
        std::ignore = co_await fetchTextBefore(interlocutor, *page->oldest);
    // Published after the writes, because StoredPendingTexts then searches the database for its
    // texts.
    m_newestStored.publish(interlocutor);
    co_return page;
}

// Returns true if older history remains. If the page before 50 is empty and its oldest is 40, the
// loop asks for the page before 40, so that the caller gets messages unless the beginning is
// reached.
Task<ApiResult<bool>> StoredChatHistory::fetchTextBefore(
    Interlocutor interlocutor, HistoryReference reference)
{
    while (true) {
        const ApiResult<LastMessagesResult> page
            = co_await fetchPageBefore(interlocutor, reference);
        if (!page)
            co_return page.error();
        if (!page->oldest || !page->messages.isEmpty())
            co_return page->oldest.has_value();
        reference = *page->oldest;
    }
}

Task<ApiResult<LastMessagesResult>> StoredChatHistory::fetchPageBefore(
    Interlocutor interlocutor, HistoryReference reference)
{
    ApiResult<LastMessagesResult> page
        = co_await m_service->fetchLastMessages(interlocutor, reference);
    if (!page)
        co_return page;
    const bool isStored
        = co_await tryToStore(m_database, [=, page = *page](SqlConnection& transaction) {
              storeOlderPage(transaction, interlocutor, reference, page);
          });
    // A page that can't be stored counts as a failure, which also ends the loops of
    // fetchTextBefore() and fetchSince().
    if (!isStored)
        co_return FileStorageFailure();
    co_return page;
}

Task<ApiResult<bool>> StoredChatHistory::fetchOlder(Interlocutor interlocutor)
{
    const auto whole = co_await wholeHistory(interlocutor);
    // Without a row there is no message to go back from, so the newest page comes first. The
    // result is true even if that page reaches the beginning; the next call finds this in the row
    // and returns false.
    if (!whole) {
        const ApiResult<> newest = co_await refreshNewest(interlocutor);
        co_return newest.mapValue([] { return true; });
    }
    if (whole->oldestMessageId.isEmpty())
        co_return false;

    co_return co_await fetchTextBefore(
        interlocutor, {whole->oldestMessageId, whole->oldestConversationId});
}

// Fetches stored pages again, too: they may lack a sent text whose acknowledgement was lost.
Task<ApiResult<>> StoredChatHistory::fetchSince(
    Interlocutor interlocutor, QString messageId, QDateTime time)
{
    // refreshNewest() won't do here: it skips the request for a followed conversation and may join
    // one that began earlier.
    ApiResult<LastMessagesResult> page = co_await fetchNewest(interlocutor);
    const auto isLast = [&] {
        if (!page->oldest)
            return true;
        // With messageId 50, a page whose oldest is 60 isn't the last, but one whose oldest is 45
        // is. The time is compared only if no id is known, and an empty page then can't end the
        // search.
        if (!messageId.isEmpty())
            return page->oldest->messageId <= messageId;
        return !page->messages.empty() && chatMessage(page->messages.front()).timestamp < time;
    };
    while (page && !isLast())
        page = co_await fetchPageBefore(interlocutor, *page->oldest);
    co_return page.withoutValue();
}

Task<bool> StoredChatHistory::extendWith(Interlocutor interlocutor, LastMessagesResult part)
{
    bool isAdjacent = false;
    const bool isStored = co_await tryToStore(m_database, [&](SqlConnection& transaction) {
        isAdjacent = storeIfAdjacent(transaction, interlocutor, part);
    });
    // isAdjacent may have been set before the write failed, so both are needed.
    co_return isStored&& isAdjacent;
}
