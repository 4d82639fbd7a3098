#include "core/ui/forms/error_messages.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

namespace {
struct ErrorMessages {
    Q_DECLARE_TR_FUNCTIONS(ErrorMessages)
};
}

static QString invalidCode(std::optional<int> attemptsLeft)
{
    return attemptsLeft == 0 ? ErrorMessages::tr("Invalid code. Generate the code again")
                             : ErrorMessages::tr("Invalid code");
}

QString errorMessageFor(const FieldError& error)
{
    switch (error.kind) {
    case FieldErrorKind::zipCodeTooLong:
        return ErrorMessages::tr("The zip code is too long");
    case FieldErrorKind::zipCodeTooShort:
        return ErrorMessages::tr("The zip code is too short");
    case FieldErrorKind::taxNumberTooLong:
        return ErrorMessages::tr("The NIP/VAT number is too long");
    case FieldErrorKind::taxNumberTooShort:
        return ErrorMessages::tr("The NIP/VAT number is too short");
    case FieldErrorKind::countryTooLong:
        return ErrorMessages::tr("The country name is too long");
    case FieldErrorKind::countryTooShort:
        return ErrorMessages::tr("The country name is too short");
    case FieldErrorKind::cityTooLong:
        return ErrorMessages::tr("The city name is too long");
    case FieldErrorKind::cityTooShort:
        return ErrorMessages::tr("City is too short");
    case FieldErrorKind::addressTooLong:
        return ErrorMessages::tr("Address is too long");
    case FieldErrorKind::addressTooShort:
        return ErrorMessages::tr("Address is too short");
    case FieldErrorKind::invalidDate:
    case FieldErrorKind::futureDate:
        return ErrorMessages::tr("Incorrect date");
    case FieldErrorKind::invalidWebsite:
        return ErrorMessages::tr("Invalid website");
    case FieldErrorKind::notInList:
        return ErrorMessages::tr("Select one of the options from the displayed list");
    case FieldErrorKind::surnameTooLong:
        return ErrorMessages::tr("Surname is too long");
    case FieldErrorKind::surnameTooShort:
        return ErrorMessages::tr("Surname should have at least 2 characters");
    case FieldErrorKind::subgroupAddFailed:
        return ErrorMessages::tr("Failed to add subgroup");
    case FieldErrorKind::subgroupNameTaken:
        return ErrorMessages::tr("A subgroup with the given name already exists");
    case FieldErrorKind::groupAddFailed:
        return ErrorMessages::tr("Failed to add group");
    case FieldErrorKind::groupNameTaken:
        return ErrorMessages::tr("A group with the given name already exists");
    case FieldErrorKind::groupNameTooLong:
        return ErrorMessages::tr("Group name is too long");
    case FieldErrorKind::groupNameTooShort:
        return ErrorMessages::tr("Group name is too short, it should have at least 2 characters");
    case FieldErrorKind::jobTitleTooLong:
        return ErrorMessages::tr("Job title is too long");
    case FieldErrorKind::invalidPhone:
        return ErrorMessages::tr("Invalid phone number");
    case FieldErrorKind::passwordsDiffer:
        return ErrorMessages::tr(
            "The repeated password is different from the password, correct the entered "
            "passwords");
    case FieldErrorKind::passwordTooFewKinds:
        return ErrorMessages::tr(
            "Password should have at least 8 characters (including at least two types "
            "from the set: letter, number, special characters)");
    case FieldErrorKind::passwordTooLong:
        return ErrorMessages::tr("Password is too long");
    case FieldErrorKind::passwordTooShort:
        return ErrorMessages::tr("Password is too short");
    case FieldErrorKind::loginTooLong:
        return ErrorMessages::tr("Login is too long");
    case FieldErrorKind::loginTooShort:
        return ErrorMessages::tr("Login is too short");
    case FieldErrorKind::formErrors:
        return ErrorMessages::tr("Form errors");
    case FieldErrorKind::firstNameTooLong:
        return ErrorMessages::tr("Name is too long");
    case FieldErrorKind::firstNameTooShort:
        return ErrorMessages::tr("Name should have at least 2 characters");
    case FieldErrorKind::required:
        return ErrorMessages::tr("Field cannot be empty");
    case FieldErrorKind::emailInUse:
        return ErrorMessages::tr("The given email address is already in use");
    case FieldErrorKind::invalidEmail:
        return ErrorMessages::tr("Invalid email address");
    case FieldErrorKind::emailTooLong:
        return ErrorMessages::tr("Email is too long");
    case FieldErrorKind::consentRequired:
        return ErrorMessages::tr("Consent is required");
    case FieldErrorKind::organizationNameTooLong:
        return ErrorMessages::tr("Organization name is too long");
    case FieldErrorKind::organizationNameTooShort:
        return ErrorMessages::tr(
            "Organization name is too short, it should have at least 2 characters");
    case FieldErrorKind::invalidData:
        return ErrorMessages::tr("Invalid data");
    case FieldErrorKind::invalidCode:
        return invalidCode(error.attemptsLeft);
    }
    return {};
}

