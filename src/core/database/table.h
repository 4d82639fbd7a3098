#pragma once

#include "core/database/sql_connection.h"
#include "core/state/optional_value.h"

#ifndef Q_MOC_RUN
#include <array>
#include <string_view>
#include <tuple>
#endif

// Each table is described once, as a struct of its fields:
//
//   template <template <class> class As>
//   struct ContactEntity {
//       As<qint64> contactId = {};
//       ...
//       static constexpr TableFormat table{...};
//       static constexpr std::tuple columns{...};
//   };
//
// With StoredRow, it has a value for every column. With OptionalValue, it is a companion for
// inserts: columns without a value get their default.
template <class T>
using StoredRow = T;

struct TableFormat {
    std::string_view name;
    std::string_view key = {}; // columns, separated by ", "
    std::string_view uniqueKey = {};
};

struct ColumnFormat {
    std::optional<int> defaultValue = {};
    std::string_view constraint = {};
};

template <class Row, class Field>
struct Column {
    using Value = Field;

    std::string_view name;
    Field Row::* field;
    ColumnFormat format = {};
};

template <class Row, class Field>
Column(std::string_view, Field Row::*) -> Column<Row, Field>;
template <class Row, class Field>
Column(std::string_view, Field Row::*, ColumnFormat) -> Column<Row, Field>;

enum class OnConflict : std::uint8_t { fail, replace, ignore };

// The declaration of a column, and its value in inserts that don't set it.
struct ColumnRules {
    QByteArray name;
    QByteArray declaration = {};
    std::optional<SqlValue> valueWhenAbsent = {}; // not set if a value is required
    bool isCreationTime = false;
    bool isNullable = false;
};

// The SQL statements and column rules for a table, made once from its description.
class TableSchema {
public:
    TableSchema(const TableFormat& format, std::vector<ColumnRules> columns);

    QByteArray name;
    std::vector<ColumnRules> columns;
    QByteArray createStatement;
    std::array<QByteArray, 3> insertStatements; // by OnConflict

    // Fills in missing values. Throws a DatabaseError if a required one is missing.
    SqlValues completed(std::vector<std::optional<SqlValue>> given) const;
};

ColumnRules columnRules(std::string_view name, const char* declaredType, bool isNullable,
    bool isBoolean, const ColumnFormat& format, std::string_view key);

template <template <template <class> class> class Entity>
class Table {
public:
    using Data = Entity<StoredRow>;
    using Companion = Entity<OptionalValue>;

    static const TableSchema& schema()
    {
        static const TableSchema schema(Data::table,
            std::apply([](const auto&... column) { return std::vector{rulesOf(column)...}; },
                Data::columns));
        return schema;
    }

    static const QByteArray& name() { return schema().name; }

    // `conditions` is the SQL after the table's name: WHERE, ORDER BY and so on.
    template <class... Values>
    static std::vector<Data> select(
        SqlConnection& connection, const QByteArray& conditions = {}, const Values&... values)
    {
        std::vector<Data> result;
        auto rows = connection.query("SELECT * FROM " + name() + ' ' + conditions, values...);
        const RowReader read(rows);
        while (rows.next())
            result.push_back(read());
        return result;
    }

    static int insert(
        SqlConnection& connection, const Data& row, OnConflict onConflict = OnConflict::fail)
    {
        return write(connection, row, onConflict);
    }
    static int insert(SqlConnection& connection, const Companion& companion,
        OnConflict onConflict = OnConflict::fail)
    {
        return write(connection, companion, onConflict);
    }

    template <class... Values>
    static int remove(
        SqlConnection& connection, const QByteArray& conditions = {}, const Values&... values)
    {
        return connection.execute("DELETE FROM " + name() + ' ' + conditions, values...);
    }

    // Reads this table's rows from the result of a query, which may have other columns, too. With a
    // prefix, the columns are called "prefix.name".
    class RowReader {
    public:
        explicit RowReader(const SqlConnection::Rows& rows, const QByteArray& prefix = {})
            : m_rows(rows)
        {
            for (size_t i = 0; i < m_positions.size(); ++i) {
                const QByteArray& column = schema().columns[i].name;
                m_positions[i] = rows.columnOf(prefix.isEmpty() ? column : prefix + '.' + column);
            }
        }

        Data operator()() const
        {
            Data row;
            const int* position = m_positions.data();
            std::apply([&](const auto&... column) { (read(row, column, *position++), ...); },
                Data::columns);
            return row;
        }

    private:
        template <class Value>
        void read(Data& row, const Column<Data, Value>& column, int position) const
        {
            const SqlValue value = position < 0 ? SqlValue() : m_rows.value(position);
            if (!isOptional<Value> && std::holds_alternative<std::monostate>(value)) {
                throw DatabaseError(DatabaseError::Kind::failed,
                    QString::fromUtf8(
                        name() + ": no value in " + std::string(column.name).c_str()));
            }
            row.*column.field = SqlType<Value>::fromSql(value);
        }

        const SqlConnection::Rows& m_rows;
        std::array<int, std::tuple_size_v<decltype(Data::columns)>> m_positions;
    };

private:
    template <class T>
    static constexpr bool isOptional = false;
    template <class T>
    static constexpr bool isOptional<std::optional<T>> = true;

    template <class Value>
    static ColumnRules rulesOf(const Column<Data, Value>& column)
    {
        constexpr bool isBoolean
            = std::is_same_v<Value, bool> || std::is_same_v<Value, std::optional<bool>>;
        return columnRules(column.name, SqlType<Value>::declaration, isOptional<Value>, isBoolean,
            column.format, Data::table.key);
    }

    template <class Value>
    static std::optional<SqlValue> given(const Data& row, const Column<Data, Value>& column)
    {
        return SqlType<Value>::toSql(row.*column.field);
    }
    template <class Value>
    static std::optional<SqlValue> given(
        const Companion& companion, const Column<Companion, OptionalValue<Value>>& column)
    {
        const OptionalValue<Value>& value = companion.*column.field;
        return value ? std::optional(SqlType<Value>::toSql(*value)) : std::nullopt;
    }

    template <class Row>
    static int write(SqlConnection& connection, const Row& row, OnConflict onConflict)
    {
        std::vector<std::optional<SqlValue>> values
            = std::apply([&](const auto&... column) { return std::vector{given(row, column)...}; },
                Row::columns);
        const SqlValues complete = schema().completed(std::move(values));
        const auto insertWith = [&](OnConflict action) {
            return connection.executeWith(schema().insertStatements[size_t(action)], complete);
        };
        // INSERT OR REPLACE is slower, because SQLite copies each page before changing it, to be
        // able to undo the statement. Most rows are new, so INSERT OR IGNORE is tried first.
        if (onConflict == OnConflict::replace && insertWith(OnConflict::ignore) > 0)
            return 1;
        return insertWith(onConflict);
    }
};
