#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

#include <QList>
#include <QtQml/qqmlregistration.h>

// A user or a group conversation on the contact list.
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

// Finds the same contacts as the search in the contact list, in the same order but without
// duplicates.
class ContactSearch {
public:
    virtual ~ContactSearch() = default;

    // Calls the listener with the results, and again after each change of the contact list.
    [[nodiscard]] virtual Subscription follow(
        const QString& text, std::function<void(const QList<FoundContact>&)> listener)
        = 0;
};
