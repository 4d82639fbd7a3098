#pragma once

#include "core/database/local_database.h"
#include "feature/conversations/domain/chat_message.h"

// The signed-in user's messages: those that the server has registered, in the database, and those
// that wait for its acknowledgement, in memory until sign-out.
class MessageRepository : public KeptAlive {
public:
    explicit MessageRepository(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    void addPendingMessage(OutgoingTextMessage message);
    std::vector<OutgoingTextMessage> pendingMessagesOf(const Interlocutor& interlocutor) const;
    std::optional<OutgoingTextMessage> findPendingMessage(qint64 sequenceNumber) const;

    // Ordered by message id.
    Task<std::vector<StoredChatMessage>> loadStoredMessages(Interlocutor interlocutor);
    WatchedQuery<std::optional<StoredChatMessage>> watchLastMessage(Interlocutor interlocutor);

    // Texts that the server sends, in the order in which they come: with the entries of their
    // conversations, and with the last one's id for the next login. One that arrives again stays
    // read. Gives those that are stored, which are all but wrong ones.
    Task<std::vector<StoredChatMessage>> storeArrivedMessages(
        std::vector<StoredChatMessage> messages);
    Task<> storeIncomingMessage(IncomingChatMessage message);
    // The pending message that it was ends with this.
    Task<> storeSentMessage(SentChatMessage message);
    // Incoming messages that are already stored are left as they are.
    Task<> storeHistoryMessages(
        std::vector<IncomingChatMessage> incoming, std::vector<SentChatMessage> sent);
    Task<> saveAttachments(QList<MessageAttachment> attachments, QString messageId);

    Task<> markIncomingMessageRead(Interlocutor interlocutor, QString messageId);
    Task<> markConversationMessagesRead(Interlocutor interlocutor);
    // Nothing when the message is not stored.
    Task<std::optional<bool>> isIncomingMessageRead(QString messageId);

    // One marker is kept for each reader of a conversation.
    Task<> saveReadMarker(MessageReadMarker marker);
    Task<std::optional<MessageReadMarker>> loadReadMarker(
        QString reader, Interlocutor interlocutor);
    WatchedQuery<std::optional<MessageReadMarker>> watchStoredReadMarker(
        QString reader, Interlocutor interlocutor);

private:
    std::shared_ptr<LocalDatabase> m_database;
    std::vector<OutgoingTextMessage> m_pending;
};

// The message that an acknowledged text has become.
SentChatMessage toSentMessage(const OutgoingTextMessage& message, const SentMessageAck& ack);
