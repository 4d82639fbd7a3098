/*
 * Gets the database password first and then opens the user's hidden file with it. A failed read of
 * the password ends in an error, while a missing password leads to a new one. If none can be
 * generated, the session gets a database in memory.
 */
#include "core/database/session/open_local_database.h"

#include "core/log/log.h"

#include <QFile>

QString databaseFileName(quint32 userNumber)
{
    return QStringLiteral("qv_db_%1.sqlite").arg(userNumber);
}

static QString hiddenIn(const QString& folder, const QString& fileName)
{
    // The folder "/data" and the name "qv_db_12345.sqlite" give "/data/.qv_db_12345.sqlite".
    return folder + QStringLiteral("/.") + fileName;
}

bool hasLocalDatabase(const KnownFolders& folders, const QString& fileName)
{
    // Looks in the data folder alone, so a file that is still in the cache folder counts as
    // absent.
    return QFile::exists(hiddenIn(folders.support, fileName));
}

Task<std::shared_ptr<LocalDatabase>> openLocalDatabase(
    KnownFolders folders, QString fileName, std::shared_ptr<DatabasePasswordStore> passwords)
{
    const auto stored = co_await passwords->readDatabasePassword();
    if (!stored) // with a new password, the existing files would be lost
        throw DatabaseError(DatabaseError::Kind::noKeyStorage, stored.error().message);

    std::optional<QString> password = *stored;
    if (!password) {
        const auto generated = co_await passwords->generateDatabasePassword();
        if (!generated) {
            logDebug(QStringLiteral("Could not generate secure database password, falling back to "
                                    "inmemory database"));
            co_return co_await LocalDatabase::open({}, {});
        }
        password = *generated;
    }

    const QString path = hiddenIn(folders.support, fileName);
    logDebug(QStringLiteral("Database path: ") + path);
    // Older versions stored it in the cache folder, which other programs may empty.
    co_return co_await LocalDatabase::open(path, *password, hiddenIn(folders.cache, fileName));
}
