/*
 * Maps chat messages to rows and back. Received and sent messages have separate tables, and their
 * attachments share a third one, linked by message id. There are two ways to store: insertMessage
 * replaces an existing row, while insertMissingMessages leaves it as it is. Conditions from
 * incomingFrom and sentTo pick the rows of one interlocutor, and removal uses them to clear
 * messages, attachments and the newest-message entry together.
 */
#include "feature/conversations/infrastructure/message_rows.h"

#include "core/database/tables/conversation_tables.h"
#include "feature/conversations/infrastructure/last_conversation_rows.h"

// The condition has one parameter, the interlocutor's id. A group message has a sender too, so
// without the check for NULL it would also show up in the conversation with that person.
QByteArray incomingFrom(const Interlocutor& interlocutor)
{
    return interlocutor.type == InterlocutorType::user ? "sender = ? AND conference_id IS NULL"
                                                       : "conference_id = ?";
}

// Counterpart of incomingFrom for the table of sent messages, likewise with the id as its one
// parameter.
QByteArray sentTo(const Interlocutor& interlocutor)
{
    return interlocutor.type == InterlocutorType::user ? "receiver = ? AND conference_id IS NULL"
                                                       : "conference_id = ?";
}

std::optional<QString> newestMessageId(SqlConnection& connection)
{
    const auto newestIn = [&](const QByteArray& table) {
        return connection.first<QString>(
            "SELECT message_id FROM " + table + " ORDER BY message_id DESC LIMIT 1");
    };
    // An empty table has no id, which compares as the oldest.
    return std::max(newestIn("incoming_message_entity"), newestIn("sent_message_entity"));
}

// Spreads an interlocutor over two nullable columns: called once for each type, it fills the
// matching column and leaves the other null.
static std::optional<QString> idOf(const Interlocutor& interlocutor, InterlocutorType type)
{
    return interlocutor.type == type ? std::optional(interlocutor.id) : std::nullopt;
}

// The sender is stored for group messages as well, so conferenceId alone tells which kind of
// conversation the row belongs to.
IncomingMessageEntityCompanion incomingMessageToCompanion(const IncomingChatMessage& message)
{
    return {
        .message = message.text,
        .sequenceNumber = message.sequenceNumber,
        .sender = message.sender,
        .conversationId = message.conversationId,
        .messageId = message.messageId,
        .timestamp = message.timestamp,
        .conferenceId = idOf(message.interlocutor, InterlocutorType::conference),
        .isRead = message.isRead,
    };
}

SentMessageEntityCompanion sentMessageToCompanion(const SentChatMessage& message)
{
    // Exactly one of receiver and conferenceId is set, which commonPart relies on when it reads
    // the row.
    return {
        .message = message.text,
        .sequenceNumber = message.sequenceNumber,
        .receiver = idOf(message.interlocutor, InterlocutorType::user),
        .conferenceId = idOf(message.interlocutor, InterlocutorType::conference),
        .conversationId = message.conversationId,
        .messageId = message.messageId,
        .timestamp = message.timestamp,
    };
}

template <class Row>
static ChatMessage commonPart(
    const Row& row, const std::optional<QString>& person, QList<MessageAttachment> attachments)
{
    // One of the two must be there, because the code below dereferences person when there is no
    // group. The group goes first: a received group message has both, and its person is merely the
    // sender.
    if (!row.conferenceId && !person) {
        throw DatabaseError(
            DatabaseError::Kind::failed, QStringLiteral("A stored message has no receiver"));
    }
    return {
        .interlocutor = row.conferenceId
            ? Interlocutor{.id = *row.conferenceId, .type = InterlocutorType::conference}
            : Interlocutor{.id = *person, .type = InterlocutorType::user},
        .text = row.message,
        .sequenceNumber = row.sequenceNumber,
        .conversationId = row.conversationId,
        .messageId = row.messageId,
        .timestamp = row.timestamp,
        .attachments = std::move(attachments),
    };
}

static StoredChatMessage toMessage(
    const IncomingMessageEntityData& row, QList<MessageAttachment> attachments)
{
    return IncomingChatMessage{
        commonPart(row, row.sender, std::move(attachments)), row.sender, row.isRead};
}

static StoredChatMessage toMessage(
    const SentMessageEntityData& row, QList<MessageAttachment> attachments)
{
    return SentChatMessage{commonPart(row, row.receiver, std::move(attachments))};
}

// Rows keep their order, and each gets the attachments with its message id. A row without
// attachments gets an empty list, and attachments of messages that aren't among the rows are
// ignored.
template <class Row>
std::vector<StoredChatMessage> toMessages(
    const std::vector<Row>& rows, const std::vector<AttachmentEntityData>& attachments)
{
    // Grouping the attachments first means that each row needs one lookup instead of a search
    // through all attachments.
    QHash<QString, QList<MessageAttachment>> byMessage;
    for (const AttachmentEntityData& attachment : attachments)
        byMessage[attachment.messageId].append({attachment.link, attachment.peekType});
    std::vector<StoredChatMessage> messages;
    messages.reserve(rows.size());
    for (const Row& row : rows)
        messages.push_back(toMessage(row, byMessage.value(row.messageId)));
    return messages;
}

