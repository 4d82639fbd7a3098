#pragma once

#include "core/api/api_result.h"
#include "core/database/database_password_store.h"
#include "core/database/last_message_id_store.h"
#include "core/database/local_database.h"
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

// Opens the database of the user who has just signed in. Throws DatabaseSynchronizationError, or a
// DatabaseError when the file can't be used now.
Task<std::shared_ptr<LocalDatabase>> openUserDatabaseForSession(quint32 userNumber,
    KnownFolders folders, std::shared_ptr<LastMessageIdStore> lastMessageIds,
    std::shared_ptr<DatabasePasswordStore> passwords);
