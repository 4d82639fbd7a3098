#pragma once

#include "core/platform/desktop/external_url_opener.h"
#include "core/state/state_holder.h"
#include "feature/authentication/domain/sign_out_use_case.h"

#include <QtQml/qqmlregistration.h>

// The signed-in user's own menu. The state says that the user is being signed out.
class UserMenuCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit UserMenuCubit(QObject* parent = nullptr);

    Q_INVOKABLE void openHelp();
    Q_INVOKABLE void signOut();

private:
    SignOutUseCase m_signOut;
    std::shared_ptr<ExternalUrlOpener> m_pages;
};
