#pragma once

#include "core/database/database_error.h"
#include "core/database/sql_value.h"

#include <QByteArray>
#include <QSet>

#ifndef Q_MOC_RUN
#include <functional>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <utility>
#endif

struct sqlite3;
struct sqlite3_stmt;

using TableNames = QSet<QByteArray>;

// A prepared statement and the tables that it writes.
struct SqlStatement {
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> handle;
    TableNames written;
};

// A connection to an encrypted file, or to a database in memory if the path is empty. Used on one
// thread at a time. Throws a DatabaseError for every failure.
class SqlConnection {
public:
    // An encrypted file can only be read with the page size that it was created with.
    SqlConnection(const QString& path, const QString& password, int pageSize);
    SqlConnection(const SqlConnection&) = delete;
    SqlConnection& operator=(const SqlConnection&) = delete;
    ~SqlConnection();

    // Reads the result of a query row by row.
    class Rows {
    public:
        Rows(SqlConnection& connection, const QByteArray& sql, const SqlValues& values);
        Rows(const Rows&) = delete;
        Rows& operator=(const Rows&) = delete;
        ~Rows();

        bool next();
        SqlValue value(int column) const;
        template <class T>
        T value(int column) const
        {
            return SqlType<T>::fromSql(value(column));
        }
        QByteArray bytes(int column) const;
        // -1 if the result has no column with this name.
        int columnOf(const QByteArray& name) const;

    private:
        friend class SqlConnection;

        SqlConnection& m_connection;
        QByteArray m_sql;
        SqlStatement m_statement;
    };

    template <class... Values>
    Rows query(const QByteArray& sql, const Values&... values)
    {
        return Rows(*this, sql, {SqlType<Values>::toSql(values)...});
    }

    // Includes temporary tables of this connection.
    bool hasTable(const QByteArray& name);

    // The first value of the first row, if there is one.
    template <class T, class... Values>
    std::optional<T> first(const QByteArray& sql, const Values&... values)
    {
        Rows rows = query(sql, values...);
        return rows.next() ? std::optional(rows.value<T>(0)) : std::nullopt;
    }

    // Returns how many rows were changed.
    template <class... Values>
    int execute(const QByteArray& sql, const Values&... values)
    {
        return executeWith(sql, {SqlType<Values>::toSql(values)...});
    }
    int executeWith(const QByteArray& sql, const SqlValues& values);

    // Runs the change as one transaction: all of it is stored, or nothing.
    template <class Change>
    std::invoke_result_t<Change, SqlConnection&> transaction(const Change& change)
    {
        execute("BEGIN IMMEDIATE");
        Rollback rollback{*this};
        if constexpr (std::is_void_v<std::invoke_result_t<Change, SqlConnection&>>) {
            change(*this);
            commit(rollback);
        } else {
            auto result = change(*this);
            commit(rollback);
            return result;
        }
    }

    // Frees the cached pages and prepared statements.
    void returnMemory();

    // Whether the open file has been moved or deleted.
    bool hasMoved() const;

    // Keeps the destructor from deleting the write-ahead log. Call this if the file was replaced:
    // the log at its path then belongs to the new file.
    void keepLogsOnClose();

    // Whether a statement has failed because the file is damaged.
    bool isDamaged() const { return m_isDamaged; }

    // Called with the tables that a transaction has changed.
    std::function<void(const TableNames&)> onCommit;

private:
    struct Rollback {
        SqlConnection& connection;
        bool isNeeded = true;
        ~Rollback();
    };

    void applyDatabaseKey(const QString& password, int pageSize);
    void commit(Rollback& rollback);
    SqlStatement prepare(const QByteArray& sql);
    void check(int resultCode);

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> m_handle;
    std::unordered_map<QByteArray, SqlStatement> m_idleStatements;
    TableNames* m_writtenByPrepared = nullptr;
    TableNames m_changedTables;
    bool m_isDamaged = false;
};
