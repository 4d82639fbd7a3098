#include "core/api/result_body.h"

static ApiErrorDetails errorDetails(const QByteArray& body)
{
    const JsonFields details(JsonFields(decodeJsonObject(body)).object(QStringLiteral("result")));
    return {
        .status = details.integer(QStringLiteral("status")),
        .trialsLeft = details.optionalInteger(QStringLiteral("trialsLeft")),
        .appStatus = details.optionalInteger(QStringLiteral("appStatus")),
        .errorMsg = details.optionalText(QStringLiteral("errorMsg")),
        .invalidFields = details.optionalTexts(QStringLiteral("invalidFields")),
    };
}

ApiResult<HttpReply> responseToResult(HttpReply reply)
{
    if (reply.status >= 200 && reply.status <= 299)
        return reply;
    try {
        return HttpErrorBodyFailure(reply.status, errorDetails(reply.body));
    } catch (const UnreadableReplyFailure&) {
        return HttpStatusFailure(reply.status);
    }
}
