#include "feature/authentication/domain/sign_in_error.h"

#include "core/messaging/qv_client.h"

#include <QCoreApplication>
#include <QMetaEnum>

using namespace Qt::StringLiterals;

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

std::optional<QString> AwaitedStepFailure::message() const
{
    switch (step) {
    case SignInError::InvalidPasswordError:
        return SignInErrors::tr("The password has been changed. Sign in with the new one.");
    case SignInError::MigrationRequiredError:
        return SignInErrors::tr("Sign in again to move your account into an organization.");
    case SignInError::DeviceVerificationRequiredError:
        return SignInErrors::tr("Sign in again to confirm this device with a code.");
    case SignInError::TemporaryPasswordError:
        return SignInErrors::tr("Sign in again to choose a new password.");
    case SignInError::TermsAcceptanceRequiredError:
        return SignInErrors::tr("Sign in again to accept the terms of use.");
    default:
        return {};
    }
}

ApiFailure unattendedFailure(const ApiFailure& failure)
{
    ApiFailure shown = signInFailure(failure);
    const auto* refusal = shown.as<SignInError>();
    if (!refusal)
        return shown;
    // The server has accepted this password before, so it isn't mistyped.
    const bool isPasswordChanged = refusal->kind == SignInError::InvalidPasswordError;
    return isPasswordChanged || refusal->asksForNextStep() ? AwaitedStepFailure(refusal->kind)
                                                           : shown;
}

static std::optional<SignInError::Kind> refusalKind(QVLoginFailureReason reason)
{
    switch (reason) {
    case QVLoginFailureReason::loginFailedReasonPassword:
        return SignInError::InvalidPasswordError;
    case QVLoginFailureReason::loginFailedReasonBanned:
        return SignInError::AccountBannedError;
    case QVLoginFailureReason::loginFailedReasonBlocked:
        return SignInError::AccountBlockedError;
    case QVLoginFailureReason::loginFailedReasonDeleted:
        return SignInError::AccountDeletedError;
    case QVLoginFailureReason::loginFailedReasonTemporaryPassword:
        return SignInError::TemporaryPasswordError;
    case QVLoginFailureReason::loginFailedReasonNeedTermsAcceptation:
        return SignInError::TermsAcceptanceRequiredError;
    case QVLoginFailureReason::loginFailedReasonPasswordExpired:
        return SignInError::PasswordExpiredError;
    case QVLoginFailureReason::loginFailedReasonNeedVerification:
        return SignInError::DeviceVerificationRequiredError;
    case QVLoginFailureReason::loginFailedReasonMigrationRequired:
        return SignInError::MigrationRequiredError;
    case QVLoginFailureReason::loginFailedReasonVerifyLimitReached:
        return SignInError::VerificationLimitReachedError;
    case QVLoginFailureReason::loginFailedReasonInvalidAccountType:
        return SignInError::InvalidAccountTypeError;
    case QVLoginFailureReason::loginFailedReasonVirdanAccountBlocked:
        return SignInError::PartnerAccountBlockedError;
    default:
        return std::nullopt;
    }
}

ApiFailure signInFailure(const ApiFailure& failure)
{
    if (failure.error->message())
        return failure;
    if (failure.as<SignInInterrupted>())
        return ServerUnreached();
    const auto* refusal = failure.as<LoginRefused>();
    const auto kind = refusal ? refusalKind(refusal->reason) : std::nullopt;
    if (!kind)
        return SessionStartException();
    const SignInError error(*kind, refusal->qvNumber.value_or(0),
        refusal->additionalData == u"sms" ? VerificationChannel::sms : VerificationChannel::email);
    if (error.asksForNextStep() && !refusal->qvNumber)
        return SessionStartException(); // the next step needs the QV number
    return error;
}
