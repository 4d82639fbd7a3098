#pragma once

#include <QAbstractHttpServer>
#include <QHttpServerRequest>
#include <QJsonObject>
#include <QRegularExpression>
#include <QUrlQuery>

struct Request {
    QByteArray method;
    QString path;
    QUrlQuery query;
    QUrlQuery form; // the body, when it is a form
    QHash<QByteArray, QByteArray> headers; // lower-case names
    QByteArray body;
    QStringList parts; // what the route's pattern caught
};

struct Reply {
    int status = 200;
    QByteArray type = "application/json";
    QByteArray body = R"({"result":{}})";
};

Reply jsonReply(const QJsonObject& result);

// The form in which the services refuse.
Reply errorReply(
    int httpStatus, int status, const QString& message, const QJsonObject& details = {});

// Answers plain HTTP. Every service has a first folder of its own in the paths.
class RestServer : public QAbstractHttpServer {
public:
    using Handler = std::function<Reply(const Request&)>;

    // The pattern is a regular expression for the whole path.
    void route(const QByteArray& method, const QString& pattern, Handler handler);

    // For tests: may take over a request; it then answers or closes the connection itself.
    std::function<bool(const Request&, QTcpSocket*)> beforeAnswering;

    Reply replyTo(Request request) const;
    static void answer(QTcpSocket* socket, const Reply& reply);

protected:
    bool handleRequest(const QHttpServerRequest& request, QTcpSocket* socket) override;
    void missingHandler(const QHttpServerRequest&, QTcpSocket*) override { }

private:
    struct Route {
        QByteArray method;
        QRegularExpression pattern;
        Handler handler;
    };
    std::vector<Route> m_routes;
};
