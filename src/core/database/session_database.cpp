/*
 * Opens the database after a sign-in and returns it if the server can't have skipped a message
 * that is missing there. To find out, it compares the newest id in the database with the one in
 * the key store. Otherwise it closes the database, brings the key store in line with it and
 * throws.
 */
#include "core/database/session_database.h"

#include "core/database/newest_message.h"
#include "core/database/open_local_database.h"
#include "core/log/log.h"

// Stored "b" and login "a" match, because the server just repeats messages. Stored "a" and login
// "b" don't, and neither does one id with one null; two nulls do.
static bool holdsWhatTheServerWasTold(
    const std::optional<QString>& stored, const std::optional<QString>& usedInLogin)
{
    if (stored == usedInLogin) {
        logDebug(QStringLiteral(
            "Stored message id is the same as the one used in login, using potential db"));
        return true;
    }
    if (stored && usedInLogin && *stored > *usedInLogin) {
        logDebug(QStringLiteral(
            "Stored message id is newer or the same as the one used in login, using potential db"));
        return true;
    }
    const auto text = [](const auto& id) { return id.value_or(QStringLiteral("null")); };
    logDebug(QStringLiteral("lastKnownMessageIdUsedInLogin: %1\n"
                            "lastKnownMessageIdFromPotentialDb: %2\n"
                            "Signing in again with what the db holds")
            .arg(text(usedInLogin), text(stored)));
    return false;
}

Task<std::shared_ptr<LocalDatabase>> openUserDatabaseForSession(quint32 userNumber,
    KnownFolders folders, std::shared_ptr<LastMessageIdStore> lastMessageIds,
    std::shared_ptr<DatabasePasswordStore> passwords)
{
    const auto database
        = co_await openLocalDatabase(folders, databaseFileName(userNumber), passwords);
    const auto usedInLogin = co_await lastMessageIds->readLastMessageId(userNumber);
    // Without this id, nothing shows whether messages are missing.
    if (!usedInLogin)
        throw DatabaseError(DatabaseError::Kind::noKeyStorage, usedInLogin.error().message);
    std::optional<QString> stored;
    try {
        stored = co_await database->read(readNewestStoredMessageId);
        if (holdsWhatTheServerWasTold(stored, *usedInLogin))
            co_return database;
    } catch (const DatabaseError& error) {
        // A locked file or a full disk says nothing about the content, so the id in the key store
        // must stay as it is.
        if (error.kind != DatabaseError::Kind::unreadable)
            throw;
        logWarning(QStringLiteral("openUserDatabaseForSession: the database is damaged"));
    }
    co_await database->close(); // before the next sign-in opens it again
    const auto saved = stored ? co_await lastMessageIds->writeLastMessageId(userNumber, *stored)
                              : co_await lastMessageIds->deleteLastMessageId(userNumber);
    if (!saved)
        throw DatabaseError(DatabaseError::Kind::noKeyStorage, saved.error().message);
    throw DatabaseSynchronizationError(stored);
}
