#pragma once

#include "core/api/api_authorization.h"
#include "core/api/json_worker_pool.h"
#include "core/api/result_body.h"
#include "core/api/when_offline.h"
#include "core/log/log.h"

#include <QFlags>

class ServiceContainer;

// Headers that a service wants with every request.
enum class ApiHeader {
    authorization = 1, // of the signed-in user; without one the request isn't sent
    accept = 2,
    contentLanguage = 4,
};
Q_DECLARE_FLAGS(ApiHeaders, ApiHeader)
Q_DECLARE_OPERATORS_FOR_FLAGS(ApiHeaders)

using FormFields = QList<std::pair<QString, QString>>;

// A form whose fields are sent as parts of their own.
struct FormParts {
    FormFields fields;
};

struct ApiRequest {
    QByteArray method;
    QStringList path; // its segments, as they are; they are encoded on their way
    FormFields query;
    std::variant<std::monostate, FormFields, FormParts, QJsonObject> body;
    HttpHeaders headers;
    WhenOffline whenOffline = method == "GET" ? WhenOffline::waits : WhenOffline::fails;
    bool isRepeatable = method == "GET"; // sent again, once, after a lost connection
};

// One service: its address and the headers that it wants. Copies are cheap.
struct ApiHttpClient {
    std::shared_ptr<HttpTransport> transport;
    std::shared_ptr<ApiAuthorization> authorization;
    std::shared_ptr<JsonWorkerPool> json;
    QString baseAddress; // "{language}" in it stands for the language of the services
    ApiHeaders headers;

    // The reply as it came, for services that answer in their own way.
    Task<ApiResult<HttpReply>> send(this ApiHttpClient self, ApiRequest request);

    // What the parser reads from the reply's "result" object.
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

// The service at the named address, as the container knows it.
ApiHttpClient apiHttpClient(
    ServiceContainer& container, const QString& addressName, ApiHeaders headers = {});

// For calls whose success says it all.
inline void ignoreResult(const QJsonObject& /*result*/) { }
