#pragma once

#include "core/database/local_database.h"
#include "core/database/session/database_password_store.h"
#include "core/platform/files/known_folders.h"

// Returns a name such as "qv_db_12345.sqlite".
QString databaseFileName(quint32 userNumber);

bool hasLocalDatabase(const KnownFolders& folders, const QString& fileName);

// Opens the hidden file with this name in the user's data folder. If no password can be stored, the
// database is in memory and ends with the session. Throws a DatabaseError.
Task<std::shared_ptr<LocalDatabase>> openLocalDatabase(
    KnownFolders folders, QString fileName, std::shared_ptr<DatabasePasswordStore> passwords);
