#pragma once

#include "core/database/local_database.h"
#include "feature/conversations/domain/last_conversation.h"

// The newest stored message of a conversation, as shown in its row.
struct ConversationPreview {
    std::optional<QString> sender; // null for the signed-in user
    QString text; // only the beginning

    bool operator==(const ConversationPreview&) const = default;
};

// An entry of the conversation list, with data of its newest stored message. Kept small because
// there can be thousands. Times are in seconds since 1970.
struct ListedConversation {
    QString conversationId;
    Interlocutor interlocutor;
    qint64 lastMessageTime = 0;
    qint64 storedMessageTime = 0; // 0 if no message is stored
    bool isUnread = false; // the newest message was received and not read
    std::optional<ConversationPreview> preview = {}; // only for the first entries of the list
    QString newestMessageId = {}; // empty if no message is stored

    qint64 time() const { return std::max(lastMessageTime, storedMessageTime); }

    bool operator==(const ListedConversation&) const = default;
};

// Newest first; null until read from the database.
using ListedConversations = std::shared_ptr<const std::vector<ListedConversation>>;

class ListedConversationRows;

// The conversation list, one entry for each interlocutor.
class LastConversationDao : public KeptAlive {
public:
    explicit LastConversationDao(std::shared_ptr<LocalDatabase> database);

    // The first entries, as many as fit into a window, include previews.
    WatchedQuery<ListedConversations> watchLastConversationsQuery();

    // In the order of `interlocutors`; null if no message is stored.
    Task<std::vector<std::optional<ConversationPreview>>> readPreviews(
        QList<Interlocutor> interlocutors);

    Task<LastConversationList> readLocalLastConversations();

    // Adds an entry for a new group without messages.
    Task<bool> addGroup(QString id, QDateTime time);
    // Whether a group still has no messages. The server doesn't list such groups.
    Task<bool> isEmptyGroup(Interlocutor interlocutor);

    // Replaces the stored list with the server's list. `before` is the list that was stored when
    // the server was asked: entries that were added, changed or removed since then stay as they
    // are.
    Task<> reconcile(LastConversationList before, LastConversationList remote);

    // Removes the messages up to `newestKnownId`, and the entry unless newer messages have arrived.
    Task<> deleteConversationLocally(Interlocutor interlocutor, QString newestKnownId);

    // Marks the conversation as being removed, and returns the id of the newest stored message.
    // Until the removal is finished or a new message arrives, reconcile() keeps the entry even if
    // the server no longer lists it.
    Task<QString> beginRemoval(Interlocutor interlocutor);
    Task<bool> isBeingRemoved(Interlocutor interlocutor);
    Task<> forgetRemoval(Interlocutor interlocutor);

private:
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<ListedConversationRows> m_rows;
};
