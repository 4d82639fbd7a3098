#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

#include <QList>
#include <QtQml/qqmlregistration.h>

// Somebody or a group conversation on the contact list.
struct FoundContact {
    Q_GADGET
    QML_VALUE_TYPE(foundContact)
    Q_PROPERTY(Interlocutor interlocutor MEMBER interlocutor)
    Q_PROPERTY(QString name MEMBER name)

public:
    Interlocutor interlocutor;
    QString name;

    bool operator==(const FoundContact&) const = default;
};

// Finds by a text what the contact list finds by it, each contact once and in its order.
class ContactSearch {
public:
    virtual ~ContactSearch() = default;

    // Tells the listener again when the contact list has changed.
    [[nodiscard]] virtual Subscription follow(
        const QString& text, std::function<void(const QList<FoundContact>&)> listener)
        = 0;
};
