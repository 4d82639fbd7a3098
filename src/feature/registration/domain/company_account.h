#pragma once

#include "core/api/api_http_client.h"
#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/messaging/installation_identity.h"

// What a company says of itself when it registers.
struct CompanySignUpRequest {
    QString email; // of the administrator
    QString password;
    QList<std::pair<QString, QString>> fields; // all values, by the service's names for them
};

// New companies. Each is known by its authorization token until its administrator can sign in.
// A refusal is an InvalidFieldsFailure or an AccountFailure.
class CompanyAccountRepository : public KeptAlive {
public:
    CompanyAccountRepository(
        ApiHttpClient http, std::shared_ptr<InstallationIdentityStore> installation)
        : m_http(std::move(http))
        , m_installation(std::move(installation))
    {
    }

    // Sends an SMS with a code, another one if the company is known already. Gives the token.
    Task<ApiResult<QString>> createCompanyAccount(CompanySignUpRequest request);

    Task<ApiResult<>> confirmPhone(QString code, QString token);

    // Gives the administrator's new QV number.
    Task<ApiResult<quint32>> confirmEmail(QString code, QString token);
    Task<ApiResult<>> resendConfirmationEmail(QString token);

private:
    ApiHttpClient m_http;
    std::shared_ptr<InstallationIdentityStore> m_installation;
};
