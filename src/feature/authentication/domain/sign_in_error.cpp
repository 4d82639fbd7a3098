#include "feature/authentication/domain/sign_in_error.h"

#include <QCoreApplication>
#include <QMetaEnum>

namespace {
struct SignInErrors {
    Q_DECLARE_TR_FUNCTIONS(SignInErrors)
};
}

const char* SignInError::what() const noexcept
{
    return QMetaEnum::fromType<Kind>().valueToKey(kind);
}

std::optional<QString> SignInError::message() const
{
    switch (kind) {
    case MigrationRequiredError:
    case DeviceVerificationRequiredError:
    case TemporaryPasswordError:
    case TermsAcceptanceRequiredError:
    case InvalidVerificationCodeError:
        return QString(); // the page shows the next step, or marks the code
    case InvalidPasswordError:
        return SignInErrors::tr("The login data provided is incorrect.");
    case PasswordExpiredError:
        return SignInErrors::tr("The temporary password has expired.");
    case AccountBannedError:
        return SignInErrors::tr("Your account has been banned.");
    case AccountBlockedError:
        return SignInErrors::tr("Your account has been temporarily blocked.");
    case AccountDeletedError:
        return SignInErrors::tr("Your account has been deleted.");
    case InvalidAccountTypeError:
        return SignInErrors::tr(
            "You are trying to log in to Orvo with QV Messenger user data. To use Orvo "
            "for companies and teams, create a separate Orvo account.");
    case PartnerAccountBlockedError:
        return SignInErrors::tr(
            "Your QV account has been blocked due to the expiration of the Orvo "
            "subscription. Contact the Orvo administrator in your organization");
    case VerificationLimitReachedError:
        return SignInErrors::tr(
            "The verification attempt limit for logging in on a new device has been "
            "reached. You may try again later. For questions, please contact us via "
            "email at <underline>%1</underline>")
            .arg(QStringLiteral(ORVO_BLOCKED_ACCOUNTS_EMAIL));
    case VerificationCodeLimitError:
        return SignInErrors::tr("Verification attempt limit reached, try again later");
    case ResendCodeFailedError:
        return SignInErrors::tr("Failed to resend the verification code");
    case ResendCodeLimitError:
        return SignInErrors::tr(
            "The limit for sending messages with the verification code has been exhausted");
    }
    return {};
}
