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

// The same with the attachments that are stored with the message.
IncomingChatMessage rowToMessage(SqlConnection& connection, const IncomingMessageEntityData& row);
SentChatMessage rowToMessage(SqlConnection& connection, const SentMessageEntityData& row);

void insertAttachments(SqlConnection& connection, const QList<MessageAttachment>& attachments,
    const QString& messageId);

// Messages that are stored already are left as they are: the history has them without markup, and
// those of others as read.
void insertMissingMessages(SqlConnection& connection, const QList<StoredChatMessage>& messages);

void insertMessage(SqlConnection& connection, const IncomingChatMessage& message);
void insertMessage(SqlConnection& connection, const SentChatMessage& message);

// With the entry of its conversation.
void storeSentMessage(SqlConnection& connection, const SentChatMessage& message);
