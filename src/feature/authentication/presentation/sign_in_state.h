/*
 * Describes the sign-in page as plain values: the inputs and flags of the form, and at most one
 * further step in a variant, so verification and migration can't be active together.
 * `verification()` and `migration()` return copies, and a default step if theirs isn't active.
 * Callers therefore check `isVerifyingDevice()` or `isMigratingAccount()` first, and change a step
 * through the variant itself.
 */
#pragma once

#include "core/state/optional_value.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/input_value.h"
#include "feature/authentication/domain/migration_invitation.h"
#include "feature/authentication/domain/sign_in_error.h"

#ifndef Q_MOC_RUN
#include <variant>
#endif

// The step in which a new device is confirmed with a code.
struct DeviceVerificationStep {
    Q_GADGET
    QML_VALUE_TYPE(deviceVerificationStep)
    Q_PROPERTY(TextInput code MEMBER code)
    Q_PROPERTY(bool isBySms READ isBySms)
    Q_PROPERTY(bool canResendCode MEMBER canResendCode)

public:
    bool isBySms() const { return channel == VerificationChannel::sms; }

    // Taken from the refusal that opened the step, and passed on with the calls that verify or
    // resend the code.
    quint32 qvNumber = 0;
    VerificationChannel channel = VerificationChannel::email;
    TextInput code;
    // False for a while after a new code is requested, so that requests can't follow each other at
    // once.
    bool canResendCode = true;

    bool operator==(const DeviceVerificationStep&) const = default;
};

// The step in which a private account moves into an organization.
struct AccountMigrationStep {
    Q_GADGET
    QML_VALUE_TYPE(accountMigrationStep)
    Q_PROPERTY(bool canRefreshInvitations MEMBER canRefreshInvitations)
    Q_PROPERTY(bool isLoadingInvitations READ isLoadingInvitations)

public:
    // An absent list means that loading hasn't ended; an empty one means that it ended without
    // invitations to show.
    bool isLoadingInvitations() const { return !invitations; }

    quint32 qvNumber = 0;
    bool canRefreshInvitations = true;
    OptionalValue<QList<MigrationInvitation>> invitations;
    // The id of the invitation, not its row; empty until the user selects one.
    OptionalValue<qint64> selectedInvitation;

    bool operator==(const AccountMigrationStep&) const = default;
};

struct SignInFormState {
    Q_GADGET
    QML_VALUE_TYPE(signInFormState)
    Q_PROPERTY(TextInput identity MEMBER identity)
    Q_PROPERTY(TextInput password MEMBER password)
    Q_PROPERTY(bool isLoading MEMBER isLoading)
    Q_PROPERTY(bool rememberMe MEMBER rememberMe)
    Q_PROPERTY(bool autoSignIn MEMBER autoSignIn)
    Q_PROPERTY(ShownFailure error MEMBER error)
    Q_PROPERTY(bool isVerificationLimitReached READ isVerificationLimitReached)
    Q_PROPERTY(bool canSubmit READ canSubmit)
    Q_PROPERTY(bool isVerifyingDevice READ isVerifyingDevice)
    Q_PROPERTY(bool isMigratingAccount READ isMigratingAccount)
    Q_PROPERTY(DeviceVerificationStep verification READ verification)
    Q_PROPERTY(AccountMigrationStep migration READ migration)

public:
    static constexpr int codeLength = 6;

    bool isVerifyingDevice() const { return std::holds_alternative<DeviceVerificationStep>(step); }
    bool isMigratingAccount() const { return std::holds_alternative<AccountMigrationStep>(step); }
    bool isVerificationLimitReached() const
    {
        // Derived from the shown error, so it turns false as soon as that error is cleared or
        // replaced.
        return error.is<SignInError>(SignInError::VerificationLimitReachedError);
    }
    DeviceVerificationStep verification() const { return stepOr(DeviceVerificationStep()); }
    AccountMigrationStep migration() const { return stepOr(AccountMigrationStep()); }

    // Whether the current step is filled in, so that its button is enabled.
    bool canSubmit() const
    {
        // Only the length counts: `12345` gives false, while `123456` and `abcdef` give true.
        if (isVerifyingDevice())
            return verification().code.value.size() == codeLength;
        if (isMigratingAccount())
            return migration().selectedInvitation.has_value();
        // Checks only for empty inputs. `isLoading` plays no part, so this can be true while a
        // call is running.
        return !identity.value.isEmpty() && !password.value.isEmpty();
    }

    TextInput identity;
    TextInput password;
    bool isLoading = false;
    bool rememberMe = false;
    bool autoSignIn = false;
    ShownFailure error;

    // The step that the server asks for. Empty: the form itself.
    std::variant<std::monostate, DeviceVerificationStep, AccountMigrationStep> step;

    bool operator==(const SignInFormState&) const = default;

private:
    template <class Step>
    Step stepOr(Step otherwise) const
    {
        // `get_if` gives null when another step or none is active, where `std::get` would throw.
        const auto* current = std::get_if<Step>(&step);
        return current ? *current : otherwise;
    }
};
