#pragma once

#include "core/api/api_result.h"

#include <QMetaEnum>

// A failure of a service that the user is told about in words of its own: see ErrorMessages. As
// part of a view's state it also tells that nothing failed.
class ServiceFailure : public AppFailure {
    Q_GADGET
    Q_PROPERTY(Kind kind MEMBER kind)

public:
    enum Kind {
        NoFailure,
        UnknownFailure,

        // New accounts
        AttemptsLeftFailure,
        RegistrationVerificationFailure,
        EmailInUseFailure,
        SmsCodeLimitFailure,
        PhoneRegistrationLimitFailure,
        UnspecifiedRegistrationFailure,
        InvalidFieldsFailure,
        IpAddressRejectedFailure,
        DataRejectedFailure,

        // People of an organization
        PlanPersonLimitFailure,
        UserInOtherOrganizationFailure,
        UserNumberNotFoundFailure,
        ResetPersonPasswordFailure,
        AdminPasswordResetFailure,
        RemovePersonFailure,
        RemoveOwnAccountFailure,
        RemoveOwnAdminRightsFailure,
        ChangePersonRoleFailure,
        ChangePersonDataFailure,

        // Passwords
        PasswordChangeDataFailure,
        WrongCurrentPasswordFailure,
        PasswordRecoverySmsLimitFailure,
        PasswordRecoveryNotFoundFailure,
        PasswordRecoveryFailure,
        SetPermanentPasswordFailure,

        // Moving an account into an organization
        AccountAlreadyMigratedFailure,
        MigrationAuthorizationFailure,
        OrganizationAccountLimitFailure,
        MigrationDataIncompleteFailure,

        // Sign-in and device verification
        InvalidVerificationCodeError,
        MigrationRequiredError,
        DeviceVerificationRequiredError,
        TemporaryPasswordError,
        TermsAcceptanceRequiredError,
        VerificationCodeLimitError,
        ResendCodeFailedError,
        ResendCodeLimitError,
        PartnerAccountBlockedError,
        InvalidAccountTypeError,
        VerificationLimitReachedError,
        PasswordExpiredError,
        AccountDeletedError,
        AccountBlockedError,
        AccountBannedError,
        InvalidPasswordError,
        SessionStartException,
        SessionEndedFailure,
        KeyStorageFailure,
        FileStorageFailure,

        // Contacts
        UserDataFetchFailure,
        ContactAddFailure,
    };
    Q_ENUM(Kind)

    ServiceFailure(Kind failureKind = NoFailure, std::optional<int> left = {})
        : kind(failureKind)
        , trialsLeft(left)
    {
    }

    // What a view's state keeps of any failure.
    static ServiceFailure of(const ApiFailure& failure)
    {
        const auto* known = failure.as<ServiceFailure>();
        return known ? *known : ServiceFailure(UnknownFailure);
    }

    const char* what() const noexcept override
    {
        return QMetaEnum::fromType<Kind>().valueToKey(kind);
    }

    bool operator==(const ServiceFailure& other) const
    {
        return kind == other.kind && trialsLeft == other.trialsLeft;
    }

    Kind kind;

    // With AttemptsLeftFailure: how often the service will look at another code, if it said so.
    std::optional<int> trialsLeft;
};
