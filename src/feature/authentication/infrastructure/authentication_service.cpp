#include "feature/authentication/domain/authentication_service.h"

#include "core/log/log.h"
#include "core/messaging/protocol/hex_id.h"
#include "feature/authentication/domain/sign_in_error.h"
#include "feature/authentication/infrastructure/device_verification_api_client.h"

using namespace Qt::StringLiterals;

static QString numberKey(const SignInIdentity& identity)
{
    return u"qv_number_"_s + identity.text.toLower();
}

// Returns the QV number, under which the user's data is stored. Null for an e-mail address that
// hasn't signed in on this computer yet.
Task<std::optional<quint32>> AuthenticationService::userNumber(SignInIdentity identity)
{
    if (identity.type == SignInIdentityType::numerical)
        co_return identity.text.toUInt();
    const auto stored = co_await m_secrets->read(numberKey(identity));
    if (!stored || !*stored)
        co_return std::nullopt;
    co_return (*stored)->toUInt();
}

Task<LoginParameters> AuthenticationService::loginParameters(std::optional<quint32> userNumber)
{
    if (!userNumber)
        co_return LoginParameters();
    const auto stored = co_await m_lastMessageIds->readLastMessageId(*userNumber);
    if (!stored || !*stored || !parseHexId(**stored)) // the server refuses damaged ids
        co_return LoginParameters();
    co_return LoginParameters{.lastMessageId = *stored};
}

Task<ApiResult<>> AuthenticationService::signIn(SignInCredentials credentials)
{
    const auto isWanted = beginSignIn();
    const auto number = co_await userNumber(credentials.identity);
    auto reading = loginParameters(number); // started first, because the login waits for it
    if (number && isWanted())
        m_databases->openEarly(*number);
    const LoginParameters parameters = co_await reading;
    if (!isWanted())
        co_return ServerUnreached();
    ApiResult<SignedInUser> result = co_await m_client->signIn(credentials, parameters);
    m_databases->closeUnused();
    const auto* lag = result ? nullptr : result.error().as<DatabaseSynchronizationError>();
    if (lag && isWanted()) {
        logInfo(u"DatabaseSynchronizationError, performing relogin"_s);
        result = co_await m_client->signIn(credentials, {.lastMessageId = lag->newestMessageId});
    }
    if (result && credentials.identity.type == SignInIdentityType::alphanumerical)
        std::ignore
            = m_secrets->write(numberKey(credentials.identity), QString::number(result->number));
    co_return result.mapValue([](const SignedInUser&) { }).mapFailure(signInFailure);
}

Task<ApiResult<>> AuthenticationService::verifyDevice(quint32 qvNumber, QString code)
{
    const auto installation = co_await m_installation->loadInstallationIdentity();
    if (!installation)
        co_return UnknownFailure();
    co_return co_await m_deviceVerification->postVerifyDevice(
        qvNumber, code, *installation, m_installation->buildUserAgent());
}

Task<ApiResult<>> AuthenticationService::resendDeviceCode(quint32 qvNumber)
{
    const auto installation = co_await m_installation->loadInstallationIdentity();
    if (!installation)
        co_return SignInError(SignInError::ResendCodeFailedError);
    co_return co_await m_deviceVerification->postResendDeviceToken(
        qvNumber, *installation, m_installation->buildUserAgent());
}