// The template is defined in this source file, so other files can link only to the row types
// instantiated here.
template std::vector<StoredChatMessage> toMessages(
    const std::vector<IncomingMessageEntityData>&, const std::vector<AttachmentEntityData>&);
template std::vector<StoredChatMessage> toMessages(
    const std::vector<SentMessageEntityData>&, const std::vector<AttachmentEntityData>&);

// Replacing on conflict lets a message be stored again without an error from attachments that are
// already there.
void insertAttachments(SqlConnection& connection, const QList<MessageAttachment>& attachments,
    const QString& messageId)
{
    for (const MessageAttachment& attachment : attachments) {
        AttachmentEntityTable::insert(connection,
            AttachmentEntityCompanion{
                .link = attachment.content,
                .messageId = messageId,
                .peekType = attachment.kind,
            },
            OnConflict::replace);
    }
}

// Returns the number of inserted rows, which is 0 if the message was already stored.
static int insertIfMissing(SqlConnection& connection, const IncomingChatMessage& message)
{
    return IncomingMessageEntityTable::insert(
        connection, incomingMessageToCompanion(message), OnConflict::ignore);
}

static int insertIfMissing(SqlConnection& connection, const SentChatMessage& message)
{
    return SentMessageEntityTable::insert(
        connection, sentMessageToCompanion(message), OnConflict::ignore);
}

void insertMissingMessages(SqlConnection& connection, const QList<StoredChatMessage>& messages)
{
    const auto insert = [&](const auto& message) {
        // Attachments are written only along with a new row, so a message that is already stored
        // keeps both its text and its attachments.
        if (insertIfMissing(connection, message) > 0)
            insertAttachments(connection, message.attachments, message.messageId);
    };
    for (const StoredChatMessage& message : messages)
        std::visit(insert, message);
}

template <class Table>
static void removeRows(SqlConnection& connection, const QByteArray& condition,
    const QString& interlocutorId, const QString& messageId)
{
    // Attachments have to go first: they are found through the message rows, which the next
    // statement deletes. Both statements bind the interlocutor's id and then the message id, so
    // the condition needs its two parameters in that order.
    AttachmentEntityTable::remove(connection,
        "WHERE message_id IN (SELECT message_id FROM " + Table::name() + ' ' + condition + ')',
        interlocutorId, messageId);
    Table::remove(connection, condition, interlocutorId, messageId);
}

// The condition is joined with AND and must hold one parameter, for the message id. With
// "message_id < ?" and a person, the received part becomes "WHERE sender = ? AND conference_id IS
// NULL AND message_id < ?". A condition with OR needs its own parentheses, because AND binds more
// tightly.
void removeMessages(SqlConnection& connection, const Interlocutor& interlocutor,
    const QByteArray& condition, const QString& messageId)
{
    const QString& id = interlocutor.id;
    removeRows<IncomingMessageEntityTable>(
        connection, "WHERE " + incomingFrom(interlocutor) + " AND " + condition, id, messageId);
    removeRows<SentMessageEntityTable>(
        connection, "WHERE " + sentTo(interlocutor) + " AND " + condition, id, messageId);
    const auto isMissingIn = [](const QByteArray& table) {
        return " AND NOT EXISTS (SELECT 1 FROM " + table
            + " AS message WHERE message.message_id = newest_message_entity.message_id)";
    };
    // Runs after both removals, since it checks what is left: the entry goes only if its message
    // is no longer in either table.
    NewestMessageEntityTable::remove(connection,
        "WHERE interlocutor_id = ?" + isMissingIn("incoming_message_entity")
            + isMissingIn("sent_message_entity"),
        id);
}

// Replaces the whole row, including the read flag, so a caller that wants to keep an earlier flag
// must set it in the message first.
void insertMessage(SqlConnection& connection, const IncomingChatMessage& message)
{
    IncomingMessageEntityTable::insert(
        connection, incomingMessageToCompanion(message), OnConflict::replace);
    insertAttachments(connection, message.attachments, message.messageId);
}

void insertMessage(SqlConnection& connection, const SentChatMessage& message)
{
    SentMessageEntityTable::insert(
        connection, sentMessageToCompanion(message), OnConflict::replace);
    insertAttachments(connection, message.attachments, message.messageId);
}

// Needs a transaction, as storeLastConversation does; this also keeps the message and its
// conversation's entry in step if the second step fails.
void storeSentMessage(SqlConnection& connection, const SentChatMessage& message)
{
    insertMessage(connection, message);
    storeLastConversation(
        connection, {message.conversationId, message.interlocutor, message.timestamp});
}
