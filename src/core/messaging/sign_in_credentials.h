#pragma once

#include "core/messaging/protocol/enumerations.h"

#include <QString>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// A QV number or an e-mail address.
struct SignInIdentity {
    SignInIdentityType type = SignInIdentityType::numerical;
    QString text;

    bool operator==(const SignInIdentity&) const = default;
};

struct SignInCredentials {
    SignInIdentity identity;
    QString password;

    bool operator==(const SignInCredentials&) const = default;
};

struct LoginParameters {
    // The hexadecimal id of the newest stored message. The server sends only later messages.
    std::optional<QString> lastMessageId;

    bool operator==(const LoginParameters&) const = default;
};
