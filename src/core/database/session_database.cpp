#include "core/database/session_database.h"

#include "core/database/newest_message.h"
#include "core/database/open_local_database.h"
#include "core/database/schema.h"
#include "core/log/log.h"

// What only this machine knows, and no server can give back.
static const TableNames keptTables{
    "message_draft_entity", "recent_emoji_entity", "unsent_text_entity", "unsent_read_mark_entity"};

static void clearFetchedData(SqlConnection& connection)
{
    for (const TableSchema* table : allTables()) {
        if (!keptTables.contains(table->name))
            connection.execute("DELETE FROM " + table->name);
    }
}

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
                            "Could not use potential db, clearing it")
            .arg(text(usedInLogin), text(stored)));
    return false;
}

Task<std::shared_ptr<LocalDatabase>> openUserDatabaseForSession(quint32 userNumber, QString folder,
    std::shared_ptr<LastMessageIdStore> lastMessageIds,
    std::shared_ptr<DatabasePasswordStore> passwords)
{
    const auto database
        = co_await openLocalDatabase(folder, databaseFileName(userNumber), passwords);
    const auto usedInLogin = co_await lastMessageIds->readLastMessageId(userNumber);
    if (!usedInLogin)
        throw DatabaseError(DatabaseError::Kind::noKeyStorage, usedInLogin.error().message);
    try {
        const auto stored = co_await database->read(readNewestStoredMessageId);
        if (holdsWhatTheServerWasTold(stored, *usedInLogin))
            co_return database;
        co_await database->write(clearFetchedData);
    } catch (const DatabaseError& error) {
        if (error.kind != DatabaseError::Kind::unreadable)
            throw;
        logWarning(QStringLiteral("openUserDatabaseForSession: the database is damaged"));
    }
    co_await database->close(); // before the next sign-in opens it again
    const auto deleted = co_await lastMessageIds->deleteLastMessageId(userNumber);
    if (!deleted)
        throw DatabaseError(DatabaseError::Kind::noKeyStorage, deleted.error().message);
    throw DatabaseSynchronizationError();
}
