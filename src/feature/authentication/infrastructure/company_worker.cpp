#include "feature/authentication/domain/company_worker.h"

#include "feature/authentication/domain/password_failure.h"

using namespace Qt::StringLiterals;

static ApiRequest post(const QString& operation, FormFields fields)
{
    return {.method = "POST",
        .path = {u"api"_s, u"companyWorker"_s, operation},
        .body = std::move(fields)};
}

static ApiFailure changeFailure(const ApiFailure& failure)
{
    const auto* details = failure.as<HttpErrorBodyFailure>();
    if (!details)
        return failure;
    return PasswordFailure(details->status == 2 ? PasswordFailure::WrongCurrentPasswordFailure
                                                : PasswordFailure::PasswordChangeDataFailure);
}

Task<ApiResult<>> CompanyWorkerRepository::changePassword(ChangePasswordRequest request)
{
    const ApiResult<> result = co_await m_http.send(
        post(u"updatePassword"_s,
            {{u"qvNumber"_s, QString::number(request.qvNumber)},
                {u"oldPassword"_s, request.oldPassword}, {u"newPassword"_s, request.newPassword}}),
        ignoreResult);
    co_return result.mapFailure(changeFailure);
}

static ApiFailure termsFailure(const ApiFailure& failure)
{
    if (failure.as<HttpErrorBodyFailure>() || !failure.mayHaveHappened)
        return PasswordFailure(PasswordFailure::SetPermanentPasswordFailure);
    return failure;
}

Task<ApiResult<>> CompanyWorkerRepository::acceptTerms(AcceptTermsRequest request)
{
    const auto number = [](bool isAccepted) { return isAccepted ? u"1"_s : u"0"_s; };
    const ApiResult<HttpReply> reply = co_await m_http.send(post(u"acceptTerms"_s,
        {{u"qvNumber"_s, QString::number(request.qvNumber)},
            {u"temporaryPassword"_s, request.temporaryPassword},
            {u"newPassword"_s, request.newPassword},
            {u"terms_accepted"_s, number(request.termsAccepted)},
            {u"terms_commercial_accepted"_s, number(request.commercialTermsAccepted)}}));
    co_return reply.withoutValue().mapFailure(termsFailure);
}

static ApiFailure recoveryFailure(const ApiFailure& failure)
{
    const auto* details = failure.as<HttpErrorBodyFailure>();
    switch (details ? details->appStatus.value_or(0) : 0) {
    case 1:
        return PasswordFailure(PasswordFailure::PasswordRecoveryNotFoundFailure);
    case 11:
        return PasswordFailure(PasswordFailure::PasswordRecoverySmsLimitFailure);
    default:
        return PasswordFailure(PasswordFailure::PasswordRecoveryFailure);
    }
}

Task<ApiResult<>> CompanyWorkerRepository::recoverPassword(QString email)
{
    const ApiResult<> result
        = co_await m_http.send(post(u"recoverPassword"_s, {{u"email"_s, email}}), ignoreResult);
    co_return result.mapFailure(recoveryFailure);
}
