#include "rest_server.h"

#include <QJsonDocument>
#include <QMetaEnum>
#include <QTcpSocket>

using namespace Qt::StringLiterals;

Reply jsonReply(const QJsonObject& result)
{
    return {
        .body = QJsonDocument(QJsonObject{{u"result"_s, result}}).toJson(QJsonDocument::Compact)};
}

Reply errorReply(int httpStatus, int status, const QString& message, const QJsonObject& details)
{
    QJsonObject result = details;
    result[u"status"_s] = status;
    result[u"errorMsg"_s] = message;
    auto reply = jsonReply(result);
    reply.status = httpStatus;
    return reply;
}

static Request read(const QHttpServerRequest& request)
{
    Request read;
    read.method
        = QMetaEnum::fromType<QHttpServerRequest::Method>().valueToKey(int(request.method()));
    read.method = read.method.toUpper();
    read.path = request.url().path();
    read.query = request.query();
    read.body = request.body();
    for (const auto& [name, value] : request.headers())
        read.headers[name.toLower()] = value;
    if (read.headers.value("content-type").startsWith("application/x-www-form-urlencoded"))
        read.form = QUrlQuery(QString::fromUtf8(QByteArray(read.body).replace('+', ' ')));
    return read;
}

void RestServer::route(const QByteArray& method, const QString& pattern, Handler handler)
{
    m_routes.push_back({method, QRegularExpression(QRegularExpression::anchoredPattern(pattern)),
        std::move(handler)});
}

void RestServer::answer(QTcpSocket* socket, const Reply& reply)
{
    socket->write("HTTP/1.1 " + QByteArray::number(reply.status)
        + " -\r\nContent-Type: " + reply.type
        + "\r\nContent-Length: " + QByteArray::number(reply.body.size()) + "\r\n\r\n" + reply.body);
}

Reply RestServer::replyTo(Request request) const
{
    for (const auto& [method, pattern, handler] : m_routes) {
        const auto match = pattern.match(request.path);
        if (method == request.method && match.hasMatch()) {
            request.parts = match.capturedTexts().mid(1);
            return handler(request);
        }
    }
    qInfo().noquote() << "No service answers" << request.method << request.path;
    return {.status = 404, .type = "text/plain", .body = {}};
}

bool RestServer::handleRequest(const QHttpServerRequest& httpRequest, QTcpSocket* socket)
{
    const auto request = read(httpRequest);
    if (!beforeAnswering || !beforeAnswering(request, socket))
        answer(socket, replyTo(request));
    return true;
}
