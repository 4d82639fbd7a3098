#pragma once

#include "core/api/api_http_client.h"
#include "core/api/api_result.h"
#include "core/async/task.h"
#include "core/messaging/installation_identity.h"

// The data with which a company registers.
struct CompanySignUpRequest {
    QString email; // of the administrator
    QString password;
    QList<std::pair<QString, QString>> fields; // all form values, with the service's names
};

// Registers new companies. An authorization token identifies a company until its administrator can
// sign in. Refusals are InvalidFieldsFailures or AccountFailures.
class CompanyAccountRepository : public KeptAlive {
public:
    CompanyAccountRepository(
        ApiHttpClient http, std::shared_ptr<InstallationIdentityStore> installation)
        : m_http(std::move(http))
        , m_installation(std::move(installation))
    {
    }

    // Returns the company's token. The service sends a code by SMS, and a new code each time it
    // gets the same registration again.
    Task<ApiResult<QString>> createCompanyAccount(CompanySignUpRequest request);

    Task<ApiResult<>> confirmPhone(QString code, QString token);

    // Returns the administrator's new QV number.
    Task<ApiResult<quint32>> confirmEmail(QString code, QString token);
    Task<ApiResult<>> resendConfirmationEmail(QString token);

private:
    ApiHttpClient m_http;
    std::shared_ptr<InstallationIdentityStore> m_installation;
};
