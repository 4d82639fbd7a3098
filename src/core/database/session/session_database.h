#pragma once

#include "core/api/api_result.h"
#include "core/database/local_database.h"
#include "core/database/session/database_password_store.h"
#include "core/database/session/last_message_id_store.h"
#include "core/platform/files/known_folders.h"

// The login didn't contain the id of the newest message in the database, so the server may have
// left some messages out. It sends them after a new sign-in with `newestMessageId`, which may be
// null.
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

    // Begins to open the database of a user who is signing in, if there is one, while the server
    // checks the login. Only openForSession() returns it.
    void openEarly(quint32 userNumber);

    // Closes the database that openEarly() has opened, unless openForSession() uses it.
    void closeUnused() { m_early.reset(); }

    // Opens the database of the user who has just signed in. Throws DatabaseSynchronizationError,
    // or a DatabaseError when the file can't be used now.
    Task<std::shared_ptr<LocalDatabase>> openForSession(quint32 userNumber);

private:
    using LastMessageId = std::expected<std::optional<QString>, SecureKeyStoreError>;

    struct EarlyOpening {
        quint32 userNumber;
        Task<std::shared_ptr<LocalDatabase>> database; // null if it can't be opened
        Task<LastMessageId> usedInLogin;
    };

    std::shared_ptr<KnownFolders> m_folders;
    std::shared_ptr<LastMessageIdStore> m_lastMessageIds;
    std::shared_ptr<DatabasePasswordStore> m_passwords;
    std::optional<EarlyOpening> m_early;
};
