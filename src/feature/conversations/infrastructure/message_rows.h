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
IncomingChatMessage incomingRowToMessage(
    const IncomingMessageEntityData& row, QList<MessageAttachment> attachments);
SentChatMessage sentRowToMessage(
    const SentMessageEntityData& row, QList<MessageAttachment> attachments);

// A message has a row for each of its attachments, or one without.
template <class Table>
std::vector<StoredChatMessage> readMessages(SqlConnection::Rows& rows);

// The messages of a table with their attachments. The conditions are what follows the table's name.
template <class Table, class... Values>
std::vector<StoredChatMessage> selectMessages(
    SqlConnection& connection, const QByteArray& conditions, const Values&... values)
{
    auto rows = connection.query("SELECT messages.*, attachments.link AS attachment_link, "
                                 "attachments.peek_type AS attachment_type FROM (SELECT * FROM "
            + Table::name() + ' ' + conditions
            + ") AS messages LEFT JOIN attachment_entity AS attachments "
              "ON attachments.message_id = messages.message_id "
              "ORDER BY messages.message_id, messages.conversation_id, attachments.rowid",
        values...);
    return readMessages<Table>(rows);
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