QString errorMessageFor(const ServiceFailure& failure)
{
    switch (failure.kind) {
    case ServiceFailure::NoFailure:
        return {};
    case ServiceFailure::AttemptsLeftFailure:
        return invalidCode(failure.trialsLeft);
    case ServiceFailure::RegistrationVerificationFailure:
        return ErrorMessages::tr(
            "Data verification failed, registration will not be completed. If the "
            "problem persists, contact the QV technical team via email %1")
            .arg(QStringLiteral(ORVO_SUPPORT_EMAIL));
    case ServiceFailure::EmailInUseFailure:
        return ErrorMessages::tr("The given email address is already in use");
    case ServiceFailure::SmsCodeLimitFailure:
        return ErrorMessages::tr("SMS code sending limit exceeded, try later");
    case ServiceFailure::PhoneRegistrationLimitFailure:
        return ErrorMessages::tr("Registration limit for the given phone number exceeded");
    case ServiceFailure::IpAddressRejectedFailure:
        return ErrorMessages::tr(
            "Registration cannot be completed due to your IP address, contact the QV "
            "technical team");
    case ServiceFailure::DataRejectedFailure:
        return ErrorMessages::tr(
            "The provided data cannot be used for registration, contact the QV technical "
            "team");
    case ServiceFailure::PlanPersonLimitFailure:
        return ErrorMessages::tr(
            "Organization Plan Person Limit Exceeded. Your organization has reached the "
            "maximum number of people allowed in the current plan. To invite new people, "
            "an upgrade is required.");
    case ServiceFailure::UserInOtherOrganizationFailure:
        return ErrorMessages::tr(
            "User with the provided number has already joined another organization");
    case ServiceFailure::UserNumberNotFoundFailure:
        return ErrorMessages::tr("User with the provided QV number does not exist");
    case ServiceFailure::ResetPersonPasswordFailure:
    case ServiceFailure::AdminPasswordResetFailure:
        return ErrorMessages::tr("Failed to reset password");
    case ServiceFailure::RemovePersonFailure:
        return ErrorMessages::tr("Failed to remove user");
    case ServiceFailure::RemoveOwnAccountFailure:
        return ErrorMessages::tr("To remove your account, ask another administrator");
    case ServiceFailure::RemoveOwnAdminRightsFailure:
        return ErrorMessages::tr(
            "To remove your administrator privileges, ask another administrator");
    case ServiceFailure::ChangePersonRoleFailure:
    case ServiceFailure::ChangePersonDataFailure:
        return ErrorMessages::tr("Failed to change user data");
    case ServiceFailure::PasswordChangeDataFailure:
        return ErrorMessages::tr("Invalid data", "when a password is changed");
    case ServiceFailure::WrongCurrentPasswordFailure:
        return ErrorMessages::tr("Incorrect current password. Please try again.");
    case ServiceFailure::PasswordRecoverySmsLimitFailure:
        return ErrorMessages::tr("SMS code sending limit exceeded, try later");
    case ServiceFailure::PasswordRecoveryNotFoundFailure:
    case ServiceFailure::PasswordRecoveryFailure:
        return ErrorMessages::tr("Failed to reset password");
    case ServiceFailure::SetPermanentPasswordFailure:
        return ErrorMessages::tr("Failed to set a permanent password");
    case ServiceFailure::AccountAlreadyMigratedFailure:
        return ErrorMessages::tr(
            "Your QV account has already been successfully migrated to Orvo. Please log "
            "in to the app again");
    case ServiceFailure::MigrationAuthorizationFailure:
        return ErrorMessages::tr(
            "An authorization error occurred. To continue with the migration, please log "
            "in again and start the process anew. We apologize for the inconvenience.");
    case ServiceFailure::OrganizationAccountLimitFailure:
        return ErrorMessages::tr(
            "Unable to accept the invitation due to the account limit reached in the "
            "selected organization. Please contact the inviting person for further "
            "information");
    case ServiceFailure::MigrationDataIncompleteFailure:
        return ErrorMessages::tr(
            "Before migrating your account, required information such as name, email, "
            "and phone number must be completed. Ensure the email and phone number are "
            "verified. This information must be completed in your current QV account "
            "before starting the migration process to Orvo.");
    case ServiceFailure::InvalidVerificationCodeError:
    case ServiceFailure::MigrationRequiredError:
    case ServiceFailure::DeviceVerificationRequiredError:
    case ServiceFailure::TemporaryPasswordError:
    case ServiceFailure::TermsAcceptanceRequiredError:
        return {};
    case ServiceFailure::VerificationCodeLimitError:
        return ErrorMessages::tr("Verification attempt limit reached, try again later");
    case ServiceFailure::ResendCodeFailedError:
        return ErrorMessages::tr("Failed to resend the verification code");
    case ServiceFailure::ResendCodeLimitError:
        return ErrorMessages::tr(
            "The limit for sending messages with the verification code has been exhausted");
    case ServiceFailure::PartnerAccountBlockedError:
        return ErrorMessages::tr(
            "Your QV account has been blocked due to the expiration of the Orvo "
            "subscription. Contact the Orvo administrator in your organization");
    case ServiceFailure::InvalidAccountTypeError:
        return ErrorMessages::tr(
            "You are trying to log in to Orvo with QV Messenger user data. To use Orvo "
            "for companies and teams, create a separate Orvo account.");
    case ServiceFailure::VerificationLimitReachedError:
        return ErrorMessages::tr(
            "The verification attempt limit for logging in on a new device has been "
            "reached. You may try again later. For questions, please contact us via "
            "email at <underline>%1</underline>")
            .arg(QStringLiteral(ORVO_BLOCKED_ACCOUNTS_EMAIL));
    case ServiceFailure::PasswordExpiredError:
        return ErrorMessages::tr("The temporary password has expired.");
    case ServiceFailure::AccountDeletedError:
        return ErrorMessages::tr("Your account has been deleted.");
    case ServiceFailure::AccountBlockedError:
        return ErrorMessages::tr("Your account has been temporarily blocked.");
    case ServiceFailure::AccountBannedError:
        return ErrorMessages::tr("Your account has been banned.");
    case ServiceFailure::InvalidPasswordError:
        return ErrorMessages::tr("The login data provided is incorrect.");
    case ServiceFailure::SessionStartException:
        return ErrorMessages::tr("Failed to log in. Please try again later.");
    case ServiceFailure::SessionEndedFailure:
        return ErrorMessages::tr("Your session has ended. Please sign in again.");
    case ServiceFailure::KeyStorageFailure:
        return ErrorMessages::tr(
            "Orvo can't reach this computer's keyring. Unlock it and sign in again.");
    case ServiceFailure::FileStorageFailure:
        return ErrorMessages::tr("Orvo can't open your data on this computer. Make sure that the "
                                 "disk isn't full, then sign in again.");
    case ServiceFailure::UserDataFetchFailure:
        return ErrorMessages::tr("Failed to fetch all user data");
    case ServiceFailure::ContactAddFailure:
        return ErrorMessages::tr("Failed to add contact");
    case ServiceFailure::UnknownFailure:
    case ServiceFailure::UnspecifiedRegistrationFailure:
    case ServiceFailure::InvalidFieldsFailure:
        break;
    }
    return ErrorMessages::tr("Unknown error");
}

QString errorMessageFor(const ShownFailure& failure)
{
    if (!failure.failure())
        return {};
    if (const auto* known = failure.as<ServiceFailure>())
        return errorMessageFor(*known);
    const std::optional<QString> message = failure.failure()->error->message();
    return message ? *message : ErrorMessages::tr("Unknown error");
}

QVariant FailureWording::messageFor(const QVariant& failure)
{
    if (failure.metaType() == QMetaType::fromType<FieldError>())
        return errorMessageFor(failure.value<FieldError>());
    if (failure.metaType() == QMetaType::fromType<ServiceFailure>())
        return errorMessageFor(failure.value<ServiceFailure>());
    if (failure.metaType() == QMetaType::fromType<ShownFailure>())
        return errorMessageFor(failure.value<ShownFailure>());
    return {};
}
