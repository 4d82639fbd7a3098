/*
 * Manages the list of conversations in the local database: reads it with previews, adds groups,
 * deletes conversations and matches the list with the server's. A removal has several steps: it is
 * first marked in "begun_removal_entity", then the messages up to the id known at that time are
 * deleted, and the mark goes when nothing is left or when it is explicitly forgotten. The mark
 * holds a copy of the conversation's last message time and counts only while the two are equal.
 * Matching with the server respects these marks, so it doesn't interfere with a removal under way.
 */
#include "feature/conversations/domain/last_conversation_dao.h"

#include "core/database/tables/chat_tables.h"
#include "core/database/tables/conversation_tables.h"
#include "feature/conversations/infrastructure/last_conversation_rows.h"
#include "feature/conversations/infrastructure/listed_conversations.h"
#include "feature/conversations/infrastructure/message_rows.h"

#include <QHash>

LastConversationDao::LastConversationDao(std::shared_ptr<LocalDatabase> database)
    : m_database(std::move(database))
    , m_rows(std::make_shared<ListedConversationRows>())
{
}

WatchedQuery<ListedConversations> LastConversationDao::watchLastConversationsQuery()
{
    const TableNames tables{LastConversationEntityTable::name(), NewestMessageEntityTable::name(),
        SentMessageEntityTable::name()}; // a sent text in a preview can be replaced
    // The query shares ownership of the rows and doesn't use `this`, so it doesn't depend on the
    // lifetime of this object.
    return m_database->watch(
        tables, [rows = m_rows](SqlConnection& connection) { return rows->read(connection); });
}

// The result has one entry per interlocutor in the same order, null where there is no preview, so
// callers can match them by position.
Task<std::vector<std::optional<ConversationPreview>>> LastConversationDao::readPreviews(
    QList<Interlocutor> interlocutors)
{
    return m_database->read([interlocutors](SqlConnection& connection) {
        std::vector<std::optional<ConversationPreview>> previews;
        for (const Interlocutor& interlocutor : interlocutors)
            previews.push_back(readPreview(connection, interlocutor));
        return previews;
    });
}

static LastConversationList readAll(SqlConnection& connection)
{
    LastConversationList conversations;
    for (const auto& row : LastConversationEntityTable::select(connection)) {
        conversations.append({.conversationId = row.conversationId,
            .interlocutor = storedInterlocutor(row.interlocutorId, row.type),
            .lastMessageTime = row.lastMessageTime});
    }
    return conversations;
}

Task<LastConversationList> LastConversationDao::readLocalLastConversations()
{
    return m_database->read(readAll);
}

Task<bool> LastConversationDao::addGroup(QString id, QDateTime time)
{
    return m_database->writeWhenPossible([id, time](SqlConnection& connection) {
        // The conversation gets its own id with its first message.
        storeLastConversation(connection, {id, {id, InterlocutorType::conference}, time});
    });
}

// Copies the values from the listed conversation. If it isn't listed, the SELECT yields no row and
// no mark is made.
static void storeRemoval(SqlConnection& connection, const Interlocutor& interlocutor)
{
    connection.execute("INSERT OR REPLACE INTO begun_removal_entity "
                       "(created_at, interlocutor_id, last_message_time) SELECT "
                       "created_at, interlocutor_id, last_message_time "
                       "FROM last_conversation_entity WHERE interlocutor_id = ?",
        interlocutor.id);
}

// addGroup() stores a group's id as its conversation id too, so a group in which both are equal
// has had no message yet. The single argument is bound to both places through ?1.
Task<bool> LastConversationDao::isEmptyGroup(Interlocutor interlocutor)
{
    return m_database->read([interlocutor](SqlConnection& connection) {
        return connection
            .first<qint64>("SELECT 1 FROM last_conversation_entity WHERE interlocutor_id = ?1 "
                           "AND conversation_id = ?1 AND type = 'conference'",
                interlocutor.id)
            .has_value();
    });
}

