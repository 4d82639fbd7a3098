#pragma once

#include "core/api/http_transport.h"
#include "core/api/json_fields.h"

// Returns the reply if its status is 2xx, otherwise the failure that it describes.
ApiResult<HttpReply> responseToResult(HttpReply reply);

// Passes the "result" object of a successful reply to `parser` and returns its result.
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
