#include "core/database/local_database.h"

#include "core/database/schema.h"
#include "core/log/log.h"

#include <QFileInfo>

#include <ranges>

using namespace std::chrono_literals;

Task<std::shared_ptr<LocalDatabase>> LocalDatabase::open(
    QString path, QString password, QString formerPath)
{
    const std::shared_ptr<LocalDatabase> database(new LocalDatabase({path, password, formerPath}));
    co_await database->read([](SqlConnection&) { }); // opens the file
    database->followFolder();
    co_return database;
}

LocalDatabase::~LocalDatabase()
{
    m_thread.finish();
    if (m_connection)
        m_file.closeInBackground(std::move(m_connection)); // that doesn't hold up the user
}

SqlConnection& LocalDatabase::connection()
{
    if (m_isClosed)
        throw DatabaseError(DatabaseError::Kind::closed, QStringLiteral("The database is closed"));
    if (!m_connection) {
        m_connection = m_file.open();
        m_connection->onCommit = [this](const TableNames& changed) {
            m_thread.post([this, changed] { refreshWatchersOf(changed); });
        };
    }
    return *m_connection;
}

void LocalDatabase::Step::await_suspend(std::coroutine_handle<> coroutine)
{
    waiter = coroutine;
    const std::lock_guard lock(database.m_stepsMutex);
    database.m_steps.push_back(this);
    if (database.m_steps.size() == 1)
        database.m_thread.start([&database = database] { database.takeSteps(); });
}

void LocalDatabase::Step::await_resume() const
{
    if (error)
        std::rethrow_exception(error);
}

LocalDatabase::Steps LocalDatabase::nextSteps()
{
    // Those who wait go on together, and the window must have its turn in between.
    static constexpr size_t mostTogether = 2000;
    const std::lock_guard lock(m_stepsMutex);
    const auto canJoin = [](const Step* step) { return step->isChange; };
    const auto end = canJoin(m_steps.front())
        ? std::find_if_not(m_steps.begin(),
              m_steps.begin() + std::ptrdiff_t(std::min(mostTogether, m_steps.size())), canJoin)
        : m_steps.begin() + 1;
    const Steps next(m_steps.begin(), end);
    m_steps.erase(m_steps.begin(), end);
    if (!m_steps.empty())
        m_thread.start([this] { takeSteps(); });
    return next;
}

void LocalDatabase::takeSteps()
{
    const Steps steps = nextSteps();
    Step* first = steps.front();
    if (first->isChange)
        return takeChanges(steps);
    try {
        first->take();
    } catch (...) {
        first->error = std::current_exception();
    }
    m_thread.post([first] { first->waiter.resume(); });
}

static bool isOf(DatabaseError::Kind kind, const std::exception_ptr& error)
{
    try {
        if (error)
            std::rethrow_exception(error);
        return false;
    } catch (const DatabaseError& failure) {
        return failure.kind == kind;
    } catch (...) {
        return false;
    }
}

static bool isRefused(const std::exception_ptr& error)
{
    return isOf(DatabaseError::Kind::unavailable, error);
}

void LocalDatabase::takeChanges(const Steps& next)
{
    Steps changes = std::exchange(m_refused, {});
    changes.insert(changes.end(), next.begin(), next.end());
    if (changes.empty())
        return;
    takeTogether(changes);
    for (Step* change : changes) {
        if (isOf(DatabaseError::Kind::unreadable, change->error)) {
            change->error = nullptr;
            takeTogether({change}); // which first makes the damaged file again
        }
    }

    Steps ended;
    std::exception_ptr refusal;
    bool isAnyStored = false;
    for (Step* change : changes) {
        const bool isWithoutRoom = isRefused(change->error);
        if (isWithoutRoom)
            refusal = change->error;
        isAnyStored |= !change->error;
        if (isWithoutRoom && change->isPatient && !m_isSessionOver)
            m_refused.push_back(change);
        else
            ended.push_back(change);
    }
    for (Step* change : m_refused)
        change->error = nullptr;

    m_thread.post([this, ended, refusal, isAnyStored, isWaiting = !m_refused.empty()] {
        noteWhetherWritable(refusal, isAnyStored);
        m_nextAttempt = {};
        if (isWaiting) {
            m_nextAttempt
                = SystemClock().after(5s, [this] { m_thread.start([this] { takeChanges({}); }); });
        }
        for (const Step* change : ended)
            change->waiter.resume();
    });
}

