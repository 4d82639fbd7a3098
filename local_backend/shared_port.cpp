/*
 * Accepts local connections and hands each one over once its first bytes show whether it is a
 * call.
 */
#include "shared_port.h"

#include <QTcpSocket>

SharedPort::SharedPort(RestServer& rest, MediaServer& media)
    : m_rest(rest)
    , m_media(media)
{
}

quint16 SharedPort::open(quint16 port)
{
    return listen(QHostAddress::LocalHost, port) ? serverPort() : 0;
}

void SharedPort::incomingConnection(qintptr descriptor)
{
    auto* socket = new QTcpSocket(this);
    socket->setSocketDescriptor(descriptor);
    connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    connect(socket, &QTcpSocket::readyRead, this, [this, socket] { dispatch(socket); });
}

void SharedPort::dispatch(QTcpSocket* socket)
{
    static constexpr auto callPath = "GET /calls";
    const auto request = socket->peek(64 * 1024);
    const bool isForCall = request.startsWith(callPath);
    // Returns to wait for more data. A call also needs its complete headers before it is handed
    // over.
    if (request.size() < qint64(qstrlen(callPath)) || (isForCall && !request.contains("\r\n\r\n")))
        return;
    // From here the new owner alone handles the socket's data and deletes it.
    disconnect(socket, nullptr, this, nullptr);
    disconnect(socket, &QTcpSocket::disconnected, socket, nullptr);
    if (isForCall)
        return m_media.acceptConnection(socket);
    m_rest.serve(socket);
}
