/*
 * Lets coroutines read and change the database on one database thread and continues them on the
 * thread that created the object. Each awaited Step joins a queue, from which a read is run alone
 * and successive changes share a transaction. Changes that find no space can wait for a later
 * attempt, and a damaged or deleted file is made again from the rows that are still readable.
 * Commits report their tables, whose watchers then refresh.
 */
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
    // Only now, because the folder must exist to be watched, and it does once the file is open.
    database->watchFolder();
    co_return database;
}

LocalDatabase::~LocalDatabase()
{
    // Work on the database thread uses this object's members, so it must end before they are
    // destroyed.
    m_thread.finish();
    if (m_connection)
        m_file.closeInBackground(std::move(m_connection)); // so that the user needn't wait
}

SqlConnection& LocalDatabase::connection()
{
    if (m_isClosed)
        throw DatabaseError(DatabaseError::Kind::closed, QStringLiteral("The database is closed"));
    // If opening fails, `m_connection` stays null and the next call tries again.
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
    // Set before the step is queued, because the database thread may take the step from then on.
    waiter = coroutine;
    const std::lock_guard lock(database.m_stepsMutex);
    database.m_steps.push_back(this);
    // While the queue isn't empty, one call of runNextSteps() is pending. The first step starts
    // it, and nextSteps() starts the next one if steps remain. That is why nextSteps() may rely on
    // a front element.
    if (database.m_steps.size() == 1)
        database.m_thread.start([&database = database] { database.runNextSteps(); });
}

void LocalDatabase::Step::await_resume() const
{
    if (error)
        std::rethrow_exception(error);
}

LocalDatabase::Steps LocalDatabase::nextSteps()
{
    // All waiting coroutines of a batch continue in one event, which must not block the window for
    // long.
    static constexpr size_t maxBatch = 2000;
    const std::lock_guard lock(m_stepsMutex);
    const auto canJoin = [](const Step* step) { return step->isChange; };
    // Takes the changes at the front, or a single read, and so keeps the order. Change, change,
    // read, change becomes three batches, and 2500 changes become 2000 and 500.
    const auto end = canJoin(m_steps.front())
        ? std::find_if_not(m_steps.begin(),
              m_steps.begin() + std::ptrdiff_t(std::min(maxBatch, m_steps.size())), canJoin)
        : m_steps.begin() + 1;
    const Steps next(m_steps.begin(), end);
    m_steps.erase(m_steps.begin(), end);
    if (!m_steps.empty())
        m_thread.start([this] { runNextSteps(); });
    return next;
}

void LocalDatabase::runNextSteps()
{
    const Steps steps = nextSteps();
    Step* first = steps.front();
    if (first->isChange)
        return writeChanges(steps);
    try {
        first->run();
    } catch (...) {
        first->error = std::current_exception();
    }
    // The step belongs to the waiting coroutine and may be gone once that continues, so nothing
    // here may use it after this.
    m_thread.post([first] { first->waiter.resume(); });
}

static bool hasKind(DatabaseError::Kind kind, const std::exception_ptr& error)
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
    return hasKind(DatabaseError::Kind::unavailable, error);
}

void LocalDatabase::writeChanges(const Steps& next)
{
    // Refused changes are older than the new ones and go first. `next` is empty when only they are
    // tried again.
    Steps changes = std::exchange(m_refused, {});
    changes.insert(changes.end(), next.begin(), next.end());
    if (changes.empty())
        return;
    writeInOneTransaction(changes);
    for (Step* change : changes) {
        if (hasKind(DatabaseError::Kind::unreadable, change->error)) {
            change->error = nullptr;
            writeInOneTransaction({change}); // this replaces the damaged file first
        }
    }

    Steps ended;
    std::exception_ptr refusal;
    bool isAnyStored = false;
    for (Step* change : changes) {
        const bool isUnavailable = isRefused(change->error);
        if (isUnavailable)
            refusal = change->error;
        isAnyStored |= !change->error;
        // The coroutine of a refused change stays suspended until a later attempt. After the end
        // of the session it gets the error instead.
        if (isUnavailable && change->waitsForSpace && !m_isSessionOver)
            m_refused.push_back(change);
        else
            ended.push_back(change);
    }
    // A successful write doesn't clear an old error, so the next attempt must start without one.
    for (Step* change : m_refused)
        change->error = nullptr;

    m_thread.post([this, ended, refusal, isAnyStored, isWaiting = !m_refused.empty()] {
        updateIsWritable(refusal, isAnyStored);
        m_nextAttempt = {};
        if (isWaiting) {
            m_nextAttempt
                = SystemClock().after(5s, [this] { m_thread.start([this] { writeChanges({}); }); });
        }
        // Last, so that the coroutines already see the updated isWritable.
        for (const Step* change : ended)
            change->waiter.resume();
    });
}

