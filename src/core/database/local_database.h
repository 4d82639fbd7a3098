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

// One signed-in user's data. The closures given here run on the database's own thread, so they own
// what they use. They run in the order in which they were given.
class LocalDatabase : public KeptAlive {
    ValuePublisher<bool> m_isWritable{true};

public:
    // Opens the file or creates it; one that can't be read is replaced. Without a path the database
    // lives in memory. A file at the former path moves to the new one.
    static Task<std::shared_ptr<LocalDatabase>> open(
        QString path, QString password, QString formerPath = {});

    // False while changes fail because the disk is full or may not be written.
    const ValueStream<bool> isWritable = m_isWritable;

    ~LocalDatabase() override;

    // What `query` finds.
    template <class Query>
    Task<std::invoke_result_t<Query, SqlConnection&>> read(Query query)
    {
        return run(std::move(query), false);
    }

    // Runs the change in a transaction and gives what `change` returns. Changes that wait at the
    // same time share one, which is much faster. When one of them fails, each is retried in a
    // transaction of its own, until one finds no room.
    template <class Change>
    Task<std::invoke_result_t<Change, SqlConnection&>> write(Change change)
    {
        return run(std::move(change), true);
    }

    // As write(), but a change that finds no room is kept and written later, before all that came
    // after it. False when the session ends first.
    template <class Change>
    Task<bool> writeWhenPossible(Change change)
    {
        try {
            co_await Step{.database = *this,
                .isChange = true,
                .take = [&] { change(connection()); },
                .isPatient = true};
            co_return true;
        } catch (const DatabaseError& error) {
            if (error.kind == DatabaseError::Kind::failed)
                throw;
            co_return false;
        }
    }

    // Tries once more to write what is kept. From now on nothing is.
    void endSession();

    // What `query` finds now and after every change of the tables.
    template <class Query>
    WatchedQuery<std::invoke_result_t<Query, SqlConnection&>> watch(TableNames tables, Query query);

    // Blocks until all that was asked for is done: for a program that can't wait in another way.
    void finish() { m_thread.finish(); }

    // Ends the watched queries and closes the file; one that has turned out to be damaged is
    // removed. Everything asked for later fails.
    Task<> close();

private:
    template <class T>
    friend class WatchedQuery;

    // Someone who follows a query.
    struct Watcher : KeptAlive {
        virtual Task<> refresh() = 0;

        TableNames tables;
        bool isEnded = false;
    };

    // What somebody has asked for, and the coroutine that waits for it.
    struct Step {
        LocalDatabase& database;
        bool isChange;
        std::function<void()> take;
        std::coroutine_handle<> waiter = {};
        std::exception_ptr error = nullptr;
        bool isPatient = false;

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
    void takeSteps();
    void takeChanges(const Steps& next);
    void takeTogether(const Steps& changes);
    void keepFile();
    void noteWhetherWritable(const std::exception_ptr& refusal, bool isAnyStored) const;
    void followFolder();
    void checkFile();
    void refreshWatchersOf(const TableNames& changedTables);

    const DatabaseFile m_file;
    DatabaseThread m_thread;
    std::unique_ptr<SqlConnection> m_connection; // this and the next are used on the thread only
    bool m_isClosed = false;
    bool m_isSessionOver = false;
    Steps m_refused; // they wait for room
    std::mutex m_stepsMutex;
    Steps m_steps;
    std::vector<std::weak_ptr<Watcher>> m_watchers;
    QFileSystemWatcher m_folder;
    Subscription m_nextCheck;
    Subscription m_nextAttempt;
};

// The results of one query, for everybody who follows it while the database is open.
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

    // Changes that come close together are answered together. After an error the next change is a
    // new attempt.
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
            // A stream of changes must not spend its time on those who follow it.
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
