/*
 * Converts a stored attribute row to its domain form: the type name becomes a kind, and the text
 * of a flag becomes a boolean.
 */
#include "feature/contacts/infrastructure/stored_contact_attribute.h"

#include <QHash>

using namespace Qt::StringLiterals;

static ContactAttributeKind kindOf(const QString& typeName)
{
    static const QHash<QString, ContactAttributeKind> kinds{
        {u"ShowName"_s, ContactAttributeKind::showName},
        {u"QVNumber"_s, ContactAttributeKind::qvNumber},
        {u"ConferenceId"_s, ContactAttributeKind::conferenceId},
        {u"Profession"_s, ContactAttributeKind::profession},
        {u"NoArchive"_s, ContactAttributeKind::noArchive},
        {u"FlagFriend"_s, ContactAttributeKind::flagFriend},
    };
    // The names must match exactly, including case: "showname" gives `other`.
    return kinds.value(typeName, ContactAttributeKind::other);
}

static bool parseBooleanText(const QString& text)
{
    // Text such as "True" or "1" throws instead of being taken for false.
    if (text != "true"_L1 && text != "false"_L1)
        throw DatabaseError(DatabaseError::Kind::failed, u"Invalid boolean"_s);
    return text == "true"_L1;
}

ContactAttribute parseStoredContactAttribute(const ContactAttributeEntityData& row)
{
    ContactAttribute attribute{.kind = kindOf(row.type), .id = row.attributeId, .value = row.value};
    if (attribute.kind == ContactAttributeKind::noArchive
        || attribute.kind == ContactAttributeKind::flagFriend)
        attribute.value = parseBooleanText(row.value);
    // `other` stands for many types, so the stored name is kept to tell them apart; for the other
    // kinds the kind says enough.
    if (attribute.kind == ContactAttributeKind::other)
        attribute.typeName = row.type;
    return attribute;
}
