#include "feature/registration/domain/company_account.h"

#include "feature/registration/domain/account_failure.h"

using namespace Qt::StringLiterals;

static HttpHeaders authorization(const QString& token)
{
    return {{"Authorization", token.toUtf8()}};
}

static ApiRequest confirmation(const QString& operation, const QString& code, const QString& token)
{
    return {.method = "POST",
        .path = {u"api"_s, u"companyAccount"_s, operation},
        .body = FormFields{{u"token"_s, code}},
        .headers = authorization(token)};
}

// The position of `uid` in the service's order of fields.
static constexpr qsizetype uidPosition = 5;

// If the keyring can't be read, the installation has no identity, and the computer's uid is sent.
Task<ApiResult<QString>> CompanyAccountRepository::createCompanyAccount(
    CompanySignUpRequest request)
{
    const auto installation = co_await m_installation->loadInstallationIdentity();
    FormFields fields = request.fields;
    fields.emplace(std::min<qsizetype>(uidPosition, fields.size()), u"uid"_s,
        installation ? installation->uid : m_installation->machineUid());
    const auto token = co_await m_http.send(
        {.method = "POST", .path = {u"api"_s, u"companyAccount"_s}, .body = fields},
        [](const QJsonObject& result) { return JsonFields(result).text(u"authorizationToken"_s); });
    co_return token.mapFailure(accountFailure);
}

Task<ApiResult<>> CompanyAccountRepository::confirmPhone(QString code, QString token)
{
    const ApiResult<HttpReply> reply
        = co_await m_http.send(confirmation(u"confirmPhone"_s, code, token));
    co_return reply.withoutValue().mapFailure(accountFailure);
}

Task<ApiResult<quint32>> CompanyAccountRepository::confirmEmail(QString code, QString token)
{
    const auto number = co_await m_http.send(confirmation(u"confirmEmail"_s, code, token),
        [](const QJsonObject& result) { return quint32(JsonFields(result).integer(u"qvNr"_s)); });
    co_return number.mapFailure(accountFailure);
}

Task<ApiResult<>> CompanyAccountRepository::resendConfirmationEmail(QString token)
{
    HttpHeaders headers = authorization(token);
    // The same content type as for the confirmations, although there is no body.
    headers.push_back({"content-type", "application/x-www-form-urlencoded"});
    const ApiResult<HttpReply> reply = co_await m_http.send({.method = "GET",
        .path = {u"api"_s, u"companyAccount"_s, u"resendEmail"_s},
        .headers = headers});
    co_return reply.withoutValue().mapFailure(accountFailure);
}
