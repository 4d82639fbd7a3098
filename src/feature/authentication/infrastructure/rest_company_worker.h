#pragma once

#include "core/api/api_http_client.h"
#include "feature/authentication/domain/company_worker.h"

class RestCompanyWorker : public CompanyWorkerRepository {
public:
    explicit RestCompanyWorker(ApiHttpClient http)
        : m_http(std::move(http))
    {
    }

    Task<ApiResult<>> changePassword(ChangePasswordRequest request) override;
    Task<ApiResult<>> acceptTerms(AcceptTermsRequest request) override;
    Task<ApiResult<>> recoverPassword(QString email) override;

private:
    ApiHttpClient m_http;
};
