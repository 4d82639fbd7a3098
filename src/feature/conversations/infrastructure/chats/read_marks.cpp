/*
 * Stores read marks and sends the user's own to the server. markConversationRead() writes the mark
 * together with an unsent entry, which stays until a pong confirms it, so that sendUnsent() can
 * repeat it on a later connection. m_sent and m_sentBeforePing follow the marks of the current
 * connection from sending to confirmation. Marks that come in through the tracker go to store(),
 * which creates no unsent entry.
 */
#include "feature/conversations/domain/read_marks.h"

#include "feature/conversations/infrastructure/chats/read_mark_rows.h"
#include "feature/conversations/infrastructure/chats/try_to_write.h"

ReadMarks::ReadMarks(std::shared_ptr<LiveConnection> connection, std::shared_ptr<QVClient> client,
    std::shared_ptr<MessageAckTracker> tracker, std::shared_ptr<LocalDatabase> database)
    : m_connection(std::move(connection))
    , m_client(std::move(client))
    , m_tracker(std::move(tracker))
    , m_database(std::move(database))
{
}

std::optional<QString> ReadMarks::ownNumber() const
{
    const auto& user = m_client->signedInUser.value();
    return user ? std::optional(QString::number(user->number)) : std::nullopt;
}

Task<> ReadMarks::markConversationRead(Interlocutor interlocutor, QString messageId)
{
    const auto reader = ownNumber();
    if (!reader)
        co_return;
    const UnsentReadMarkEntityData unsent{
        .createdAt = {}, .interlocutor = interlocutor, .messageId = messageId};
    // Captures by value, because the postponed write below isn't awaited and may run after this
    // coroutine has ended.
    const auto store = [=](SqlConnection& transaction) {
        // A mark that isn't newer changes nothing and creates no unsent entry, so reading old
        // messages again sends nothing.
        if (!storeReadMarker(transaction, {*reader, interlocutor, messageId, {}}))
            return false;
        markMessagesRead(transaction, interlocutor, messageId);
        UnsentReadMarkEntityTable::insert(transaction, unsent, OnConflict::replace);
        return true;
    };
    bool isNew = true; // stays true if the disk is full
    if (!co_await tryToWrite(
            m_database, [&](SqlConnection& transaction) { isNew = store(transaction); }))
        std::ignore = m_database->writeWhenPossible(store);
    // Connection number 0 means that there is no connection. The unsent entry then waits for
    // sendUnsent().
    if (!isNew || m_connection->number.value() == 0)
        co_return;
    m_tracker->sendMessageRead(messageId, interlocutor);
    m_sent.push_back(unsent);
}

Subscription ReadMarks::followReadMarkers()
{
    return m_tracker->readMarkers.subscribe(
        [this](const MessageReadMarker& marker) { std::ignore = store(marker); });
}

Subscription ReadMarks::followForwardedReads()
{
    return m_tracker->forwardedReads.subscribe([this](const ForwardedReadNotice& notice) {
        if (const auto reader = ownNumber())
            std::ignore = store({*reader, notice.interlocutor, notice.messageId, {}});
    });
}

// A message that arrives after its read mark is stored as read.
Task<> ReadMarks::store(MessageReadMarker marker)
{
    // Only the user's own marker flags incoming messages as read; other readers' markers are just
    // stored. When nobody is signed in, no marker counts as own.
    const bool isOwn = marker.reader == ownNumber();
    co_await m_database->writeWhenPossible([=](SqlConnection& transaction) {
        if (storeReadMarker(transaction, marker) && isOwn)
            markMessagesRead(transaction, marker.interlocutor, marker.messageId);
    });
}

// The server doesn't acknowledge marks. But it replies to packets in order, so the reply to a ping
// confirms the marks sent before the ping.
Subscription ReadMarks::sendWhenConnected()
{
    const auto connections = m_connection->number.subscribe([this](int connection) {
        // A pong on the new connection says nothing about marks sent on the old one. Their entries
        // are still in the database, so sendUnsent() sends them again.
        m_sent.clear();
        m_sentBeforePing.clear();
        if (connection != 0)
            std::ignore = sendUnsent();
    });
    const auto pings = m_client->pingPongState.subscribe([this](QVPingPongState state) {
        // If marks A and B are sent, then the ping, then C, the pong confirms only A and B. C
        // stays in m_sent until the next ping.
        if (state == QVPingPongState::pingSent)
            m_sentBeforePing = std::exchange(m_sent, {});
        else if (state == QVPingPongState::pongReceived)
            std::ignore = forget(std::exchange(m_sentBeforePing, {}));
    });
    return {connections, pings};
}

Task<> ReadMarks::sendUnsent()
{
    const int connection = m_connection->number.value();
    const auto unsent = co_await m_database->read(
        [](SqlConnection& database) { return UnsentReadMarkEntityTable::select(database); });
    // The connection changed during the read. A new connection starts its own sendUnsent(), so
    // going on here would send the marks twice.
    if (connection != m_connection->number.value())
        co_return;
    for (const UnsentReadMarkEntityData& mark : unsent) {
        m_tracker->sendMessageRead(mark.messageId, mark.interlocutor);
        m_sent.push_back(mark);
    }
}

Task<> ReadMarks::forget(UnsentMarks marks)
{
    if (marks.empty())
        co_return;
    co_await m_database->writeWhenPossible([&](SqlConnection& transaction) {
        for (const UnsentReadMarkEntityData& mark : marks) {
            // The message id is compared too, so that a newer mark in the same chat survives: a
            // pong for "m5" doesn't remove an entry for "m7".
            UnsentReadMarkEntityTable::remove(transaction,
                "WHERE interlocutor = ? AND message_id = ?", mark.interlocutor, mark.messageId);
        }
    });
}
