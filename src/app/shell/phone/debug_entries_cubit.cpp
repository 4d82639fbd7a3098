#include "app/shell/phone/debug_entries_cubit.h"

#include "core/database/local_database.h"
#include "core/di/service_container.h"
#include "core/log/log.h"
#include "core/platform/files/known_folders.h"
#include "core/platform/push_messaging.h"

#include <QClipboard>
#include <QFileInfo>
#include <QGuiApplication>

using namespace Qt::StringLiterals;

// Runs in the database's thread, so nothing is written at the same time.
static void copyFile(SqlConnection& connection, const QString& folder)
{
    connection.execute("PRAGMA wal_checkpoint(TRUNCATE)");
    auto files = connection.query("PRAGMA database_list");
    const QFileInfo file(files.next() ? files.value<QString>(2) : QString());
    if (file.fileName().isEmpty())
        return logError(u"Without a keyring the database has no file"_s);
    const QString copy = folder + u'/' + file.fileName();
    QFile::remove(copy);
    if (QFile::copy(file.filePath(), copy))
        logInfo(u"The database is copied to "_s + copy);
    else
        logError(u"The database can't be copied to "_s + copy);
}

void DebugEntriesCubit::saveDatabaseCopy()
{
    const QString folder = services().resolve<KnownFolders>()->downloads;
    std::ignore = services().resolve<LocalDatabase>()->read(
        [folder](SqlConnection& connection) { copyFile(connection, folder); });
}

void DebugEntriesCubit::copyPushToken()
{
    deliver(services().resolve<PushMessaging>()->token(), this,
        [](const std::optional<QString>& token) {
            if (token)
                QGuiApplication::clipboard()->setText(*token);
        });
}