// Deletes what is stored up to `newestKnownId`, or everything by default. With "0B" as the limit,
// the messages "0A" and "0B" go, while a newer "0C" that didn't come from the history service
// stays and keeps the conversation listed.
static void deleteConversation(SqlConnection& connection, const Interlocutor& interlocutor,
    const QString& newestKnownId = QStringLiteral("~")) // sorts after all ids
{
    const QString& id = interlocutor.id;
    const QByteArray byId = "WHERE interlocutor_id = ?";
    const QByteArray known = byId + " AND message_id <= ?";
    // Finds the attachments through "read_message_entity", so it must run before the rows of that
    // table are removed.
    AttachmentEntityTable::remove(connection,
        "WHERE message_id IN (SELECT message_id FROM read_message_entity " + known + ')', id,
        newestKnownId);
    ReadMessageEntityTable::remove(connection, known, id, newestKnownId);
    WholeHistoryEntityTable::remove(connection, "WHERE interlocutor = ?", interlocutor);
    // Also deletes messages from the history service (sequence number -1): they are old, even if
    // they were stored after the removal began.
    removeMessages(
        connection, interlocutor, "(sequence_number = -1 OR message_id <= ?)", newestKnownId);
    // A preview means that newer messages are left. The mark is then renewed with the current last
    // message time, as an older time would no longer match.
    if (readPreview(connection, interlocutor))
        return storeRemoval(connection, interlocutor); // the server may not list new messages yet
    LastConversationEntityTable::remove(connection, byId, id);
    BegunRemovalEntityTable::remove(connection, byId, id);
}

Task<> LastConversationDao::deleteConversationLocally(
    Interlocutor interlocutor, QString newestKnownId)
{
    return m_database->write([=](SqlConnection& connection) {
        deleteConversation(connection, interlocutor, newestKnownId);
    });
}

// The join needs equal times. If the mark was made at 10:00 and the conversation's time moves to
// 10:05, no row is found and the removal no longer counts.
static bool isBeingRemovedIn(SqlConnection& connection, const Interlocutor& interlocutor)
{
    return connection
        .first<qint64>("SELECT 1 FROM begun_removal_entity JOIN last_conversation_entity "
                       "USING (interlocutor_id, last_message_time) WHERE interlocutor_id = ?",
            interlocutor.id)
        .has_value();
}

// Returns the limit to pass to deleteConversationLocally() later. The mark and the id are taken in
// one write, so no other write can store a message between them. The id is the newest of all
// conversations, which works as a limit because the deletion also filters by interlocutor.
Task<QString> LastConversationDao::beginRemoval(Interlocutor interlocutor)
{
    return m_database->write([interlocutor](SqlConnection& connection) {
        storeRemoval(connection, interlocutor);
        return newestMessageId(connection).value_or(QStringLiteral(""));
    });
}

Task<bool> LastConversationDao::isBeingRemoved(Interlocutor interlocutor)
{
    return m_database->read([interlocutor](SqlConnection& connection) {
        return isBeingRemovedIn(connection, interlocutor);
    });
}

// Drops only the mark; the conversation and its messages stay.
Task<> LastConversationDao::forgetRemoval(Interlocutor interlocutor)
{
    return m_database->write([interlocutor](SqlConnection& connection) {
        BegunRemovalEntityTable::remove(connection, "WHERE interlocutor_id = ?", interlocutor.id);
    });
}

// The key is the id without the type. If an id occurs twice, the later entry wins.
static QHash<QString, LastConversation> byInterlocutor(const LastConversationList& conversations)
{
    QHash<QString, LastConversation> found;
    for (const LastConversation& conversation : conversations)
        found.insert(conversation.interlocutor.id, conversation);
    return found;
}

// Compares three states: `before` as the caller knew it, the rows stored now, and the server's
// list in `remote`. What changed locally since `before` wins over the server's answer, which may
// not know of it yet.
Task<> LastConversationDao::reconcile(LastConversationList before, LastConversationList remote)
{
    return m_database->write([before, remote](SqlConnection& connection) {
        const auto known = byInterlocutor(before);
        const auto stored = byInterlocutor(readAll(connection));
        const auto listed = byInterlocutor(remote);
        // A conversation with a user is deleted if the server doesn't list it, but only if its row
        // still equals the one in `before`. A row that changed meanwhile, for instance through a
        // new message, is kept. One that is already gone compares as an empty value and is skipped
        // too.
        for (const LastConversation& conversation : before) {
            const Interlocutor& interlocutor = conversation.interlocutor;
            // The server doesn't list groups without messages.
            const bool isStale = interlocutor.type == InterlocutorType::user
                && !listed.contains(interlocutor.id)
                && stored.value(interlocutor.id) == conversation
                && !isBeingRemovedIn(connection, interlocutor);
            if (isStale)
                deleteConversation(connection, interlocutor);
        }
        // `stored` was read before the deletions above, but that does no harm: they concern only
        // ids that the server doesn't list, and this loop only those it does.
        for (const LastConversation& conversation : remote) {
            const QString& id = conversation.interlocutor.id;
            // Known before but no longer stored means deleted in the meantime, so it isn't added
            // again. If `before` has A and B, only A is stored and the server lists A, B and C,
            // then C is added and B stays away.
            const bool isRemoved = known.contains(id) && !stored.contains(id);
            if (!isRemoved && stored.value(id) != conversation)
                storeLastConversation(connection, conversation);
        }
    });
}
