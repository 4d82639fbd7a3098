#include "core/ui/avatars/user_avatar_cubit.h"

#include "core/di/service_container.h"

UserAvatarCubit::UserAvatarCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void UserAvatarCubit::loadInterlocutorAvatar(const QString& id, bool isConference)
{
    m_name = {};
    m_avatar = {};
    emit({});
    const auto profiles = services().resolve<InterlocutorProfiles>();
    const Interlocutor interlocutor{
        id, isConference ? InterlocutorType::conference : InterlocutorType::user};
    m_name = profiles->followDisplayName(interlocutor,
        [this](const QString& name) { change([&](auto& next) { next.displayName = name; }); });
    m_avatar = profiles->followAvatar(interlocutor, [this](const AvatarRecord& record) {
        change([&](auto& next) {
            next.urls = record.urls.value_or(next.urls);
            next.version = record.version ? record.version : next.version;
            next.pictureData = record.pictureData ? record.pictureData : next.pictureData;
        });
    });
}
