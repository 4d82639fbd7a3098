/*
 * Serves HTTP/1.1 on the local host. Each connection gets a reader that turns its bytes into
 * requests; a request goes to the test hook first, then to the first route that fits its method
 * and path, and the handler's reply is written back. Bodies are written at once, files in portions
 * as the socket drains.
 */
#include "request_reader.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

Reply jsonReply(const QJsonObject& result)
{
    return {
        .body = QJsonDocument(QJsonObject{{u"result"_s, result}}).toJson(QJsonDocument::Compact)};
}

Reply errorReply(int httpStatus, int status, const QString& message, const QJsonObject& details)
{
    // Starts with the details, so that the status and message replace entries of the same name.
    QJsonObject result = details;
    result[u"status"_s] = status;
    result[u"errorMsg"_s] = message;
    auto reply = jsonReply(result);
    reply.status = httpStatus;
    return reply;
}

RestServer::RestServer(QString folder)
    : m_folder(std::move(folder))
{
    connect(&m_tcpServer, &QTcpServer::newConnection, this, [this] {
        while (auto* socket = m_tcpServer.nextPendingConnection())
            serve(socket);
    });
}

quint16 RestServer::listen()
{
    return m_tcpServer.listen(QHostAddress::LocalHost) ? m_tcpServer.serverPort() : 0;
}

void RestServer::serve(QTcpSocket* socket)
{
    const auto reader = std::make_shared<RequestReader>(*socket, m_folder);
    // Copied here, so a later change of the hook doesn't affect this connection.
    reader->abortAfter = abortAfter;
    // The lambda shares ownership of the reader, which therefore lives as long as the signal
    // connection. The loop answers several requests that arrived together.
    const auto read = [this, socket, reader] {
        while (auto request = reader->next())
            answer(std::move(*request), socket);
    };
    socket->setReadBufferSize(4 * 1024 * 1024);
    connect(socket, &QTcpSocket::readyRead, this, read);
    connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    read(); // data that arrived before connect()
}

void RestServer::route(const QByteArray& method, const QString& pattern, Handler handler)
{
    m_routes.push_back({method, QRegularExpression(QRegularExpression::anchoredPattern(pattern)),
        std::move(handler)});
}

// Sends the file up to `end` in portions, so that large files don't fill the memory. Closes the
// connection if `end` is before the end of the file.
static void sendFile(QTcpSocket* socket, const std::shared_ptr<QFile>& file, qint64 end)
{
    static constexpr qint64 portion = 1024 * 1024;
    // Serves as the context of the connection below: deleting it ends the connection and releases
    // the file, and it goes away with the socket if the client disconnects early.
    auto* sending = new QObject(socket);
    const auto send = [=] {
        // A new portion is added only while less than 1 MiB is unsent, so the socket's buffer
        // stays below 2 MiB.
        while (file->pos() < end && socket->bytesToWrite() < portion)
            socket->write(file->read(std::min(portion, end - file->pos())));
        if (file->pos() < end)
            return;
        sending->deleteLater();
        if (end < file->size())
            socket->disconnectFromHost();
    };
    QObject::connect(socket, &QTcpSocket::bytesWritten, sending, send);
    send();
}

void RestServer::answer(QTcpSocket* socket, const Reply& reply, bool isTruncated)
{
    const auto file = std::make_shared<QFile>(reply.file);
    const bool hasFile = !reply.file.isEmpty() && file->open(QFile::ReadOnly);
    // The head announces the full size even for a truncated reply, so the client can tell that
    // bytes are missing.
    const auto size = hasFile ? file->size() : reply.body.size();
    auto head = "HTTP/1.1 " + QByteArray::number(reply.status) + " -\r\nContent-Type: " + reply.type
        + "\r\nContent-Length: " + QByteArray::number(size) + "\r\n";
    for (const auto& [name, value] : reply.headers.asKeyValueRange())
        head += name + ": " + value + "\r\n";
    socket->write(head + "\r\n");
    if (hasFile)
        return sendFile(socket, file, isTruncated ? size / 2 : size);
    socket->write(reply.body.first(isTruncated ? size / 2 : size));
    if (isTruncated)
        socket->disconnectFromHost();
}

Reply RestServer::replyTo(Request request) const
{
    for (const auto& [method, pattern, handler] : m_routes) {
        const auto match = pattern.match(request.path);
        if (method == request.method && match.hasMatch()) {
            // The first captured text is the whole match, which isn't a group of the pattern.
            request.parts = match.capturedTexts().mid(1);
            return handler(request);
        }
    }
    qInfo().noquote() << "No service handles" << request.method << request.path;
    return {.status = 404, .type = "text/plain", .body = {}};
}

void RestServer::answer(Request request, QTcpSocket* socket)
{
    // If the hook returns true, nothing more may be sent here, since it has replied or closed the
    // connection.
    if (!interceptRequest || !interceptRequest(request, socket))
        answer(socket, replyTo(std::move(request)));
}
