/*
 * Turns the description of a table into SQL and checks each inserted row against it. columnRules()
 * makes a column's declaration and the value it gets when an insert omits it; the TableSchema
 * constructor joins these into one CREATE and three INSERT statements. completed() then fills the
 * gaps in a row. Statements and values both follow the order of `columns`, which alone ties a
 * value to its placeholder.
 */
#include "core/database/table.h"

// Converts "created_at" to "createdAt".
static QString rowFieldName(std::string_view column)
{
    QString name;
    bool isWordStart = false;
    for (const QChar character : QString::fromLatin1(column.data(), qsizetype(column.size()))) {
        if (character != u'_')
            name += isWordStart ? character.toUpper() : character;
        isWordStart = character == u'_';
    }
    return name;
}

// The quotes let a column have an SQL keyword as its name, such as "order" in ContactGroupEntity.
static QByteArray quoted(QByteArrayView name)
{
    return '"' + name.toByteArray() + '"';
}

static QByteArray quotedList(std::string_view names)
{
    QByteArrayList quotedNames;
    for (const QByteArray& name : QByteArray(names.data(), qsizetype(names.size())).split(','))
        quotedNames.append(quoted(name.trimmed()));
    return quotedNames.join(", ");
}

ColumnRules columnRules(std::string_view name, const char* declaredType, bool isNullable,
    bool isBoolean, const ColumnFormat& format, std::string_view key)
{
    ColumnRules rules{
        .name = QByteArray(name.data(), qsizetype(name.size())), .isNullable = isNullable};
    const QByteArray quotedName = quoted(rules.name);
    rules.declaration = quotedName + ' ' + declaredType + (isNullable ? " NULL" : " NOT NULL");
    if (format.defaultValue)
        rules.declaration += " DEFAULT " + QByteArray::number(*format.defaultValue);
    // A CHECK accepts NULL in SQLite, so a nullable boolean can still be null.
    if (isBoolean)
        rules.declaration += " CHECK (" + quotedName + " IN (0, 1))";
    if (!format.constraint.empty())
        rules.declaration += ' ' + std::string(format.constraint);

    // SQLite generates the value of a primary key that consists of a single integer column.
    const bool isRowId = format.constraint.starts_with("PRIMARY KEY")
        || (name == key && std::string_view(declaredType) == "INTEGER");
    rules.isCreationTime = name == "created_at";
    // The default comes first: static_id of ContactListEntity is an integer key, but gets 0
    // instead of a generated value. For a row id, inserting null makes SQLite pick the number,
    // even though the column is NOT NULL.
    if (format.defaultValue)
        rules.valueWhenAbsent = qint64(*format.defaultValue);
    else if (isNullable || isRowId)
        rules.valueWhenAbsent = SqlValue();
    return rules;
}

TableSchema::TableSchema(const TableFormat& format, std::vector<ColumnRules> columns)
    : name(format.name.data(), qsizetype(format.name.size()))
    , columns(std::move(columns))
{
    QByteArrayList definitions;
    QByteArrayList names;
    // The parameter `columns` has been moved from, hence `this->`.
    for (const ColumnRules& column : this->columns) {
        definitions.append(column.declaration);
        names.append(quoted(column.name));
    }
    if (!format.key.empty())
        definitions.append("PRIMARY KEY (" + quotedList(format.key) + ')');
    if (!format.uniqueKey.empty())
        definitions.append("UNIQUE (" + quotedList(format.uniqueKey) + ')');
    // A table that already exists keeps its old columns, whatever the description says now.
    createStatement
        = "CREATE TABLE IF NOT EXISTS " + quoted(name) + " (" + definitions.join(", ") + ");";

    const QByteArray target = " INTO " + quoted(name) + " (" + names.join(", ") + ") VALUES ("
        + QByteArrayList(names.size(), "?").join(", ") + ')';
    // The order is that of OnConflict, whose value is the index in Table::write().
    insertStatements
        = {"INSERT" + target, "INSERT OR REPLACE" + target, "INSERT OR IGNORE" + target};
}

SqlValues TableSchema::completed(std::vector<std::optional<SqlValue>> given) const
{
    SqlValues values;
    QString failures;
    // Failures are collected, so that one exception names every refused column.
    const auto refuse = [&](const ColumnRules& column, const QString& reason) {
        failures += u'\n' + rowFieldName(column.name.constData()) + QStringLiteral(": ") + reason;
    };
    for (size_t i = 0; i < columns.size(); ++i) {
        const ColumnRules& column = columns[i];
        // This comes before the checks, because created_at usually has no valueWhenAbsent and
        // would be refused. A null time is replaced, too.
        if (column.isCreationTime && given[i].value_or(SqlValue()) == SqlValue())
            given[i] = QDateTime::currentSecsSinceEpoch();
        // Only the given value is tested for null. An omitted row id passes, although its
        // valueWhenAbsent is null; an explicit null is refused.
        if (!given[i] && !column.valueWhenAbsent) {
            refuse(column, QStringLiteral("This value was required, but isn't present"));
        } else if (given[i] == SqlValue() && !column.isNullable) {
            refuse(column,
                QStringLiteral("This column is not nullable and doesn't have a default value. "
                               "Null fields thus can't be inserted."));
        } else {
            values.push_back(*(given[i] ? given[i] : column.valueWhenAbsent));
        }
    }
    if (!failures.isEmpty())
        throw DatabaseError(DatabaseError::Kind::failed, QString::fromUtf8(name) + failures);
    return values;
}
