#pragma once

#include "core/messaging/session_failures.h"

#include <QObject>

#ifndef Q_MOC_RUN
#include <cstdint>
#endif

// Where the server sent the code that confirms a new device.
enum class VerificationChannel : std::uint8_t { email, sms };

// There was no server, or no answer: a later sign-in may succeed.
class ServerUnreached : public SessionStartException { };

// The server refused a sign-in, or the code for a new device. Some refusals only ask for one more
// step first.
class SignInError : public AppFailure {
    Q_GADGET

public:
    enum Kind {
        // These ask for a next step.
        MigrationRequiredError,
        DeviceVerificationRequiredError,
        TemporaryPasswordError,
        TermsAcceptanceRequiredError,

        InvalidPasswordError,
        PasswordExpiredError,
        AccountBannedError,
        AccountBlockedError,
        AccountDeletedError,
        InvalidAccountTypeError,
        PartnerAccountBlockedError,
        VerificationLimitReachedError,

        InvalidVerificationCodeError,
        VerificationCodeLimitError,
        ResendCodeFailedError,
        ResendCodeLimitError,
    };
    Q_ENUM(Kind)

    SignInError(Kind errorKind, quint32 number = 0, VerificationChannel codeChannel = {})
        : kind(errorKind)
        , qvNumber(number)
        , channel(codeChannel)
    {
    }

    const char* what() const noexcept override;
    std::optional<QString> message() const override;

    bool asksForNextStep() const { return kind <= TermsAcceptanceRequiredError; }

    Kind kind;
    quint32 qvNumber; // with those that ask for a next step
    VerificationChannel channel; // with DeviceVerificationRequiredError
};

// The server lets the user in again after a step that only a new sign-in leads to.
class AwaitedStepFailure : public AppFailure {
public:
    explicit AwaitedStepFailure(SignInError::Kind awaited)
        : step(awaited)
    {
    }

    std::optional<QString> message() const override;

    SignInError::Kind step;
};

// What the sign-in page says when the program itself couldn't sign in, or stay signed in.
ApiFailure unattendedFailure(const ApiFailure& failure);

// What a failed login means to the user: a SignInError, or a SessionStartException.
ApiFailure signInFailure(const ApiFailure& failure);
