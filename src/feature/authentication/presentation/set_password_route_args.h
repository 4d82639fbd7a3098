#pragma once

#include "feature/authentication/domain/sign_in_use_cases.h"

#include <QtQml/qqmlregistration.h>

// The arguments of the set-password page, taken from the sign-in that led to it.
struct SetPasswordRouteArgs {
    Q_GADGET
    QML_VALUE_TYPE(setPasswordRouteArgs)

public:
    quint32 qvNumber = 0;
    bool termsAcceptanceRequired = false;
    SignInChoices choices;
    SignInCredentials credentials; // with the temporary password

    bool operator==(const SetPasswordRouteArgs&) const = default;
};
