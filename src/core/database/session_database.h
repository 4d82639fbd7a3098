#pragma once

#include "core/api/api_result.h"
#include "core/database/database_password_store.h"
#include "core/database/last_message_id_store.h"
#include "core/database/local_database.h"

// The user's database lagged behind what the server was told at login. It has been emptied, and
// signing in again fetches everything anew.
struct DatabaseSynchronizationError : AppFailure {
    const char* what() const noexcept override { return "DatabaseSynchronizationError"; }
};

// Opens the database of the user who has just signed in. Throws DatabaseSynchronizationError, or a
// DatabaseError when the file can't be used now.
Task<std::shared_ptr<LocalDatabase>> openUserDatabaseForSession(quint32 userNumber, QString folder,
    std::shared_ptr<LastMessageIdStore> lastMessageIds,
    std::shared_ptr<DatabasePasswordStore> passwords);
