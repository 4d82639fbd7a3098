/*
 * Derives what is shown and looked up for a contact from its list of attributes: its number, its
 * key as an interlocutor and its display name.
 */
#include "feature/contacts/domain/contact.h"

#include <QRegularExpression>

#include <algorithm>

using namespace Qt::StringLiterals;

std::optional<QString> Contact::text(ContactAttributeKind wanted) const
{
    const auto found = std::ranges::find(attributes, wanted, &ContactAttribute::kind);
    if (found == attributes.end())
        return std::nullopt;
    // Throws if the value is a bool, so ask only for kinds that hold text.
    return std::get<QString>(found->value);
}

QString Contact::number() const
{
    return kind == ContactKind::conference
        ? text(ContactAttributeKind::conferenceId).value_or(QString())
        : text(ContactAttributeKind::qvNumber).value_or(u"No QV id Available"_s);
}

Interlocutor Contact::interlocutor() const
{
    // A temporary contact counts as a user here.
    return {number(),
        kind == ContactKind::conference ? InterlocutorType::conference : InterlocutorType::user};
}

QString stripNameBadges(const QString& name)
{
    static const QRegularExpression badges(u"^(?:(?:🏆|✅) ?)*"_s);
    // The pattern also matches zero badges, with length 0. "🏆 ✅ Ann" gives 5 UTF-16 units (2 + 1 +
    // 1 + 1), which leaves "Ann".
    const qsizetype length = badges.match(name).capturedLength();
    return length == 0 ? name : name.sliced(length);
}

std::optional<QString> contactDisplayName(const Contact& contact)
{
    std::optional<QString> first;
    for (const ContactAttribute& attribute : contact.attributes) {
        if (attribute.kind != ContactAttributeKind::showName)
            continue;
        const auto& name = std::get<QString>(attribute.value);
        bool isNumber = false;
        name.toLongLong(&isNumber);
        // With "12345" and then "🏆 Ann" the result is "Ann"; with "12345" alone it is "12345". An
        // empty name isn't a number, so it is returned at once.
        if (!isNumber)
            return stripNameBadges(name);
        first = first.value_or(name);
    }
    return first;
}

QString contactNodeLabel(const Contact& contact)
{
    const QString name = contactDisplayName(contact).value_or(QString());
    // A name made up only of badges is empty after stripping, so the number is shown for it too.
    return name.isEmpty() ? contact.number() : name;
}
