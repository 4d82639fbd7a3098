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

// One encrypted file, or a database in memory where the path is empty. Used on one thread at a
// time. Every failure is a DatabaseError.
class SqlConnection {
public:
    // The page size is part of an encrypted file's format: another one can't read it.
    SqlConnection(const QString& path, const QString& password, int pageSize);
    SqlConnection(const SqlConnection&) = delete;
    SqlConnection& operator=(const SqlConnection&) = delete;
    ~SqlConnection();

    // The rows of a query, one after the other.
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
        // -1 when the result has no column of this name.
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

    // Also one that only this connection has.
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

    // What has been read and prepared goes; it comes back where it is needed.
    void returnMemory();

    // Whether the file that is open no longer lies where it was opened.
    bool hasMoved() const;

    // Closing removes the file's logs by their names. After this it doesn't, for they are
    // another's.
    void leaveLogs();

    // Whether a statement has met damage.
    bool isDamaged() const { return m_isDamaged; }

    // Told the tables that a transaction has changed.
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
