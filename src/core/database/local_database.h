#pragma once

#include "core/async/clock.h"
#include "core/async/task.h"
#include "core/database/database_file.h"
#include "core/database/database_thread.h"

#include <QElapsedTimer>
#include <QFileSystemWatcher>

#ifndef Q_MOC_RUN
#include <mutex>
#endif

template <class T>
class WatchedQuery;

// The data of one signed-in user. Queries and changes run later, on the database's own thread and
// in the order of the calls. So they must own the data that they use.
class LocalDatabase : public KeptAlive {
    ValuePublisher<bool> m_isWritable{true};

public:
    // Opens the file or creates it. A file that can't be read is replaced. With an empty path, the
    // database is in memory. A file at `formerPath` is moved to `path`.
    static Task<std::shared_ptr<LocalDatabase>> open(
        QString path, QString password, QString formerPath = {});

    // False while changes fail because the disk is full or read-only.
    const ValueStream<bool> isWritable = m_isWritable;

    ~LocalDatabase() override;

    // Returns the result of `query`.
    template <class Query>
    Task<std::invoke_result_t<Query, SqlConnection&>> read(Query query)
    {
        return run(std::move(query), false);
    }

    // Runs `change` in a transaction and returns its result. Changes that wait at the same time
    // share a transaction, which is much faster. If one of them fails, each runs again in a
    // transaction of its own.
    template <class Change>
    Task<std::invoke_result_t<Change, SqlConnection&>> write(Change change)
    {
        return run(std::move(change), true);
    }

    // Like write(), but waits while the disk is full. Later changes are written after this one.
    // Returns false if the session ends first.
    template <class Change>
    Task<bool> writeWhenPossible(Change change)
    {
        try {
            co_await Step{.database = *this,
                .isChange = true,
                .run = [&] { change(connection()); },
                .waitsForSpace = true};
            co_return true;
        } catch (const DatabaseError& error) {
            if (error.kind == DatabaseError::Kind::failed)
                throw;
            co_return false;
        }
    }

    // Tries once more to write the waiting changes. After this, writeWhenPossible() doesn't wait
    // any more.
    void endSession();

    // Delivers the result of `query` now and after every change of the tables.
    template <class Query>
    WatchedQuery<std::invoke_result_t<Query, SqlConnection&>> watch(TableNames tables, Query query);

    // Blocks until all pending queries and changes are done. For an exit that doesn't return to the
    // event loop.
    void finish() { m_thread.finish(); }

    // Ends the watched queries and closes the file, which is deleted if it is damaged. Later
    // queries and changes fail.
    Task<> close();

private:
    template <class T>
    friend class WatchedQuery;

    // A subscription to a watched query.
    struct Watcher : KeptAlive {
        virtual Task<> refresh() = 0;

        TableNames tables;
        bool isEnded = false;
    };

    // A query or change, and the coroutine that waits for it.
    struct Step {
        LocalDatabase& database;
        bool isChange;
        std::function<void()> run;
        std::coroutine_handle<> waiter = {};
        std::exception_ptr error = nullptr;
        bool waitsForSpace = false;

        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<> coroutine);
        void await_resume() const;
    };
    using Steps = std::vector<Step*>;

    explicit LocalDatabase(DatabaseFile file)
        : m_file(std::move(file))
    {
    }

    template <class Work>
    Task<std::invoke_result_t<Work, SqlConnection&>> run(Work work, bool isChange)
    {
        using Result = std::invoke_result_t<Work, SqlConnection&>;
        if constexpr (std::is_void_v<Result>) {
            co_await Step{*this, isChange, [&] { work(connection()); }};
        } else {
            std::optional<Result> result;
            co_await Step{*this, isChange, [&] { result.emplace(work(connection())); }};
            co_return std::move(*result);
        }
    }

    SqlConnection& connection();
    Steps nextSteps();
    void runNextSteps();
    void writeChanges(const Steps& next);
    void writeInOneTransaction(const Steps& changes);
    void restoreFileIfNeeded();
    void updateIsWritable(const std::exception_ptr& refusal, bool isAnyStored) const;
    void watchFolder();
    void checkFile();
    void refreshWatchersOf(const TableNames& changedTables);

    const DatabaseFile m_file;
    DatabaseThread m_thread;
    std::unique_ptr<SqlConnection> m_connection; // these four are used only on m_thread
    bool m_isClosed = false;
    bool m_isSessionOver = false;
    Steps m_refused; // changes that wait for space on the disk
    std::mutex m_stepsMutex;
    Steps m_steps;
    std::vector<std::weak_ptr<Watcher>> m_watchers;
    QFileSystemWatcher m_folder;
    Subscription m_nextCheck;
    Subscription m_nextAttempt;
};

// The results of a query. Listeners get them while the database is open.
template <class T>
class WatchedQuery {
public:
    using Query = std::function<T(SqlConnection&)>;
    using Listener = std::function<void(const T&)>;
    using ErrorListener = std::function<void(std::exception_ptr)>;

    WatchedQuery(std::weak_ptr<LocalDatabase> database, TableNames tables, Query query)
        : m_database(std::move(database))
        , m_tables(std::move(tables))
        , m_query(std::move(query))
    {
    }

    // Changes in quick succession are reported together. After an error, the query runs again at
    // the next change.
    [[nodiscard]] Subscription subscribe(Listener listener, ErrorListener onError = reportUnhandled)
    {
        const auto database = m_database.lock();
        if (!database)
            return {};
        const auto watcher = std::make_shared<Watcher>();
        watcher->tables = m_tables;
        watcher->database = m_database;
        watcher->query = m_query;
        watcher->listener = std::move(listener);
        watcher->onError = std::move(onError);
        database->m_watchers.push_back(watcher);
        std::ignore = watcher->refresh();
        return Subscription(
            std::shared_ptr<void>(watcher.get(), [watcher](void*) { watcher->isEnded = true; }));
    }

private:
    struct Watcher : LocalDatabase::Watcher {
        Task<> refresh() override
        {
            isOutdated = true;
            if (isBusy || isEnded)
                co_return;
            isBusy = true;
            isOutdated = false;
            co_await deliverOnce();
            // Pauses for a multiple of the query's duration, so that constant changes don't keep
            // the database busy with queries.
            pause = SystemClock().after(4 * duration, [this] {
                isBusy = false;
                if (isOutdated)
                    std::ignore = refresh();
            });
        }

        Task<> deliverOnce()
        {
            const auto open = database.lock();
            if (!open)
                co_return;
            try {
                const T result = co_await open->read([this](SqlConnection& connection) {
                    QElapsedTimer timer;
                    timer.start();
                    T found = query(connection);
                    duration = std::chrono::milliseconds(timer.elapsed());
                    return found;
                });
                if (!isEnded)
                    listener(result);
            } catch (...) {
                if (!isEnded)
                    onError(std::current_exception());
            }
        }

        std::weak_ptr<LocalDatabase> database;
        Query query;
        Listener listener;
        ErrorListener onError;
        std::chrono::milliseconds duration{};
        Subscription pause;
        bool isBusy = false;
        bool isOutdated = false;
    };

    std::weak_ptr<LocalDatabase> m_database;
    TableNames m_tables;
    Query m_query;
};

template <class Query>
WatchedQuery<std::invoke_result_t<Query, SqlConnection&>> LocalDatabase::watch(
    TableNames tables, Query query)
{
    return {std::static_pointer_cast<LocalDatabase>(shared_from_this()), std::move(tables),
        std::move(query)};
}
