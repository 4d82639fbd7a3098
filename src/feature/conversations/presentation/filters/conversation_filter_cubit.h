#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "feature/conversations/domain/search/contact_search.h"

struct ContactFilterSearchState {
    Q_GADGET
    QML_VALUE_TYPE(contactFilterSearchState)
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QList<FoundContact> contacts MEMBER contacts)

public:
    QString text; // the search text of `contacts`
    QList<FoundContact> contacts;

    bool operator==(const ContactFilterSearchState&) const = default;
};

// Finds contacts for the filter while the user types a name, after each pause in typing.
class ConversationFilterCubit : public StateHolder<ContactFilterSearchState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ContactFilterSearchState state READ state NOTIFY stateChanged)

public:
    explicit ConversationFilterCubit(QObject* parent = nullptr);

    Q_INVOKABLE void startContactFilterSearch(const QString& text);

    // Clears the search text but keeps the found contacts, so that the user can still choose one.
    Q_INVOKABLE void resetContactFilterSearch();

private:
    void search(const QString& text);

    std::shared_ptr<ContactSearch> m_contacts;
    std::shared_ptr<Clock> m_clock;
    Subscription m_pause;
    Subscription m_search;
};
