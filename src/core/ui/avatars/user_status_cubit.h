#pragma once

#include "core/state/state_holder.h"
#include "core/ui/avatars/interlocutor_profiles.h"

#include <QtQml/qqmlregistration.h>

struct InterlocutorStatusState {
    Q_GADGET
    QML_VALUE_TYPE(interlocutorStatusState)
    Q_PROPERTY(int status READ statusNumber)
    Q_PROPERTY(QString description MEMBER description)

public:
    PresenceStatus status = PresenceStatus::unavailable; // also while the status is unknown
    QString description = {}; // the text that the user has written next to the status

    int statusNumber() const { return int(status); }

    bool operator==(const InterlocutorStatusState&) const = default;
};

// Follows the presence of one user. Group conversations always have the status `conference`.
class UserStatusCubit : public StateHolder<InterlocutorStatusState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(InterlocutorStatusState state READ state NOTIFY stateChanged)

public:
    explicit UserStatusCubit(QObject* parent = nullptr);

    Q_INVOKABLE void watchInterlocutorStatus(const QString& id, bool isConference);

private:
    Subscription m_presence;
    Subscription m_description;
};
