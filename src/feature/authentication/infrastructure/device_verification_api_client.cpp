#include "feature/authentication/infrastructure/device_verification_api_client.h"

#include "feature/authentication/domain/sign_in_error.h"

using namespace Qt::StringLiterals;

static constexpr int limitReached = 7; // a status in the body of the service's reply

static ApiRequest post(const QString& operation, quint32 number, FormFields fields,
    const InstallationIdentity& installation, const QString& userAgent)
{
    fields.append({{u"userAgent"_s, userAgent}, {u"installationID"_s, installation.installationId},
        {u"uid"_s, installation.uid}});
    return {.method = "POST",
        .path = {u"pass"_s, operation, u"qv"_s, u"pl:%1"_s.arg(number)},
        .body = std::move(fields)};
}

static auto refusal(SignInError::Kind atLimit, SignInError::Kind otherwise)
{
    return [=](const ApiFailure& failure) -> ApiFailure {
        const auto* details = failure.as<HttpErrorBodyFailure>();
        if (!details)
            return failure;
        return SignInError(details->status == limitReached ? atLimit : otherwise);
    };
}

Task<ApiResult<>> DeviceVerificationApiClient::postVerifyDevice(
    this DeviceVerificationApiClient self, quint32 number, QString code,
    InstallationIdentity installation, QString userAgent)
{
    const ApiResult<> result = co_await self.http.send(
        post(u"verifyDevice"_s, number, {{u"token"_s, code}}, installation, userAgent),
        ignoreResult);
    co_return result.mapFailure(refusal(
        SignInError::VerificationCodeLimitError, SignInError::InvalidVerificationCodeError));
}

Task<ApiResult<>> DeviceVerificationApiClient::postResendDeviceToken(
    this DeviceVerificationApiClient self, quint32 number, InstallationIdentity installation,
    QString userAgent)
{
    const ApiResult<> result = co_await self.http.send(
        post(u"resendDeviceToken"_s, number, {}, installation, userAgent), ignoreResult);
    co_return result.mapFailure(
        refusal(SignInError::ResendCodeLimitError, SignInError::ResendCodeFailedError));
}
