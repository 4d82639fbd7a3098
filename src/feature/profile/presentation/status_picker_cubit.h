#pragma once

#include "core/state/state_holder.h"
#include "feature/profile/domain/own_presence.h"

#include <QtQml/qqmlregistration.h>

struct UserStatusPickerState {
    Q_GADGET
    QML_VALUE_TYPE(userStatusPickerState)
    Q_PROPERTY(int status READ statusNumber)
    Q_PROPERTY(bool isChanging MEMBER isChanging)
    Q_PROPERTY(int reported READ reportedNumber)

public:
    PresenceStatus status = PresenceStatus::unavailable;
    bool isChanging = false; // the server hasn't confirmed this status yet
    PresenceStatus reported = PresenceStatus::unavailable; // the last status from the server

    int statusNumber() const { return int(status); }
    int reportedNumber() const { return int(reported); }

    bool operator==(const UserStatusPickerState&) const = default;
};

// The signed-in user's status, which the user can change.
class StatusPickerCubit : public StateHolder<UserStatusPickerState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(UserStatusPickerState state READ state NOTIFY stateChanged)

public:
    explicit StatusPickerCubit(QObject* parent = nullptr);

    // `status` is a PresenceStatus.
    Q_INVOKABLE void updateStatusChoice(int status) const
    {
        m_ownPresence->chooseStatus(PresenceStatus(status));
    }

private:
    std::shared_ptr<OwnPresence> m_ownPresence;
    Subscription m_shown;
};
