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
    QUrlQuery form; // the body, if it is a URL-encoded form
    Headers headers;
    QByteArray body;
    std::shared_ptr<QTemporaryFile> file; // contains a large body instead of `body`
    QStringList parts; // the captured groups of the route's pattern
};

struct Reply {
    int status = 200;
    QByteArray type = "application/json";
    QByteArray body = R"({"result":{}})";
    Headers headers = {};
    QString file = {}; // path of a file that is sent instead of the body
};

Reply jsonReply(const QJsonObject& result);

// Returns an error in the services' format. `status` is the service's own code.
Reply errorReply(
    int httpStatus, int status, const QString& message, const QJsonObject& details = {});

// An HTTP server without TLS. The first segment of a path selects the service.
class RestServer : public QObject {
public:
    using Handler = std::function<Reply(const Request&)>;

    // Stores large request bodies in `folder` until the reply is sent.
    explicit RestServer(QString folder);

    // `pattern` is a regular expression that must match the whole path.
    void route(const QByteArray& method, const QString& pattern, Handler handler);

    // Listens on a free port and returns it; 0 if that fails.
    quint16 listen();

    // Replies to all requests of this connection.
    void serve(QTcpSocket* socket);

    // For tests. Returns true if it has handled the request itself: it sends the reply or closes
    // the connection.
    std::function<bool(const Request&, QTcpSocket*)> interceptRequest;

    // For tests. Returns the number of body bytes after which the connection is closed, or -1 to
    // receive the whole body.
    std::function<qint64(const Request&)> abortAfter;

    Reply replyTo(Request request) const;

    // If `isTruncated`, sends only half of the body and closes the connection.
    static void answer(QTcpSocket* socket, const Reply& reply, bool isTruncated = false);

private:
    struct Route {
        QByteArray method;
        QRegularExpression pattern;
        Handler handler;
    };

    void answer(Request request, QTcpSocket* socket);

    QString m_folder;
    std::vector<Route> m_routes;
    QTcpServer m_tcpServer;
};
