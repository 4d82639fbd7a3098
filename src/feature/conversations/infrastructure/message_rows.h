#pragma once

#include "core/database/tables/message_tables.h"
#include "feature/conversations/domain/chat_message.h"

// The conditions that pick one conversation's messages: "?" takes the interlocutor's id.
QByteArray incomingFrom(const Interlocutor& interlocutor);
QByteArray sentTo(const Interlocutor& interlocutor);

IncomingMessageEntityCompanion incomingMessageToCompanion(const IncomingChatMessage& message);
SentMessageEntityCompanion sentMessageToCompanion(const SentChatMessage& message);
IncomingChatMessage incomingRowToMessage(
    const IncomingMessageEntityData& row, QList<MessageAttachment> attachments);
SentChatMessage sentRowToMessage(
    const SentMessageEntityData& row, QList<MessageAttachment> attachments);
