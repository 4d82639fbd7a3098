#include "front_door.h"

#include <QTcpSocket>

FrontDoor::FrontDoor(RestServer& rest, MediaServer& media)
    : m_rest(rest)
    , m_media(media)
{
}

quint16 FrontDoor::open(quint16 port)
{
    return listen(QHostAddress::LocalHost, port) ? serverPort() : 0;
}

void FrontDoor::incomingConnection(qintptr descriptor)
{
    auto* visitor = new QTcpSocket(this);
    visitor->setSocketDescriptor(descriptor);
    connect(visitor, &QTcpSocket::disconnected, visitor, &QObject::deleteLater);
    connect(visitor, &QTcpSocket::readyRead, this, [this, visitor] { lead(visitor); });
}

void FrontDoor::lead(QTcpSocket* visitor)
{
    static constexpr auto rooms = "GET /calls";
    const auto request = visitor->peek(64 * 1024);
    const bool isForRooms = request.startsWith(rooms);
    if (request.size() < qint64(qstrlen(rooms)) || (isForRooms && !request.contains("\r\n\r\n")))
        return;
    disconnect(visitor, nullptr, this, nullptr);
    disconnect(visitor, &QTcpSocket::disconnected, visitor, nullptr);
    if (isForRooms)
        return m_media.receiveGuest(visitor);
    m_rest.serve(visitor);
}
