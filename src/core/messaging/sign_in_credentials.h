#pragma once

#include <QString>

#ifndef Q_MOC_RUN
#include <cstdint>
#include <optional>
#endif

// A QV number or an e-mail address. The numbers are those of the protocol.
enum class SignInIdentityType : std::uint8_t { numerical = 0, alphanumerical = 1 };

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
    // The newest message that this installation holds, in hexadecimal; the server sends later ones.
    std::optional<QString> lastMessageId;

    bool operator==(const LoginParameters&) const = default;
};
