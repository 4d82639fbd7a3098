/*
 * Wraps a row of the contact tree in a value type whose read-only properties QML can use. The
 * getters mostly pass on the row's fields, while the tick and the kind of group are translated for
 * QML.
 */
#pragma once

#include "feature/contacts/domain/contact_tree.h"

#include <QVariant>
#include <QtQml/qqmlregistration.h>

// A row of the contact tree for QML.
struct ContactRow {
    Q_GADGET
    QML_VALUE_TYPE(contactRow)
    Q_PROPERTY(ContactTreePlace place READ place)
    Q_PROPERTY(int depth READ depth)
    Q_PROPERTY(QString name READ name)
    Q_PROPERTY(QVariant tick READ tick) // true, false, or undefined for a partly ticked group
    Q_PROPERTY(bool canBeTicked READ canBeTicked)
    Q_PROPERTY(bool isGroup READ isGroup)
    Q_PROPERTY(bool isConferences READ isConferences)
    Q_PROPERTY(int count READ count)
    Q_PROPERTY(bool isExpanded READ isExpanded)
    Q_PROPERTY(Interlocutor interlocutor READ interlocutor)
    Q_PROPERTY(QString profession READ profession)

public:
    ContactTreeRow row;

    ContactTreePlace place() const { return row.place; }
    int depth() const { return row.depth; }
    QString name() const { return row.name; }
    QVariant tick() const
    {
        // An invalid `QVariant` reaches QML as undefined. So `Tick::some` gives undefined,
        // `Tick::all` gives true and anything else gives false.
        return row.tick == Tick::some ? QVariant() : QVariant(row.tick == Tick::all);
    }
    bool canBeTicked() const { return row.canBeTicked; }
    bool isGroup() const { return row.place.isGroup(); }
    // The group check comes first, so a contact's row gives false even if its place carries the id
    // of this group.
    bool isConferences() const { return isGroup() && row.place.groupId == conferencesGroupId; }
    // For a group conversation, `ContactsViewCubit` puts the number of members here before
    // wrapping the row, or 0 if it has none.
    int count() const { return row.count; }
    bool isExpanded() const { return row.isExpanded; }
    Interlocutor interlocutor() const { return row.interlocutor; }
    QString profession() const { return row.profession; }

    bool operator==(const ContactRow&) const = default;
};
