#pragma once

#include <QDateTime>
#include <QString>

#ifndef Q_MOC_RUN
#include <optional>
#include <variant>
#include <vector>
#endif

// The value of a column: null, an integer, a text or bytes.
using SqlValue = std::variant<std::monostate, qint64, QString, QByteArray>;
using SqlValues = std::vector<SqlValue>;

// Converts a C++ type to the value of a column and back. Specialised for each type that a table
// uses.
template <class T>
struct SqlType;

template <>
struct SqlType<qint64> {
    static constexpr auto declaration = "INTEGER";
    static SqlValue toSql(qint64 value) { return value; }
    static qint64 fromSql(const SqlValue& value) { return std::get<qint64>(value); }
};

template <>
struct SqlType<bool> {
    static constexpr auto declaration = "INTEGER";
    static SqlValue toSql(bool value) { return qint64(value); }
    static bool fromSql(const SqlValue& value) { return std::get<qint64>(value) != 0; }
};

template <>
struct SqlType<QString> {
    static constexpr auto declaration = "TEXT";
    static SqlValue toSql(const QString& value) { return value; }
    static QString fromSql(const SqlValue& value) { return std::get<QString>(value); }
};

// Only writes byte arrays. Rows::bytes() reads them.
template <>
struct SqlType<QByteArray> {
    static SqlValue toSql(const QByteArray& value) { return value; }
};

// Seconds since 1970. An invalid date-time is stored as null.
template <>
struct SqlType<QDateTime> {
    static constexpr auto declaration = "INTEGER";
    static SqlValue toSql(const QDateTime& value)
    {
        return value.isValid() ? SqlValue(value.toMSecsSinceEpoch() / 1000) : SqlValue();
    }
    static QDateTime fromSql(const SqlValue& value)
    {
        return QDateTime::fromSecsSinceEpoch(std::get<qint64>(value), Qt::UTC);
    }
};

template <class T>
struct SqlType<std::optional<T>> {
    static constexpr auto declaration = SqlType<T>::declaration;
    static SqlValue toSql(const std::optional<T>& value)
    {
        return value ? SqlType<T>::toSql(*value) : SqlValue();
    }
    static std::optional<T> fromSql(const SqlValue& value)
    {
        if (std::holds_alternative<std::monostate>(value))
            return std::nullopt;
        return SqlType<T>::fromSql(value);
    }
};
