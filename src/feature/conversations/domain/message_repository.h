#pragma once

#include "core/database/local_database.h"
#include "feature/conversations/domain/chat_window.h"

// The signed-in user's messages, as far as they are stored here.
class MessageRepository : public KeptAlive {
public:
    // The user's own number tells which read marks are the user's.
    explicit MessageRepository(std::shared_ptr<LocalDatabase> database, QString ownNumber = {})
        : m_database(std::move(database))
        , m_ownNumber(std::move(ownNumber))
    {
    }

    // 300 messages of a conversation: the newest ones, or those around this one.
    WatchedQuery<ChatWindow> watchWindow(Interlocutor interlocutor, QString around = {});

    // Whether a window can show the message.
    Task<bool> hasInWindow(Interlocutor interlocutor, QString messageId);

    // While this lives, the clean-up spares the conversation.
    [[nodiscard]] Subscription keepOpen(const Interlocutor& interlocutor);
    Task<> clearOlderMessages();

    // Texts that the server sends, in the order in which they come: with the entries of their
    // conversations, and with the last one's id for the next login. One that arrives again stays
    // read. Gives those that are stored, which are all but wrong ones.
    Task<std::vector<StoredChatMessage>> storeArrivedMessages(
        std::vector<StoredChatMessage> messages);
    Task<> storeSentMessage(SentChatMessage message);

private:
    std::shared_ptr<LocalDatabase> m_database;
    QString m_ownNumber;
    std::vector<std::weak_ptr<Interlocutor>> m_open;
};
