#pragma once

#include "core/api/api_result.h"
#include "core/database/local_database.h"
#include "core/database/session/database_password_store.h"
#include "core/database/session/last_message_id_store.h"
#include "core/platform/files/known_folders.h"

// The server was told another message than the newest that is stored here, and may have left some
// out. Signing in again with this one, or with none, brings them.
struct DatabaseSynchronizationError : AppFailure {
    explicit DatabaseSynchronizationError(std::optional<QString> newest = {})
        : newestMessageId(std::move(newest))
    {
    }

    const char* what() const noexcept override { return "DatabaseSynchronizationError"; }

    std::optional<QString> newestMessageId;
};

class UserDatabases : public KeptAlive {
public:
    UserDatabases(std::shared_ptr<KnownFolders> folders,
        std::shared_ptr<LastMessageIdStore> lastMessageIds,
        std::shared_ptr<DatabasePasswordStore> passwords);

    // Begins to open the database of somebody who is about to sign in, if there is one. That takes
    // as long as the server's answer. Before openForSession() nobody gets it.
    void openAhead(quint32 userNumber);

    // For when the server's answer was another one.
    void closeUnused() { m_ahead.reset(); }

    // Opens the database of the user who has just signed in. Throws DatabaseSynchronizationError,
    // or a DatabaseError when the file can't be used now.
    Task<std::shared_ptr<LocalDatabase>> openForSession(quint32 userNumber);

private:
    using LastMessageId = std::expected<std::optional<QString>, SecureKeyStoreError>;

    struct Ahead {
        quint32 userNumber;
        Task<std::shared_ptr<LocalDatabase>> database; // null when it can't be opened
        Task<LastMessageId> usedInLogin;
    };

    std::shared_ptr<KnownFolders> m_folders;
    std::shared_ptr<LastMessageIdStore> m_lastMessageIds;
    std::shared_ptr<DatabasePasswordStore> m_passwords;
    std::optional<Ahead> m_ahead;
};