void LocalDatabase::takeTogether(const Steps& changes)
{
    bool isChanging = false;
    std::exception_ptr refusal;
    try {
        keepFile();
        connection().transaction([&](SqlConnection&) {
            isChanging = true;
            for (const Step* change : changes)
                change->take();
            isChanging = false;
        });
        keepFile(); // what went into a file that was just deleted isn't stored yet
        return;
    } catch (...) {
        if (!isChanging || changes.size() == 1)
            refusal = std::current_exception();
    }
    for (Step* change : changes) {
        if (refusal)
            change->error = refusal;
        else
            takeTogether({change});
        // Where there was no room for one, none that came later is stored before it.
        if (isRefused(change->error))
            refusal = change->error;
    }
}

void LocalDatabase::keepFile()
{
    if (m_file.isKeptBy(connection()))
        return;
    logWarning(QStringLiteral("The database's file is damaged or deleted, making it again"));
    auto restored = m_file.restoreFrom(connection());
    restored->onCommit = m_connection->onCommit;
    const bool wasDamaged = m_connection->isDamaged();
    m_connection = std::move(restored);
    if (!wasDamaged)
        return;
    TableNames tables; // each may have lost something
    for (const TableSchema* table : allTables())
        tables.insert(table->name);
    m_connection->onCommit(tables);
}

void LocalDatabase::noteWhetherWritable(const std::exception_ptr& refusal, bool isAnyStored) const
{
    if (refusal) {
        if (isWritable.value())
            logError(QStringLiteral("Nothing can be stored"), refusal);
        m_isWritable.set(false);
    } else if (isAnyStored) {
        m_isWritable.set(true);
    }
}

void LocalDatabase::followFolder()
{
    if (m_file.path.isEmpty())
        return;
    QObject::connect(&m_folder, &QFileSystemWatcher::directoryChanged, &m_folder,
        [this] { m_thread.start([this] { checkFile(); }); });
    m_folder.addPath(QFileInfo(m_file.path).path());
}

void LocalDatabase::checkFile()
{
    if (!m_connection)
        return;
    try {
        const bool wasKept = m_file.isKeptBy(*m_connection);
        keepFile();
        m_thread.post([this, wasKept] {
            if (!wasKept)
                m_isWritable.set(true);
            m_folder.addPath(QFileInfo(m_file.path).path()); // it may be another one
        });
    } catch (const DatabaseError&) {
        m_thread.post([this] {
            m_isWritable.set(false);
            m_nextCheck
                = SystemClock().after(10s, [this] { m_thread.start([this] { checkFile(); }); });
        });
    }
}

void LocalDatabase::refreshWatchersOf(const TableNames& changedTables)
{
    std::erase_if(m_watchers, [](const auto& watcher) { return watcher.expired(); });
    const auto watchers = m_watchers; // a listener may watch another query
    // An open chat came later than what is followed all the time, and somebody looks at it.
    for (const auto& weak : watchers | std::views::reverse) {
        const auto watcher = weak.lock();
        if (watcher && watcher->tables.intersects(changedTables))
            std::ignore = watcher->refresh();
    }
}

void LocalDatabase::endSession()
{
    m_thread.start([this] {
        m_isSessionOver = true;
        takeChanges({});
    });
}

Task<> LocalDatabase::close()
{
    endSession();
    for (const auto& weak : std::exchange(m_watchers, {})) {
        if (const auto watcher = weak.lock())
            watcher->isEnded = true;
    }
    co_await Step{*this, false, [this] {
                      m_isClosed = true;
                      m_file.close(std::move(m_connection));
                  }};
}
