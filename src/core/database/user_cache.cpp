/*
 * Stores downloaded content by key in an SQLite file that is opened with the user's password.
 * UserCache offers coroutines and passes the blocking work of UserCacheFile to a pool with a
 * single thread, so the connection is used by one task at a time and needs no lock. Each read or
 * write first awaits isOpen(), which opens the file once and gives later callers the same result.
 * Database errors end in attempt(), so callers see a miss instead of an exception.
 */
#include "core/database/user_cache.h"

#include "core/async/background.h"
#include "core/database/sql_connection.h"
#include "core/log/log.h"
#include "core/platform/files/private_files.h"

#include <QCoreApplication>

class UserCacheFile {
public:
    UserCacheFile(QString path, qint64 limit)
        : m_path(std::move(path))
        , m_limit(limit)
    {
    }

    bool open(const QString& password)
    {
        return attempt([&] {
            try {
                connect(password);
            } catch (const DatabaseError& error) {
                // Only an unreadable file, for example one with another password, is replaced by
                // an empty one. Other errors, and a failure of the second connect(), make open()
                // return false.
                if (error.kind != DatabaseError::Kind::unreadable)
                    throw;
                // SQLite's side files go too, because an old write-ahead log doesn't belong to the
                // new database. The empty suffix stands for the database file itself.
                for (const char* suffix : {"-wal", "-shm", ""})
                    QFile::remove(m_path + QLatin1String(suffix));
                connect(password);
            }
        });
    }

    std::optional<QByteArray> read(const QString& key)
    {
        std::optional<QByteArray> content;
        attempt([&] {
            auto rows = m_connection->query("SELECT content FROM preview WHERE key = ?", key);
            if (rows.next())
                content = rows.bytes(0);
        });
        if (content) {
            // A separate attempt, so the content is still returned if this update fails. The
            // condition on last_day limits the update to one per key and day, and a clock that is
            // set back doesn't make the entry look older.
            attempt([&] {
                m_connection->execute("UPDATE preview SET last_day = ? WHERE key = ? "
                                      "AND last_day < ?",
                    today(), key, today());
            });
        }
        return content;
    }

    void write(const QString& key, const QByteArray& content)
    {
        // With the default limit, content above 38,000,000 bytes isn't stored, as it would
        // displace too many other entries.
        if (content.size() > m_limit / 5)
            return;
        attempt([&] {
            // The old entry goes first, so its size isn't counted and its key doesn't collide with
            // the new one. The transaction keeps the old entry if a later step fails.
            m_connection->transaction([&](SqlConnection& connection) {
                connection.execute("DELETE FROM preview WHERE key = ?", key);
                freeSpaceFor(connection, content.size());
                connection.execute(
                    "INSERT INTO preview (key, last_day, size, content) VALUES (?, ?, ?, ?)", key,
                    today(), qint64(content.size()), content);
            });
        });
    }

private:
    static qint64 today() { return QDate::currentDate().toJulianDay(); }

    void connect(const QString& password)
    {
        makePrivateFile(m_path);
        m_connection = std::make_unique<SqlConnection>(m_path, password, 4096);
        m_connection->execute("CREATE TABLE IF NOT EXISTS preview (id INTEGER PRIMARY KEY, "
                              "key TEXT UNIQUE, last_day INTEGER, size INTEGER, content BLOB)");
        // The index holds all columns that freeSpaceFor() reads, in the order in which it removes
        // entries, so SQLite needn't go through the contents.
        m_connection->execute(
            "CREATE INDEX IF NOT EXISTS preview_by_day ON preview (last_day, id, size)");
    }

    // Removes the entries that haven't been used for the longest time. Frees more than `size`, so
    // that this happens less often.
    void freeSpaceFor(SqlConnection& connection, qint64 size) const
    {
        // In an empty table, sum() gives NULL, which is the inner optional.
        const auto total = connection.first<std::optional<qint64>>("SELECT sum(size) FROM preview");
        qint64 excess = total.value_or(0).value_or(0) + size - m_limit;
        if (excess <= 0)
            return;
        // With a limit of 190 million, 185 million stored and 10 million to add, the excess is 5
        // million; another 19 million makes 24 million to free.
        excess += m_limit / 10;
        // The ids are collected first, and the block ends the query, because deleting from a table
        // during a SELECT on it can change which rows follow.
        std::vector<qint64> removedIds;
        {
            auto rows = connection.query("SELECT id, size FROM preview ORDER BY last_day, id");
            while (excess > 0 && rows.next()) {
                removedIds.push_back(rows.value<qint64>(0));
                excess -= rows.value<qint64>(1);
            }
        }
        for (const qint64 id : removedIds)
            connection.execute("DELETE FROM preview WHERE id = ?", id);
    }

    // Failures are only logged: without the cache, everything is downloaded again.
    bool attempt(const auto& work)
    {
        try {
            work();
            return true;
        } catch (const DatabaseError& error) {
            logWarning(
                QStringLiteral("The cache can't be used: ") + QString::fromUtf8(error.what()));
            return false;
        }
    }

    QString m_path;
    qint64 m_limit;
    std::unique_ptr<SqlConnection> m_connection;
};

UserCache::UserCache(
    const QString& path, std::shared_ptr<DatabasePasswordStore> passwords, qint64 limit)
    : m_passwords(std::move(passwords))
    , m_file(std::make_shared<UserCacheFile>(path, limit))
{
    m_thread.setMaxThreadCount(1);
}

UserCache::~UserCache()
{
    m_thread.waitForDone();
    // Closes the file on another thread, because closing may write to the disk. At the end of the
    // program, the destructor of m_file closes it.
    if (QCoreApplication::instance())
        QThreadPool::globalInstance()->start(
            [file = std::move(m_file)]() mutable { file.reset(); });
}

Task<bool> UserCache::isOpen()
{
    if (m_opened)
        co_return co_await Promise(*m_opened);
    // Stored before the first co_await, so a call that arrives during the opening waits for this
    // result instead of opening the file again. A failure is kept as well.
    const Promise<bool> opened;
    m_opened = opened;
    const auto password = co_await m_passwords->readDatabasePassword();
    bool isOpen = password && *password;
    if (isOpen) {
        isOpen = co_await runInBackground(
            [file = m_file, key = **password] { return file->open(key); }, &m_thread);
    }
    opened.completeOnce(isOpen);
    co_return isOpen;
}

Task<std::optional<QByteArray>> UserCache::read(QString key)
{
    if (!co_await isOpen())
        co_return std::nullopt;
    co_return co_await runInBackground([file = m_file, key] { return file->read(key); }, &m_thread);
}

Task<> UserCache::write(QString key, QByteArray content)
{
    if (co_await isOpen()) {
        co_await runInBackground(
            [file = m_file, key, content] { file->write(key, content); }, &m_thread);
    }
}
