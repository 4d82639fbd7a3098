/*
 * Opens a user's database around a sign-in and checks it against the message id that the login
 * used. openEarly() starts the opening and the read of that id; openForSession() takes both over,
 * or does the work itself. If the ids show that messages may be missing, it closes the database,
 * corrects the id in the key store and throws, so that the next login asks for the right messages.
 */
#include "core/database/session/session_database.h"

#include "core/database/session/newest_message.h"
#include "core/database/session/open_local_database.h"
#include "core/log/log.h"

static bool matchesLogin(
    const std::optional<QString>& stored, const std::optional<QString>& usedInLogin)
{
    if (stored == usedInLogin) {
        logDebug(QStringLiteral(
            "Stored message id is the same as the one used in login, using potential db"));
        return true;
    }
    // A newer stored id loses nothing, because the server starts after the older one. The
    // comparison is by text, so "b1" is newer than "a9". If just one of the two ids is null, the
    // result is false.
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

UserDatabases::UserDatabases(std::shared_ptr<KnownFolders> folders,
    std::shared_ptr<LastMessageIdStore> lastMessageIds,
    std::shared_ptr<DatabasePasswordStore> passwords)
    : m_folders(std::move(folders))
    , m_lastMessageIds(std::move(lastMessageIds))
    , m_passwords(std::move(passwords))
{
}

// Takes its parameters by value, because the coroutine can still be running when openEarly() has
// returned.
static Task<std::shared_ptr<LocalDatabase>> openIfPossible(
    KnownFolders folders, QString fileName, std::shared_ptr<DatabasePasswordStore> passwords)
{
    try {
        co_return co_await openLocalDatabase(folders, fileName, passwords);
    } catch (const DatabaseError&) {
        co_return nullptr; // openForSession() tries again and throws the error
    }
}

void UserDatabases::openEarly(quint32 userNumber)
{
    const QString fileName = databaseFileName(userNumber);
    if (m_early && m_early->userNumber == userNumber)
        return;
    closeUnused();
    // Without this check, a login that may yet fail could already create a file.
    if (hasLocalDatabase(*m_folders, fileName))
        m_early.emplace(userNumber, openIfPossible(*m_folders, fileName, m_passwords),
            m_lastMessageIds->readLastMessageId(userNumber));
}

Task<std::shared_ptr<LocalDatabase>> UserDatabases::openForSession(quint32 userNumber)
{
    // Moved out of the member, so that closeUnused() can't drop the opening while this coroutine
    // waits for it.
    auto early = std::exchange(m_early, std::nullopt);
    if (early && early->userNumber != userNumber)
        early.reset();
    auto database = early ? co_await early->database : nullptr;
    if (!database)
        database
            = co_await openLocalDatabase(*m_folders, databaseFileName(userNumber), m_passwords);
    const auto usedInLogin = early ? co_await early->usedInLogin
                                   : co_await m_lastMessageIds->readLastMessageId(userNumber);
    if (!usedInLogin)
        co_return database; // the login contained no id, so the server sends all messages
    // Stays null if the file turns out to be damaged. The id is then deleted below, and the next
    // login asks for all messages.
    std::optional<QString> stored;
    try {
        stored = co_await database->read(readNewestStoredMessageId);
        if (matchesLogin(stored, *usedInLogin))
            co_return database;
    } catch (const DatabaseError& error) {
        if (error.kind != DatabaseError::Kind::unreadable)
            throw;
        logWarning(QStringLiteral("The database is damaged"));
    }
    co_await database->close(); // before the next sign-in opens it again
    // If the login used "m7" but the database holds "m5", "m5" is written here. Without this step
    // the next login would use "m7" again and fail in the same way.
    const auto saved = stored ? co_await m_lastMessageIds->writeLastMessageId(userNumber, *stored)
                              : co_await m_lastMessageIds->deleteLastMessageId(userNumber);
    if (!saved)
        throw DatabaseError(DatabaseError::Kind::noKeyStorage, saved.error().message);
    throw DatabaseSynchronizationError(stored);
}
