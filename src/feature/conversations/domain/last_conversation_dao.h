#pragma once

#include "core/database/local_database.h"
#include "feature/conversations/domain/last_conversation.h"

// What a row tells of its conversation's newest stored message.
struct ConversationPreview {
    std::optional<QString> sender; // nothing when it is the user
    QString text; // its beginning

    bool operator==(const ConversationPreview&) const = default;
};

// An entry of the conversation list, with what its newest stored message adds. There are thousands,
// so it has only what the whole list needs. Times are seconds since 1970.
struct ListedConversation {
    QString conversationId;
    Interlocutor interlocutor;
    qint64 lastMessageTime = 0;
    qint64 storedMessageTime = 0; // 0 when no message is stored
    bool isUnread = false; // the newest message was received and not read
    std::optional<ConversationPreview> preview = {}; // only of the latest ones
    QString newestMessageId = {}; // of those that are stored

    qint64 time() const { return std::max(lastMessageTime, storedMessageTime); }

    bool operator==(const ListedConversation&) const = default;
};

// Latest first; null until they are read.
using ListedConversations = std::shared_ptr<const std::vector<ListedConversation>>;

class ListedConversationRows;

// The conversation list, one entry for each interlocutor.
class LastConversationDao : public KeptAlive {
public:
    explicit LastConversationDao(std::shared_ptr<LocalDatabase> database);

    // Those that a window has room for come with their previews.
    WatchedQuery<ListedConversations> watchLastConversationsQuery();

    // Of each interlocutor in turn; nothing where no message is stored.
    Task<std::vector<std::optional<ConversationPreview>>> readPreviews(
        QList<Interlocutor> interlocutors);

    Task<LastConversationList> readLocalLastConversations();

    // An entry for a new group, in which nobody has written yet.
    Task<bool> addGroup(QString id, QDateTime time);
    // Whether that still holds. The server doesn't list it then.
    Task<bool> isUnwrittenGroup(Interlocutor interlocutor);

    // Makes the list that of the server, given what was stored when the server was asked. What has
    // come, changed or gone since then stays so.
    Task<> reconcile(LastConversationList before, LastConversationList remote);

    // Removes the messages up to this one, and the entry unless newer ones have come.
    Task<> deleteConversationLocally(Interlocutor interlocutor, QString newestKnownId);

    // The entry then stays, though the server may no longer list it, until the removal is done or a
    // new message comes. Gives the newest message that is stored.
    Task<QString> noteRemoval(Interlocutor interlocutor);
    Task<bool> isBeingRemoved(Interlocutor interlocutor);
    Task<> forgetRemoval(Interlocutor interlocutor);

private:
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<ListedConversationRows> m_rows;
};
