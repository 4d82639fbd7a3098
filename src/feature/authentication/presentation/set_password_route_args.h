#pragma once

#include "core/messaging/sign_in_credentials.h"

#include <QObject>

// What the set-password page needs to know of the sign-in that led to it.
struct SetPasswordRouteArgs {
    Q_GADGET

public:
    quint32 qvNumber = 0;
    bool isTermsOnly = false;
    bool rememberMe = false;
    SignInCredentials credentials;

    bool operator==(const SetPasswordRouteArgs&) const = default;
};
