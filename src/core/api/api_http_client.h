#pragma once

#include "core/api/api_authorization.h"
#include "core/api/json_worker_pool.h"
#include "core/api/result_body.h"
#include "core/api/when_offline.h"
#include "core/log/log.h"

#include <QFlags>

class ServiceContainer;

// Headers that a service requires in every request.
enum class ApiHeader {
    authorization = 1, // of the signed-in user; if there is none, the request isn't sent
    accept = 2,
    contentLanguage = 4,
};
Q_DECLARE_FLAGS(ApiHeaders, ApiHeader)
Q_DECLARE_OPERATORS_FOR_FLAGS(ApiHeaders)

using FormFields = QList<std::pair<QString, QString>>;

// A form that is sent as multipart/form-data.
struct MultipartForm {
    FormFields fields;
};

struct ApiRequest {
    QByteArray method;
    QStringList path; // segments without percent-encoding
    FormFields query;
    std::variant<std::monostate, FormFields, MultipartForm, QJsonObject> body;
    HttpHeaders headers;
    WhenOffline whenOffline = method == "GET" ? WhenOffline::waits : WhenOffline::fails;
    bool isRepeatable = method == "GET"; // sent once more if the connection was lost
};

// Sends requests to one service. Copies are cheap.
struct ApiHttpClient {
    std::shared_ptr<HttpTransport> transport;
    std::shared_ptr<ApiAuthorization> authorization;
    std::shared_ptr<JsonWorkerPool> json;
    QString baseAddress; // may contain "{language}", which serviceLanguage() replaces
    ApiHeaders headers;

    // Returns the reply without decoding it, for services whose replies have no "result" object.
    Task<ApiResult<HttpReply>> send(this ApiHttpClient self, ApiRequest request);

    // Passes the reply's "result" object to `parser` and returns its result.
    template <class Parser>
    auto send(this ApiHttpClient self, ApiRequest request, Parser parser)
        -> Task<ApiResult<std::invoke_result_t<Parser, QJsonObject>>>
    {
        const ApiResult<HttpReply> reply = co_await self.send(std::move(request));
        if (!reply)
            co_return reply.error();
        const QByteArray body = reply->body;
        const auto result
            = co_await self.json->run(body.size(), [=] { return decodeResultBody(parser, body); });
        if (!result)
            logWarning(QStringLiteral("A reply can't be read: ")
                + QString::fromUtf8(result.error().error->what()));
        co_return result;
    }
};

// `addressName` is the name of the constant that contains the service's address.
ApiHttpClient apiHttpClient(
    ServiceContainer& container, const QString& addressName, ApiHeaders headers = {});

// The parser for requests whose result contains no data.
inline void ignoreResult(const QJsonObject& /*result*/) { }
