#include "core/api/api_result.h"

using namespace Qt::StringLiterals;

static QString printed(int statusCode, const ApiErrorDetails& details)
{
    const QString appStatus = details.appStatus ? QString::number(*details.appStatus) : u"null"_s;
    const QString invalidFields
        = details.invalidFields ? u'[' + details.invalidFields->join(u", "_s) + u']' : u"null"_s;
    return u"QVApiErrorSimple(statusCode: %1, status: %2, appStatus: %3, message: %4, "
           "invalidFields: %5)"_s.arg(QString::number(statusCode), QString::number(details.status),
               appStatus, details.errorMsg.value_or(u"null"_s), invalidFields);
}

HttpErrorBodyFailure::HttpErrorBodyFailure(int code, ApiErrorDetails details)
    : HttpFailure(code, printed(code, details))
    , ApiErrorDetails(std::move(details))
{
}

HttpStatusFailure::HttpStatusFailure(int code)
    : HttpFailure(code, u"QVApiErrorUnexpected(statusCode: %1)"_s.arg(code))
{
}
