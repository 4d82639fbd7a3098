#include "core/ui/avatars/user_status_cubit.h"

#include "core/di/service_container.h"

UserStatusCubit::UserStatusCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void UserStatusCubit::watchInterlocutorStatus(const QString& id, bool isConference)
{
    m_presence = {};
    if (isConference) {
        emit({PresenceStatus::conference});
        return;
    }
    emit({});
    m_presence = services().resolve<InterlocutorProfiles>()->followPresence(
        id, [this](PresenceStatus status) { emit({status}); });
}
