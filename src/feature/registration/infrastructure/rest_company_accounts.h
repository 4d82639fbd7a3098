#pragma once

#include "core/api/api_http_client.h"
#include "core/messaging/installation_identity.h"
#include "feature/registration/domain/company_account.h"

class RestCompanyAccounts : public CompanyAccountRepository {
public:
    RestCompanyAccounts(ApiHttpClient http, std::shared_ptr<InstallationIdentityStore> installation)
        : m_http(std::move(http))
        , m_installation(std::move(installation))
    {
    }

    Task<ApiResult<QString>> createCompanyAccount(CompanySignUpRequest request) override;
    Task<ApiResult<>> confirmPhone(QString code, QString token) override;
    Task<ApiResult<quint32>> confirmEmail(QString code, QString token) override;
    Task<ApiResult<>> resendConfirmationEmail(QString token) override;

private:
    ApiHttpClient m_http;
    std::shared_ptr<InstallationIdentityStore> m_installation;
};
