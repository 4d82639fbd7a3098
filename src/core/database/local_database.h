#pragma once

#include "core/async/clock.h"
#include "core/async/task.h"
#include "core/database/database_thread.h"
#include "core/database/sql_connection.h"

#include <QElapsedTimer>

#ifndef Q_MOC_RUN
#include <mutex>
#endif

template <class T>
class WatchedQuery;

// One signed-in user's data. The closures given here run on the database's own thread, so they own
// what they use. A read finds every change that was asked for before it.
class LocalDatabase : public KeptAlive {
public:
    // Opens the file or creates it; a file that can't be read is replaced. Without a path the
    // database lives in memory.
    static Task<std::shared_ptr<LocalDatabase>> open(QString path, QString password);

    // False while changes fail because the disk is full or may not be written.
    const ValueStream<bool> isWritable{true};

    ~LocalDatabase() override;

    // What `query` finds.
    template <class Query>
    Task<std::invoke_result_t<Query, SqlConnection&>> read(Query query)
    {
        co_return co_await m_thread.run([&] { return query(connection()); });
    }

    // Makes the change whole or not at all, and gives what `change` returns. Changes that wait at
    // the same time share a transaction, which is much faster. When one of them fails, each is made
    // again by itself.
    template <class Change>
    Task<std::invoke_result_t<Change, SqlConnection&>> write(Change change)
    {
        using Result = std::invoke_result_t<Change, SqlConnection&>;
        if constexpr (std::is_void_v<Result>) {
            co_await PendingChange{*this, std::ref(change)};
        } else {
            std::optional<Result> result;
            co_await PendingChange{
                *this, [&](SqlConnection& connection) { result.emplace(change(connection)); }};
            co_return std::move(*result);
        }
    }

    // What `query` finds now and after every change of the tables.
    template <class Query>
    WatchedQuery<std::invoke_result_t<Query, SqlConnection&>> watch(TableNames tables, Query query);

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

    // A change and the coroutine that waits until it is stored.
    struct PendingChange {
        LocalDatabase& database;
        std::function<void(SqlConnection&)> make;
        std::coroutine_handle<> waiter = {};
        std::exception_ptr error = nullptr;

        bool await_ready() const { return false; }
        void await_suspend(std::coroutine_handle<> coroutine);
        void await_resume() const;
    };
    using PendingChanges = std::vector<PendingChange*>;

    explicit LocalDatabase(QString path)
        : m_path(std::move(path))
    {
    }
    SqlConnection& connection() const;
    void makePendingChanges();
    void makeTogether(const PendingChanges& changes);
    void noteWhetherWritable(const PendingChanges& made) const;
    void refreshWatchersOf(const TableNames& changedTables);

    QString m_path;
    DatabaseThread m_thread;
    std::unique_ptr<SqlConnection> m_connection; // used on the thread only
    std::mutex m_pendingMutex;
    PendingChanges m_pending;
    std::vector<std::weak_ptr<Watcher>> m_watchers;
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
                // What waits to be written will ask for another turn.
                const auto find = [&] {
                    QElapsedTimer timer;
                    timer.start();
                    T found = query(open->connection());
                    duration = std::chrono::milliseconds(timer.elapsed());
                    return found;
                };
                const T result = co_await open->m_thread.run(find, DatabaseThread::Turn::first);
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
