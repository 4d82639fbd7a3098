#include "core/database/local_database.h"

#include "core/database/schema.h"
#include "core/log/log.h"

#include <QFile>
#include <QtEndian>

#include <array>
#include <atomic>
#include <span>

// New files have large pages, which are read faster. The second size is the library's own, of
// files that were made without a choice.
static constexpr std::array pageSizes{4096, 1024};

// Files of the second size may have the journal of a transaction that was cut short. Undoing that
// with another size makes the library read beyond its memory, so the journal's own word counts.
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

// Nothing when the file can't be decrypted or is damaged. Runs on the database's thread.
static std::unique_ptr<SqlConnection> openExisting(const QString& path, const QString& password)
{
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

// The file itself goes last: its logs must never meet a new one.
static void removeFile(const QString& path)
{
    logDebug(QStringLiteral("Deleting existing database file"));
    for (const char* suffix : {"-journal", "-wal", "-shm", ""})
        QFile::remove(path + QLatin1String(suffix));
}

// How many files are just being closed. None is opened meanwhile, for it may be one of them.
static std::atomic<int> closing = 0;

static std::unique_ptr<SqlConnection> openConnection(const QString& path, const QString& password)
{
    while (const int count = closing)
        closing.wait(count);
    if (auto connection = openExisting(path, password))
        return connection;
    removeFile(path);
    auto connection = openExisting(path, password);
    if (!connection) {
        throw DatabaseError(DatabaseError::Kind::unavailable,
            QStringLiteral("The damaged database file can't be replaced"));
    }
    return connection;
}

static void closeConnection(std::unique_ptr<SqlConnection> connection, const QString& path)
{
    const bool isDamaged = connection && connection->isDamaged();
    connection.reset();
    if (isDamaged && !path.isEmpty())
        removeFile(path);
}

Task<std::shared_ptr<LocalDatabase>> LocalDatabase::open(QString path, QString password)
{
    const std::shared_ptr<LocalDatabase> database(new LocalDatabase(path));
    co_await database->m_thread.run([&] {
        database->m_connection = openConnection(path, password);
        database->m_connection->onCommit = [raw = database.get()](const TableNames& changed) {
            raw->m_thread.post([raw, changed] { raw->refreshWatchersOf(changed); });
        };
    });
    co_return database;
}

LocalDatabase::~LocalDatabase()
{
    if (!m_connection)
        return;
    // Closing may write; that doesn't hold up the user. The program's end waits for this pool.
    ++closing;
    QThreadPool::globalInstance()->start(
        [connection = std::make_shared<std::unique_ptr<SqlConnection>>(std::move(m_connection)),
            path = m_path] {
            closeConnection(std::move(*connection), path);
            --closing;
            closing.notify_all();
        });
}

SqlConnection& LocalDatabase::connection() const
{
    if (!m_connection)
        throw DatabaseError(DatabaseError::Kind::closed, QStringLiteral("The database is closed"));
    return *m_connection;
}

void LocalDatabase::PendingChange::await_suspend(std::coroutine_handle<> coroutine)
{
    waiter = coroutine;
    const std::lock_guard lock(database.m_pendingMutex);
    database.m_pending.push_back(this);
    if (database.m_pending.size() == 1)
        database.m_thread.start([&database = database] { database.makePendingChanges(); });
}

void LocalDatabase::PendingChange::await_resume() const
{
    if (error)
        std::rethrow_exception(error);
}

void LocalDatabase::makePendingChanges()
{
    // Those who wait go on together, and the window must have its turn in between.
    static constexpr size_t mostTogether = 2000;
    std::unique_lock lock(m_pendingMutex);
    const auto end = m_pending.begin() + std::ptrdiff_t(std::min(mostTogether, m_pending.size()));
    const PendingChanges changes(m_pending.begin(), end);
    m_pending.erase(m_pending.begin(), end);
    if (!m_pending.empty())
        m_thread.start([this] { makePendingChanges(); }, DatabaseThread::Turn::next);
    lock.unlock();

    makeTogether(changes);
    m_thread.post([this, changes] {
        noteWhetherWritable(changes);
        for (const PendingChange* change : changes)
            change->waiter.resume();
    });
}

void LocalDatabase::makeTogether(const PendingChanges& changes)
{
    bool isChanging = false;
    try {
        connection().transaction([&](SqlConnection& transaction) {
            isChanging = true;
            for (const PendingChange* change : changes)
                change->make(transaction);
            isChanging = false;
        });
    } catch (...) {
        for (PendingChange* change : changes) {
            if (isChanging && changes.size() > 1)
                makeTogether({change});
            else
                change->error = std::current_exception();
        }
    }
}

static bool isRefused(const std::exception_ptr& error)
{
    try {
        if (error)
            std::rethrow_exception(error);
        return false;
    } catch (const DatabaseError& failure) {
        return failure.kind == DatabaseError::Kind::unavailable;
    } catch (...) {
        return false;
    }
}

void LocalDatabase::noteWhetherWritable(const PendingChanges& made) const
{
    const auto error = [](const PendingChange* change) { return change->error; };
    if (const auto refused = std::ranges::find_if(made, isRefused, error); refused != made.end()) {
        if (isWritable.value())
            logError(QStringLiteral("LocalDatabase: nothing can be stored"), (*refused)->error);
        isWritable.set(false);
    } else if (std::ranges::find(made, nullptr, error) != made.end()) {
        isWritable.set(true);
    }
}

void LocalDatabase::refreshWatchersOf(const TableNames& changedTables)
{
    std::erase_if(m_watchers, [](const auto& watcher) { return watcher.expired(); });
    const auto watchers = m_watchers; // a listener may watch another query
    for (const auto& weak : watchers) {
        const auto watcher = weak.lock();
        if (watcher && watcher->tables.intersects(changedTables))
            std::ignore = watcher->refresh();
    }
}

Task<> LocalDatabase::close()
{
    for (const auto& weak : std::exchange(m_watchers, {})) {
        if (const auto watcher = weak.lock())
            watcher->isEnded = true;
    }
    co_await m_thread.run([this] { closeConnection(std::move(m_connection), m_path); });
}
