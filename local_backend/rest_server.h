#pragma once

#include <QHash>
#include <QJsonObject>
#include <QRegularExpression>
#include <QTcpServer>
#include <QTemporaryFile>
#include <QUrlQuery>

using Headers = QHash<QByteArray, QByteArray>; // lower-case names

struct Request {
    QByteArray method;
    QString path;
    QUrlQuery query;
    QUrlQuery form; // the body, when it is a form
    Headers headers;
    QByteArray body;
    std::shared_ptr<QTemporaryFile> file; // has the body when it is large
    QStringList parts; // what the route's pattern caught
};

struct Reply {
    int status = 200;
    QByteArray type = "application/json";
    QByteArray body = R"({"result":{}})";
    Headers headers = {};
    QString file = {}; // what is sent instead of the body
};

Reply jsonReply(const QJsonObject& result);

// The form in which the services refuse.
Reply errorReply(
    int httpStatus, int status, const QString& message, const QJsonObject& details = {});

// Answers plain HTTP. Every service has a first folder of its own in the paths.
class RestServer : public QObject {
public:
    using Handler = std::function<Reply(const Request&)>;

    // Large bodies are kept in this folder until their request is answered.
    explicit RestServer(QString folder);

    // The pattern is a regular expression for the whole path.
    void route(const QByteArray& method, const QString& pattern, Handler handler);

    // On a free port of its own, which it returns.
    quint16 listen();

    // Answers the requests that come on this connection.
    void serve(QTcpSocket* visitor);

    // For tests: may take over a request; it then answers or closes the connection itself.
    std::function<bool(const Request&, QTcpSocket*)> beforeAnswering;

    // For tests: after how many bytes of its body a request is broken off; -1: never.
    std::function<qint64(const Request&)> breakingPoint;

    Reply replyTo(Request request) const;

    // A broken answer ends half-way.
    static void answer(QTcpSocket* socket, const Reply& reply, bool isBroken = false);

private:
    struct Route {
        QByteArray method;
        QRegularExpression pattern;
        Handler handler;
    };

    void answer(Request request, QTcpSocket* visitor);

    QString m_folder;
    std::vector<Route> m_routes;
    QTcpServer m_door;
};
