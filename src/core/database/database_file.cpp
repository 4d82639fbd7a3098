#include "core/database/database_file.h"

#include "core/database/schema.h"
#include "core/database/tables/chat_tables.h"
#include "core/database/tables/contact_tables.h"
#include "core/log/log.h"
#include "core/platform/files/private_files.h"

#include <QFileInfo>
#include <QScopeGuard>
#include <QThreadPool>
#include <QtEndian>

#include <array>
#include <atomic>
#include <cstdio>

// Page sizes in bytes. New files have large pages, which are faster to read. Old files have small
// pages, which were the library's default.
static constexpr std::array pageSizes{4096, 1024};

// An old file may have the journal of an interrupted transaction. If the journal has small pages,
// only this size is tried: with large pages the library would read beyond its buffer.
static std::span<const int> possiblePageSizes(const QString& path)
{
    static constexpr qsizetype offset = 24;
    QFile journal(path + QStringLiteral("-journal"));
    if (journal.open(QFile::ReadOnly)) {
        const QByteArray header = journal.read(offset + qsizetype(sizeof(qint32)));
        if (header.size() > offset
            && qFromBigEndian<qint32>(header.constData() + offset) == pageSizes.back())
            return std::span(pageSizes).last(1);
    }
    return pageSizes;
}

// Returns null if the file can't be decrypted or is damaged.
std::unique_ptr<SqlConnection> DatabaseFile::openExisting() const
{
    if (!path.isEmpty())
        makePrivateFile(path); // SQLite creates its log files with the same permissions
    for (const int pageSize : possiblePageSizes(path)) {
        try {
            auto connection = std::make_unique<SqlConnection>(path, password, pageSize);
            bringToCurrentSchema(*connection);
            return connection;
        } catch (const DatabaseError& error) {
            if (error.kind != DatabaseError::Kind::unreadable)
                throw;
        }
    }
    return nullptr;
}

void DatabaseFile::removeLogs() const
{
    for (const char* suffix : {"-journal", "-wal", "-shm"})
        QFile::remove(path + QLatin1String(suffix));
}

void DatabaseFile::remove() const
{
    removeLogs(); // first, because SQLite would apply old logs to a new file
    if (QFile::remove(path))
        logDebug(QStringLiteral("Deleting existing database file"));
}

// Also moves a file to another disk. The target file is never incomplete.
static void moveFile(const QString& from, const QString& to)
{
    if (std::rename(QFile::encodeName(from).constData(), QFile::encodeName(to).constData()) == 0)
        return;
    if (!QFile::copy(from, to)) {
        throw DatabaseError(
            DatabaseError::Kind::unavailable, QStringLiteral("The file can't be moved to ") + to);
    }
    QFile::remove(from);
}

// Writes the log into the database file, which is then complete without its log files.
static void closeWithoutLogs(std::unique_ptr<SqlConnection> connection)
{
    connection->execute("PRAGMA wal_checkpoint(TRUNCATE)");
    connection.reset();
}

void DatabaseFile::moveFormer() const
{
    if (formerPath.isEmpty() || !QFile::exists(formerPath) || QFile::exists(path))
        return;
    const DatabaseFile former{formerPath, password};
    auto connection = former.openExisting();
    if (!connection)
        return former.remove();
    closeWithoutLogs(std::move(connection));
    makePrivateFolder(QFileInfo(path).path());
    moveFile(formerPath, path);
}

// The number of files that are being closed. open() waits for them, because it may open the same
// file.
static std::atomic<int> closing = 0;

std::unique_ptr<SqlConnection> DatabaseFile::open() const
{
    while (const int count = closing)
        closing.wait(count);
    moveFormer();
    if (auto connection = openExisting())
        return connection;
    remove();
    auto connection = openExisting();
    if (!connection) {
        throw DatabaseError(DatabaseError::Kind::unavailable,
            QStringLiteral("The damaged database file can't be replaced"));
    }
    return connection;
}

void DatabaseFile::close(std::unique_ptr<SqlConnection> connection) const
{
    const bool isDamaged = connection && connection->isDamaged();
    connection.reset();
    if (isDamaged && !path.isEmpty())
        remove();
}

void DatabaseFile::closeInBackground(std::unique_ptr<SqlConnection> connection) const
{
    ++closing;
    QThreadPool::globalInstance()->start(
        [connection = std::make_shared<std::unique_ptr<SqlConnection>>(std::move(connection)),
            file = *this] {
            file.close(std::move(*connection));
            --closing;
            closing.notify_all();
        });
}

bool DatabaseFile::isIntact(const SqlConnection& connection) const
{
    return path.isEmpty()
        || (!connection.isDamaged() && !connection.hasMoved()
            && QFile::exists(path + QStringLiteral("-wal")));
}

static void copyRows(const TableSchema& table, SqlConnection& from, SqlConnection& to)
{
    auto rows = from.query("SELECT * FROM " + table.name);
    std::vector<int> positions;
    positions.reserve(table.columns.size());
    for (const ColumnRules& column : table.columns)
        positions.push_back(rows.columnOf(column.name));
    while (rows.next()) {
        SqlValues values;
        for (const int position : positions)
            values.push_back(rows.value(position));
        to.executeWith(table.insertStatements[size_t(OnConflict::ignore)], values);
    }
}

// The contact list and the message histories may have lost rows. Removes the entries that mark them
// as complete, so that they are fetched again.
static void markAsIncomplete(SqlConnection& connection)
{
    ContactListEntityTable::remove(connection);
    WholeHistoryEntityTable::remove(connection);
}

std::unique_ptr<SqlConnection> DatabaseFile::restoreFrom(SqlConnection& connection) const
{
    const DatabaseFile copy{path + QStringLiteral("-new"), password};
    const auto removeRest = qScopeGuard([&] { copy.remove(); });
    copy.remove();
    auto restored = copy.openExisting();
    restored->transaction([&](SqlConnection& transaction) {
        for (const TableSchema* table : allTables()) {
            try {
                copyRows(*table, connection, transaction);
            } catch (const DatabaseError& error) {
                if (error.kind == DatabaseError::Kind::unavailable)
                    throw;
                logError(QStringLiteral("The rest of a table is lost"), error);
            }
        }
        if (connection.isDamaged())
            markAsIncomplete(transaction);
    });
    closeWithoutLogs(std::move(restored));
    removeLogs();
    moveFile(copy.path, path);
    auto reopened = open();
    connection.keepLogsOnClose();
    return reopened;
}
