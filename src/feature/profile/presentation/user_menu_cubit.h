#pragma once

#include "core/platform/desktop/external_url_opener.h"
#include "core/state/state_holder.h"
#include "feature/authentication/domain/sign_out_use_case.h"
#include "feature/profile/domain/own_presence.h"
#include "feature/profile/domain/own_profile.h"

#include <QtQml/qqmlregistration.h>

struct UserMenuState {
    Q_GADGET
    QML_VALUE_TYPE(userSettingsState)
    Q_PROPERTY(QString userId MEMBER userId)
    Q_PROPERTY(QString shortName MEMBER shortName)
    Q_PROPERTY(QString description MEMBER description)
    Q_PROPERTY(bool isSigningOut MEMBER isSigningOut)

public:
    QString userId;
    QString shortName = {}; // the first name, or else the first word of the shown name
    QString description = {};
    bool isSigningOut = false;

    bool operator==(const UserMenuState&) const = default;
};

// The signed-in user's own menu.
class UserMenuCubit : public StateHolder<UserMenuState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(UserMenuState state READ state NOTIFY stateChanged)

public:
    explicit UserMenuCubit(QObject* parent = nullptr);

    Q_INVOKABLE void openHelp();
    Q_INVOKABLE void signOut();

private:
    SignOutUseCase m_signOut;
    std::shared_ptr<ExternalUrlOpener> m_pages;
    Subscription m_ownPresence;
    Subscription m_names;
};
