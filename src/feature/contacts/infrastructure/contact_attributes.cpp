#include "feature/contacts/infrastructure/contact_attributes.h"

#include "core/database/database_error.h"

#include <QHash>

using namespace Qt::StringLiterals;
using Kind = ContactAttributeKind;

static const QHash<QString, Kind>& storedKinds()
{
    static const QHash<QString, Kind> kinds{
        {u"ShowName"_s, Kind::showName},
        {u"QVNumber"_s, Kind::qvNumber},
        {u"ConferenceId"_s, Kind::conferenceId},
        {u"Profession"_s, Kind::profession},
        {u"NoArchive"_s, Kind::noArchive},
        {u"FlagFriend"_s, Kind::flagFriend},
    };
    return kinds;
}

static bool isFlag(Kind kind)
{
    return kind == Kind::noArchive || kind == Kind::flagFriend;
}

static ContactAttribute textAttribute(
    Kind kind, qint64 id, const QString& type, const QString& value)
{
    return {
        .kind = kind, .id = id, .value = value, .typeName = kind == Kind::other ? type : QString()};
}

ContactAttribute attributeFromWire(qint64 id, const QString& type, const QString& value)
{
    Kind kind = storedKinds().value(type, Kind::other);
    if (type == u"ConferenceID")
        kind = Kind::conferenceId;
    else if (kind == Kind::conferenceId)
        kind = Kind::other;
    if (isFlag(kind))
        return {.kind = kind, .id = id, .value = value == u"1"};
    return textAttribute(kind, id, type, value);
}

ContactAttribute attributeFromStore(qint64 id, const QString& type, const QString& value)
{
    const Kind kind = storedKinds().value(type, Kind::other);
    if (!isFlag(kind))
        return textAttribute(kind, id, type, value);
    if (value != u"true" && value != u"false")
        throw DatabaseError(DatabaseError::Kind::failed, u"Invalid boolean: "_s + value);
    return {.kind = kind, .id = id, .value = value == u"true"};
}

QString storedType(const ContactAttribute& attribute)
{
    return attribute.kind == Kind::other ? attribute.typeName : storedKinds().key(attribute.kind);
}

QString storedValue(const ContactAttribute& attribute)
{
    if (const auto* flag = std::get_if<bool>(&attribute.value))
        return *flag ? u"true"_s : u"false"_s;
    return std::get<QString>(attribute.value);
}
