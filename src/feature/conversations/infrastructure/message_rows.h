#pragma once

#include "core/database/tables/message_tables.h"
#include "feature/conversations/domain/chat_message.h"

// SQL conditions that select one conversation's messages. "?" is the interlocutor's id.
QByteArray incomingFrom(const Interlocutor& interlocutor);
QByteArray sentTo(const Interlocutor& interlocutor);

// The greatest id of all messages; null if none is stored.
std::optional<QString> newestMessageId(SqlConnection& connection);

IncomingMessageEntityCompanion incomingMessageToCompanion(const IncomingChatMessage& message);
SentMessageEntityCompanion sentMessageToCompanion(const SentChatMessage& message);

// Converts the rows to messages and adds to each its own attachments.
template <class Row>
std::vector<StoredChatMessage> toMessages(
    const std::vector<Row>& rows, const std::vector<AttachmentEntityData>& attachments);

// Selects messages of a table with their attachments. `conditions` follows the table's name in the
// SQL. Attachments are read separately: a text can have a thousand links, and a join would repeat
// the text for each.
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

// Keeps messages that are stored already: the history service removes markup and marks received
// messages as read.
void insertMissingMessages(SqlConnection& connection, const QList<StoredChatMessage>& messages);

// Deletes the messages of a conversation that match `condition`, with their attachments. The last
// "?" in `condition` is `messageId`.
void removeMessages(SqlConnection& connection, const Interlocutor& interlocutor,
    const QByteArray& condition, const QString& messageId);

void insertMessage(SqlConnection& connection, const IncomingChatMessage& message);
void insertMessage(SqlConnection& connection, const SentChatMessage& message);

// Also updates the conversation's entry in the list.
void storeSentMessage(SqlConnection& connection, const SentChatMessage& message);
