#pragma once

#include "core/state/state_holder.h"
#include "core/ui/notices/load_progress.h"
#include "feature/profile/domain/own_account_repository.h"
#include "feature/profile/domain/own_presence.h"
#include "feature/profile/domain/own_profile.h"

#include <QtQml/qqmlregistration.h>

// The signed-in user's own data. Missing texts are empty.
struct MyProfileState {
    Q_GADGET
    QML_VALUE_TYPE(myProfileState)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(QString number MEMBER number)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QString description MEMBER description)
    Q_PROPERTY(QString position READ position)
    Q_PROPERTY(QString groupPath MEMBER groupPath)
    Q_PROPERTY(QString phone READ phone)
    Q_PROPERTY(QString email READ email)
    Q_PROPERTY(QString publicPhone READ publicPhone)
    Q_PROPERTY(QString publicEmail READ publicEmail)
    Q_PROPERTY(QDateTime birthDate READ birthDate)
    Q_PROPERTY(int gender READ gender)
    Q_PROPERTY(QString city READ city)
    Q_PROPERTY(bool isWalletActive MEMBER isWalletActive)
    Q_PROPERTY(bool isAdministrator MEMBER isAdministrator)

public:
    LoadProgress progress;
    QString number;
    QString name; // as other users see it
    QString description;
    QString groupPath;
    PublicProfile profile;
    UserChannels channels;
    bool isWalletActive = false;
    bool isAdministrator = false; // of the organization

    QString position() const { return profile.profession; }
    QString phone() const { return channels.mobile; }
    QString email() const { return channels.email; }
    QString publicPhone() const { return profile.phone; }
    QString publicEmail() const { return profile.email; }
    QDateTime birthDate() const
    {
        return profile.birthDate ? profile.birthDate->startOfDay() : QDateTime();
    }
    int gender() const { return int(profile.gender); }
    QString city() const { return profile.city; }

    bool operator==(const MyProfileState&) const = default;
};

class MyProfileCubit : public StateHolder<MyProfileState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(MyProfileState state READ state NOTIFY stateChanged)

public:
    explicit MyProfileCubit(QObject* parent = nullptr);

    // Loads the data again after a failure.
    Q_INVOKABLE void reload();

private:
    void load();
    void loadChannels();

    std::shared_ptr<OwnAccountRepository> m_account;
    std::shared_ptr<OwnPresence> m_presence;
    std::shared_ptr<OwnProfile> m_profile;
    Subscription m_name;
    Subscription m_description;
    Subscription m_updates;
    Subscription m_organization;
};
