#pragma once

#include "core/database/tables/message_tables.h"
#include "feature/conversations/domain/chat_message.h"

// The conditions that pick one conversation's messages: "?" takes the interlocutor's id.
QByteArray incomingFrom(const Interlocutor& interlocutor);
QByteArray sentTo(const Interlocutor& interlocutor);

// The greatest id of all; nothing when no message is stored.
std::optional<QString> newestMessageId(SqlConnection& connection);

IncomingMessageEntityCompanion incomingMessageToCompanion(const IncomingChatMessage& message);
SentMessageEntityCompanion sentMessageToCompanion(const SentChatMessage& message);

// The messages of these rows, with those of the attachments that are theirs.
template <class Row>
std::vector<StoredChatMessage> toMessages(
    const std::vector<Row>& rows, const std::vector<AttachmentEntityData>& attachments);

// The messages of a table with their attachments. The conditions are what follows the table's name.
// Both are read apart: one text can have a thousand links, and a join would hold it for each.
template <class Table, class... Values>
std::vector<StoredChatMessage> selectMessages(
    SqlConnection& connection, const QByteArray& conditions, const Values&... values)
{
    return toMessages(Table::select(connection, conditions, values...),
        AttachmentEntityTable::select(connection,
            "WHERE message_id IN (SELECT message_id FROM " + Table::name() + ' ' + conditions
                + ") ORDER BY rowid",
            values...));
}

void insertAttachments(SqlConnection& connection, const QList<MessageAttachment>& attachments,
    const QString& messageId);

// Messages that are stored already are left as they are: the history has them without markup, and
// those of others as read.
void insertMissingMessages(SqlConnection& connection, const QList<StoredChatMessage>& messages);

// Those of a conversation that the condition picks, whose last "?" takes the message's id. What
// hangs on them goes with them.
void removeMessages(SqlConnection& connection, const Interlocutor& interlocutor,
    const QByteArray& condition, const QString& messageId);

void insertMessage(SqlConnection& connection, const IncomingChatMessage& message);
void insertMessage(SqlConnection& connection, const SentChatMessage& message);

// With the entry of its conversation.
void storeSentMessage(SqlConnection& connection, const SentChatMessage& message);
