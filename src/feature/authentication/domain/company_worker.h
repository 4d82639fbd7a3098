#pragma once

#include "core/api/api_http_client.h"
#include "core/api/api_result.h"
#include "core/async/task.h"

struct ChangePasswordRequest {
    quint32 qvNumber = 0;
    QString oldPassword;
    QString newPassword;
};

// Sets the password of a worker who signs in for the first time, and accepts the terms.
struct AcceptTermsRequest {
    quint32 qvNumber = 0;
    QString temporaryPassword;
    QString newPassword;
    bool termsAccepted = false;
    bool commercialTermsAccepted = false;
};

// Changes and recovers the passwords of an organization's workers. The requests need no session.
// Refusals are PasswordFailures.
class CompanyWorkerRepository : public KeptAlive {
public:
    explicit CompanyWorkerRepository(ApiHttpClient http)
        : m_http(std::move(http))
    {
    }

    Task<ApiResult<>> changePassword(ChangePasswordRequest request);
    Task<ApiResult<>> acceptTerms(AcceptTermsRequest request);

    // Requests a temporary password. The service sends it by SMS to the phone of the account with
    // this address.
    Task<ApiResult<>> recoverPassword(QString email);

private:
    ApiHttpClient m_http;
};
