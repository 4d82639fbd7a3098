#pragma once

#include "core/database/converted_columns.h"
#include "core/database/table.h"

#include <QVariant>

// What rows and companions look like outside of the database. These forms hold what people wrote:
// they never go to a log.

template <class Row>
concept RowOrCompanion = requires { Row::columns; };

template <RowOrCompanion Row>
constexpr bool isCompanion = std::is_same_v<decltype(Row::createdAt), OptionalValue<QDateTime>>;

QString toText(qint64 value);
QString toText(bool value);
QString toText(const QString& value);
QString toText(const QDateTime& value);
QString toText(PeekType value);
QString toText(const Interlocutor& value);
template <class T>
QString toText(const std::optional<T>& value)
{
    return value ? toText(*value) : QStringLiteral("null");
}

// A date-time as milliseconds since 1970, a PeekType by name, an Interlocutor as an object.
template <class T>
QVariant toJson(const T& value)
{
    if constexpr (std::is_same_v<T, QDateTime>)
        return value.toMSecsSinceEpoch();
    else if constexpr (std::is_same_v<T, PeekType>)
        return std::get<QString>(SqlType<PeekType>::toSql(value));
    else if constexpr (std::is_same_v<T, Interlocutor>)
        return QVariantMap{
            {QStringLiteral("id"), value.id}, {QStringLiteral("type"), int(value.type)}};
    else
        return QVariant::fromValue(value);
}
template <class T>
QVariant toJson(const std::optional<T>& value)
{
    return value ? toJson(*value) : QVariant();
}

// The columns that the row or companion gives; a row's empty ones are left out.
template <RowOrCompanion Row>
std::vector<std::pair<QByteArray, SqlValue>> toColumnValues(const Row& row)
{
    std::vector<std::pair<QByteArray, SqlValue>> values;
    const auto add = [&]<class Value>(std::string_view column, const Value& value) {
        const SqlValue stored = SqlType<Value>::toSql(value);
        if (isCompanion<Row> || stored != SqlValue())
            values.emplace_back(QByteArray(column.data(), qsizetype(column.size())), stored);
    };
    const auto addGiven = [&](const auto& column) {
        const auto& value = row.*column.field;
        if constexpr (!isCompanion<Row>)
            add(column.name, value);
        else if (value)
            add(column.name, *value);
    };
    std::apply([&](const auto&... column) { (addGiven(column), ...); }, Row::columns);
    return values;
}

// The fields in the table's order.
template <RowOrCompanion Row>
QList<std::pair<QString, QVariant>> toJsonMap(const Row& row)
{
    return std::apply(
        [&](const auto&... column) {
            return QList<std::pair<QString, QVariant>>{
                {rowFieldName(column.name), toJson(row.*column.field)}...};
        },
        Row::columns);
}

// The engine numbers the rows of a table that has no number of its own for them.
template <template <template <class> class> class Entity, template <class> class As>
bool hasHiddenRowId(const Entity<As>&)
{
    return std::ranges::none_of(Table<Entity>::schema().columns, &ColumnRules::isRowId);
}

// "ContactEntityData(createdAt: 2026-03-02T09:00:00.000, contactId: 7, externalId: null)"
template <RowOrCompanion Row>
QString toText(const Row& row)
{
    const auto textOf = [](const auto& value) {
        if constexpr (!isCompanion<Row>)
            return toText(value);
        else
            return value ? QStringLiteral("Value(%1)").arg(toText(*value))
                         : QStringLiteral("Value.absent()");
    };
    QStringList fields = std::apply(
        [&](const auto&... column) {
            return QStringList{
                rowFieldName(column.name) + QStringLiteral(": ") + textOf(row.*column.field)...};
        },
        Row::columns);
    if (isCompanion<Row> && hasHiddenRowId(row))
        fields.append(QStringLiteral("rowid: Value.absent()"));
    QString name = rowFieldName(Row::table.name);
    name[0] = name[0].toUpper();
    return name + (isCompanion<Row> ? QStringLiteral("Companion(") : QStringLiteral("Data("))
        + fields.join(QStringLiteral(", ")) + u')';
}

template <RowOrCompanion Row>
size_t qHash(const Row& row, size_t seed = 0)
{
    return qHash(toText(row), seed);
}
