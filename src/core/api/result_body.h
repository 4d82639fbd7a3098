#pragma once

#include "core/api/http_transport.h"
#include "core/api/json_fields.h"

// The reply of a call that succeeded, or the failure that its service reports.
ApiResult<HttpReply> responseToResult(HttpReply reply);

// What the parser reads from the "result" object of a successful reply.
template <std::invocable<QJsonObject> Parser>
auto decodeResultBody(const Parser& parser, const QByteArray& body)
    -> ApiResult<std::invoke_result_t<Parser, QJsonObject>>
{
    try {
        const QJsonObject result
            = JsonFields(decodeJsonObject(body)).object(QStringLiteral("result"));
        if constexpr (std::is_void_v<std::invoke_result_t<Parser, QJsonObject>>) {
            parser(result);
            return {};
        } else {
            return parser(result);
        }
    } catch (const UnreadableReplyFailure& failure) {
        return failure;
    }
}
