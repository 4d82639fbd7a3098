#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

// What a company says of itself when it registers.
struct CompanySignUpRequest {
    QString email; // of the administrator
    QString password;
    QList<std::pair<QString, QString>> fields; // all values, by the service's names for them
};

// The service doesn't take these fields as they are.
struct InvalidFieldsFailure : AppFailure {
    explicit InvalidFieldsFailure(QStringList names)
        : fields(std::move(names))
    {
    }

    QStringList fields; // by the service's names
};

// New companies. Each is known by its authorization token until its administrator can sign in.
// A refusal is an InvalidFieldsFailure or an AccountFailure.
class CompanyAccountRepository : public KeptAlive {
public:
    // Sends an SMS with a code, another one if the company is known already. Gives the token.
    virtual Task<ApiResult<QString>> createCompanyAccount(CompanySignUpRequest request) = 0;

    virtual Task<ApiResult<>> confirmPhone(QString code, QString token) = 0;

    // Gives the administrator's new QV number.
    virtual Task<ApiResult<quint32>> confirmEmail(QString code, QString token) = 0;
    virtual Task<ApiResult<>> resendConfirmationEmail(QString token) = 0;
};
