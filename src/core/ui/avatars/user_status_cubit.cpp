#include "core/ui/avatars/user_status_cubit.h"

#include "core/di/service_container.h"

UserStatusCubit::UserStatusCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void UserStatusCubit::watchInterlocutorStatus(const QString& id, bool isConference)
{
    m_presence = {};
    m_description = {};
    if (isConference) {
        emit({PresenceStatus::conference});
        return;
    }
    emit({});
    const auto profiles = services().resolve<InterlocutorProfiles>();
    m_presence = profiles->followPresence(
        id, [this](PresenceStatus status) { change([&](auto& next) { next.status = status; }); });
    m_description = profiles->followDescription(id, [this](const QString& description) {
        change([&](auto& next) { next.description = description.trimmed(); });
    });
}
