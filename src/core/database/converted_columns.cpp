/*
 * Turns a PeekType or an Interlocutor into the text of a TEXT column and back. The two directions
 * must stay inverse, because files hold rows that were written earlier. An unknown name in a row
 * ends in a DatabaseError, not in a default value.
 */
#include "core/database/converted_columns.h"

#include "core/database/database_error.h"

#include <QJsonDocument>
#include <QJsonObject>

#include <array>

// A name's position is its enumerator's number: u"video" at position 2 is written for PeekType(2)
// and read back as it. A new enumerator needs its name at the same position.
static constexpr std::array<QStringView, 5> peekTypeNames{
    u"image", u"file", u"video", u"link", u"unknown"};

SqlValue SqlType<PeekType>::toSql(PeekType value)
{
    return peekTypeNames.at(size_t(value)).toString();
}

PeekType SqlType<PeekType>::fromSql(const SqlValue& value)
{
    const auto& name = std::get<QString>(value);
    const auto found = std::ranges::find(peekTypeNames, QStringView(name));
    if (found == peekTypeNames.end()) {
        throw DatabaseError(
            DatabaseError::Kind::failed, QStringLiteral("Unknown PeekType in a stored row"));
    }
    return PeekType(found - peekTypeNames.begin());
}

SqlValue SqlType<Interlocutor>::toSql(const Interlocutor& value)
{
    // "id" always comes first, because QJsonDocument sorts the keys.
    const QJsonObject object{
        {QStringLiteral("id"), value.id}, {QStringLiteral("type"), int(value.type)}};
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

Interlocutor SqlType<Interlocutor>::fromSql(const SqlValue& value)
{
    // Text that isn't a JSON object gives an empty object here, so the check of both fields below
    // also catches damaged text.
    const QJsonObject object = QJsonDocument::fromJson(std::get<QString>(value).toUtf8()).object();
    const QJsonValue id = object[QStringLiteral("id")];
    const QJsonValue typeNumber = object[QStringLiteral("type")];
    if (!id.isString() || !typeNumber.isDouble()) {
        throw DatabaseError(
            DatabaseError::Kind::failed, QStringLiteral("A stored interlocutor can't be read"));
    }
    const auto type = interlocutorTypeFromWire(typeNumber.toInt());
    if (!type) {
        throw DatabaseError(DatabaseError::Kind::failed,
            QStringLiteral("Unknown InterlocutorType for %1").arg(typeNumber.toInt()));
    }
    return {.id = id.toString(), .type = *type};
}
