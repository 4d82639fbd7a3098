#include "feature/authentication/infrastructure/qv_authentication_service.h"

#include "core/log/log.h"
#include "core/messaging/protocol/presence_codes.h"
#include "feature/authentication/domain/sign_in_error.h"

using namespace Qt::StringLiterals;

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
        return SessionStartException(); // a step for nobody
    return error;
}

static QString numberKey(const SignInIdentity& identity)
{
    return u"qv_number_"_s + identity.text.toLower();
}

// What is stored of users has their number. An e-mail address has one after its first sign-in.
Task<std::optional<quint32>> QVAuthenticationService::userNumber(SignInIdentity identity)
{
    if (identity.type == SignInIdentityType::numerical)
        co_return identity.text.toUInt();
    const auto stored = co_await m_secrets->read(numberKey(identity));
    if (!stored || !*stored)
        co_return std::nullopt;
    co_return (*stored)->toUInt();
}

Task<LoginParameters> QVAuthenticationService::loginParameters(std::optional<quint32> userNumber)
{
    if (!userNumber)
        co_return LoginParameters();
    const auto stored = co_await m_lastMessageIds->readLastMessageId(*userNumber);
    co_return LoginParameters{.lastMessageId = stored.value_or(std::nullopt)};
}

Task<ApiResult<>> QVAuthenticationService::signIn(SignInCredentials credentials)
{
    const auto number = co_await userNumber(credentials.identity);
    if (number)
        m_databases->openAhead(*number);
    ApiResult<SignedInUser> result
        = co_await m_client->signIn(credentials, co_await loginParameters(number));
    m_databases->closeUnused();
    const auto* lag = result ? nullptr : result.error().as<DatabaseSynchronizationError>();
    if (lag) {
        logInfo(u"DatabaseSynchronizationError, performing relogin"_s);
        result = co_await m_client->signIn(credentials, {.lastMessageId = lag->newestMessageId});
    }
    if (result && credentials.identity.type == SignInIdentityType::alphanumerical)
        std::ignore
            = m_secrets->write(numberKey(credentials.identity), QString::number(result->number));
    co_return result.mapValue([](const SignedInUser&) { }).mapFailure(signInFailure);
}

Task<ApiResult<>> QVAuthenticationService::verifyDevice(quint32 qvNumber, QString code)
{
    const auto installation = co_await m_installation->loadInstallationIdentity();
    if (!installation)
        co_return UnknownFailure();
    co_return co_await m_deviceVerification.postVerifyDevice(
        qvNumber, code, *installation, m_installation->buildUserAgent());
}

Task<ApiResult<>> QVAuthenticationService::resendDeviceCode(quint32 qvNumber)
{
    const auto installation = co_await m_installation->loadInstallationIdentity();
    if (!installation)
        co_return SignInError(SignInError::ResendCodeFailedError);
    co_return co_await m_deviceVerification.postResendDeviceToken(
        qvNumber, *installation, m_installation->buildUserAgent());
}

void QVUserStatusSender::sendStatus(
    PresenceStatus status, const std::optional<QString>& description)
{
    m_client->sendClientPacket(StatusChangePacket{.status = protocolStatus(status),
        .descriptionFlag
        = description ? StatusDescriptionFlag::descr : StatusDescriptionFlag::useLastDescription,
        .description = description});
}
