#include "core/api/api_http_client.h"

#include "core/api/service_language.h"
#include "core/di/service_container.h"

#include <QJsonDocument>
#include <QUuid>

// Segments often contain text from other users. It is escaped so that it can't change the path.
static QByteArray encodedPath(const QStringList& segments)
{
    QByteArray path;
    for (const QString& segment : segments) {
        if (segment == u"." || segment == u"..")
            throw std::invalid_argument("a path segment is . or ..");
        path += '/' + QUrl::toPercentEncoding(segment, "!$&'()*+,;=:@");
    }
    return path;
}

static QByteArray encodedFields(const FormFields& fields)
{
    QByteArrayList pairs;
    for (const auto& [name, value] : fields)
        pairs += QUrl::toPercentEncoding(name) + '=' + QUrl::toPercentEncoding(value);
    return pairs.join('&');
}

// Field names are constants that need no escaping. Values may contain anything but the boundary,
// which is random.
static QByteArray encodedParts(const FormFields& fields, const QByteArray& boundary)
{
    QByteArray parts;
    for (const auto& [name, value] : fields) {
        parts += "--" + boundary + "\r\nContent-Disposition: form-data; name=\"" + name.toUtf8()
            + "\"\r\n\r\n" + value.toUtf8() + "\r\n";
    }
    return parts + "--" + boundary + "--\r\n";
}

static QUrl address(QString base, const ApiRequest& request)
{
    base.replace(QStringLiteral("{language}"), serviceLanguage());
    if (base.endsWith(u'/'))
        base.chop(1);
    QByteArray text = base.toUtf8() + encodedPath(request.path);
    char separator = '?';
    for (const auto& field : request.query) {
        // A field whose value is null is written without "=".
        text += separator
            + (field.second.isNull() ? QUrl::toPercentEncoding(field.first)
                                     : encodedFields({field}));
        separator = '&';
    }
    const QUrl url = QUrl::fromEncoded(text, QUrl::StrictMode);
    if (!url.isValid() || url.host().isEmpty())
        throw std::invalid_argument("the address of a service is wrong: " + base.toStdString());
    return url;
}

static ApiResult<HttpReply> replyToResult(std::optional<HttpReply> reply)
{
    if (!reply)
        return NoReplyFailure();
    return responseToResult(std::move(*reply));
}

Task<ApiResult<HttpReply>> ApiHttpClient::send(this ApiHttpClient self, ApiRequest request)
{
    HttpRequest outgoing{.method = request.method,
        .url = address(self.baseAddress, request),
        .headers = request.headers};
    if (const auto* form = std::get_if<FormFields>(&request.body)) {
        outgoing.headers.emplace_back("Content-Type", "application/x-www-form-urlencoded");
        outgoing.body = encodedFields(*form);
    } else if (const auto* parts = std::get_if<MultipartForm>(&request.body)) {
        const QByteArray boundary = QUuid::createUuid().toByteArray(QUuid::Id128);
        outgoing.headers.emplace_back("Content-Type", "multipart/form-data; boundary=" + boundary);
        outgoing.body = encodedParts(parts->fields, boundary);
    } else if (const auto* object = std::get_if<QJsonObject>(&request.body)) {
        outgoing.headers.emplace_back("Content-Type", "application/json");
        outgoing.body = QJsonDocument(*object).toJson(QJsonDocument::Compact);
    }
    if (self.headers & ApiHeader::accept)
        outgoing.headers.emplace_back("Accept", "application/json");
    if (self.headers & ApiHeader::contentLanguage)
        outgoing.headers.emplace_back("Content-Language", serviceLanguage().toLatin1());
    if (!(self.headers & ApiHeader::authorization))
        co_return replyToResult(co_await self.transport->send(std::move(outgoing)));

    const std::stop_token session = self.authorization->session();
    if (request.method == "GET")
        outgoing.stop = session;
    const bool waits = request.whenOffline == WhenOffline::waits;
    if (!waits && !self.authorization->isConnected())
        co_return NotSentFailure();
    for (bool isSecond = false;; isSecond = true) {
        const std::optional<QString> token = co_await self.authorization->accessToken();
        if (!token)
            co_return ApiUnauthorizedException();
        HttpRequest authorized = outgoing;
        authorized.headers.emplace_back("Authorization", "IMToken " + token->toUtf8());
        std::optional<HttpReply> reply = co_await self.transport->send(std::move(authorized));
        const bool isConnectionLost = !reply && !isSecond && waits && request.isRepeatable
            && !session.stop_requested() && co_await self.authorization->isConnectionLost(*token);
        if (!isConnectionLost)
            co_return replyToResult(std::move(reply));
    }
}

ApiHttpClient apiHttpClient(
    ServiceContainer& container, const QString& addressName, ApiHeaders headers)
{
    return container.build<ApiHttpClient>(container.resolve<HttpTransport>(),
        container.resolve<ApiAuthorization>(), container.resolve<JsonWorkerPool>(),
        container.resolveNamed<QString>(addressName), headers);
}
