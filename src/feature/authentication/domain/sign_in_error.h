#pragma once

#include "core/messaging/session_failures.h"

#include <QObject>

#ifndef Q_MOC_RUN
#include <cstdint>
#endif

// Where the server sent the code that confirms a new device.
enum class VerificationChannel : std::uint8_t { email, sms };

// The server couldn't be reached or didn't reply. A later sign-in may succeed.
class ServerUnreached : public SessionStartException { };

// The server refused a sign-in, or the code for a new device. Some kinds only ask the user to
// complete another step first.
class SignInError : public AppFailure {
    Q_GADGET

public:
    enum Kind {
        // The user must complete another step.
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
    quint32 qvNumber; // set if asksForNextStep()
    VerificationChannel channel; // only for DeviceVerificationRequiredError
};

// An automatic sign-in or a reconnection failed because the server asks for another step or for a
// new password. The sign-in page shows that step only after the user has signed in there.
class AwaitedStepFailure : public AppFailure {
public:
    explicit AwaitedStepFailure(SignInError::Kind awaited)
        : step(awaited)
    {
    }

    std::optional<QString> message() const override;

    SignInError::Kind step;
};

// The failure that the sign-in page shows if an automatic sign-in or a reconnection was refused.
ApiFailure unattendedFailure(const ApiFailure& failure);

// Converts the failure of a login to one with a text for the user.
ApiFailure signInFailure(const ApiFailure& failure);