// Stores all changes together if possible. If one of several fails while running, each is tried
// alone, so that a wrong change B between A and C fails by itself. If the failure lies outside the
// changes, such as in opening or committing, all of them get its error. A single change isn't
// split again, which ends the recursion.
void LocalDatabase::writeInOneTransaction(const Steps& changes)
{
    bool isChanging = false;
    std::exception_ptr refusal;
    try {
        restoreFileIfNeeded();
        connection().transaction([&](SqlConnection&) {
            isChanging = true;
            for (const Step* change : changes)
                change->run();
            isChanging = false;
        });
        restoreFileIfNeeded(); // the file may have been deleted during the transaction
        return;
    } catch (...) {
        if (!isChanging || changes.size() == 1)
            refusal = std::current_exception();
    }
    for (Step* change : changes) {
        if (refusal)
            change->error = refusal;
        else
            writeInOneTransaction({change});
        // If there is no space for a change, later changes must not be written before it.
        if (isRefused(change->error))
            refusal = change->error;
    }
}

void LocalDatabase::restoreFileIfNeeded()
{
    if (m_file.isIntact(connection()))
        return;
    logWarning(QStringLiteral("The database's file is damaged or deleted, making it again"));
    auto restored = m_file.restoreFrom(connection());
    restored->onCommit = m_connection->onCommit;
    // Read before the old connection is replaced. If the file was only deleted, the old connection
    // could still read its rows, so watchers needn't refresh.
    const bool wasDamaged = m_connection->isDamaged();
    m_connection = std::move(restored);
    if (!wasDamaged)
        return;
    TableNames tables; // all tables, because each may have lost rows
    for (const TableSchema* table : allTables())
        tables.insert(table->name);
    m_connection->onCommit(tables);
}

void LocalDatabase::updateIsWritable(const std::exception_ptr& refusal, bool isAnyStored) const
{
    if (refusal) {
        // Logs only the transition, not each failed attempt that follows every 5 seconds.
        if (isWritable.value())
            logError(QStringLiteral("Nothing can be stored"), refusal);
        m_isWritable.set(false);
    } else if (isAnyStored) {
        m_isWritable.set(true);
    }
}

void LocalDatabase::watchFolder()
{
    if (m_file.path.isEmpty())
        return;
    QObject::connect(&m_folder, &QFileSystemWatcher::directoryChanged, &m_folder,
        [this] { m_thread.start([this] { checkFile(); }); });
    m_folder.addPath(QFileInfo(m_file.path).path());
}

void LocalDatabase::checkFile()
{
    // Without this, connection() below would open a file that isn't in use yet, or throw after
    // close().
    if (!m_connection)
        return;
    try {
        const bool wasIntact = m_file.isIntact(*m_connection);
        restoreFileIfNeeded();
        m_thread.post([this, wasIntact] {
            if (!wasIntact)
                m_isWritable.set(true);
            m_folder.addPath(QFileInfo(m_file.path).path()); // it may be a new folder
        });
    } catch (const DatabaseError&) {
        m_thread.post([this] {
            m_isWritable.set(false);
            m_nextCheck
                = SystemClock().after(10s, [this] { m_thread.start([this] { checkFile(); }); });
        });
    }
}

// Watchers are held weakly, so those without an owner are dropped here first.
void LocalDatabase::refreshWatchersOf(const TableNames& changedTables)
{
    std::erase_if(m_watchers, [](const auto& watcher) { return watcher.expired(); });
    const auto watchers = m_watchers; // a listener may watch another query
    // Newest first: the query of an open chat, which the user is looking at, is newer than the
    // queries that run during the whole session.
    for (const auto& weak : watchers | std::views::reverse) {
        const auto watcher = weak.lock();
        if (watcher && watcher->tables.intersects(changedTables))
            std::ignore = watcher->refresh();
    }
}

void LocalDatabase::endSession()
{
    m_thread.start([this] {
        // Set on the database thread, where writeChanges() reads it. The refused changes then get
        // one last attempt, after which their coroutines continue either way.
        m_isSessionOver = true;
        writeChanges({});
    });
}

Task<> LocalDatabase::close()
{
    endSession();
    for (const auto& weak : std::exchange(m_watchers, {})) {
        if (const auto watcher = weak.lock())
            watcher->isEnded = true;
    }
    // Not a change, so it runs alone, after the steps queued before it. Later uses of connection()
    // throw `closed`.
    co_await Step{*this, false, [this] {
                      m_isClosed = true;
                      m_file.close(std::move(m_connection));
                  }};
}
