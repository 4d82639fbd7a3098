#pragma once

#include "core/state/state_holder.h"
#include "core/ui/avatars/interlocutor_profiles.h"

#include <QtQml/qqmlregistration.h>

struct UserAvatarState {
    Q_GADGET
    QML_VALUE_TYPE(userAvatarState)
    Q_PROPERTY(QString displayName MEMBER displayName)
    Q_PROPERTY(QString smallAddress READ smallAddress)
    Q_PROPERTY(QString bigAddress READ bigAddress)
    Q_PROPERTY(QString largeAddress READ largeAddress)
    // `version` and `pictureData` are undefined until they are known.
    Q_PROPERTY(QVariant version READ versionForView)
    Q_PROPERTY(QVariant pictureData READ pictureDataForView)

public:
    QString displayName;
    InterlocutorAvatarUrls urls;
    std::optional<int> version;
    std::optional<QString> pictureData;

    QString smallAddress() const { return urls.smallAddress; }
    QString bigAddress() const { return urls.bigAddress; }
    QString largeAddress() const { return urls.largeAddress; }
    QVariant versionForView() const { return version ? QVariant(*version) : QVariant(); }
    QVariant pictureDataForView() const
    {
        return pictureData ? QVariant(*pictureData) : QVariant();
    }

    bool operator==(const UserAvatarState&) const = default;
};

// Follows the name and the avatar of one user or group conversation.
class UserAvatarCubit : public StateHolder<UserAvatarState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(UserAvatarState state READ state NOTIFY stateChanged)

public:
    explicit UserAvatarCubit(QObject* parent = nullptr);

    Q_INVOKABLE void loadInterlocutorAvatar(const QString& id, bool isConference);

private:
    Subscription m_name;
    Subscription m_avatar;
};
