#pragma once

#include "core/database/local_database.h"
#include "feature/conversations/domain/chat_window.h"

// The stored messages of the signed-in user.
class MessageRepository : public KeptAlive {
public:
    // `ownNumber` identifies the user's own read marks.
    explicit MessageRepository(std::shared_ptr<LocalDatabase> database, QString ownNumber = {})
        : m_database(std::move(database))
        , m_ownNumber(std::move(ownNumber))
    {
    }

    // 300 messages of a conversation: the newest ones, or those around the message `around`.
    WatchedQuery<ChatWindow> watchWindow(Interlocutor interlocutor, QString around = {});

    // Whether the window around this message contains it.
    Task<bool> hasInWindow(Interlocutor interlocutor, QString messageId);

    // The clean-up keeps all messages of this conversation until the subscription ends.
    [[nodiscard]] Subscription keepOpen(const Interlocutor& interlocutor);
    Task<> clearOlderMessages();

    // Stores messages from the server in the order of their arrival. Also updates the entries of
    // their conversations, and the id of the last message for the next login. A message that
    // arrives again stays read. Returns the stored messages, which are all but invalid ones.
    Task<std::vector<StoredChatMessage>> storeArrivedMessages(
        std::vector<StoredChatMessage> messages);
    Task<> storeSentMessage(SentChatMessage message);

private:
    std::shared_ptr<LocalDatabase> m_database;
    QString m_ownNumber;
    std::vector<std::weak_ptr<Interlocutor>> m_open;
};
