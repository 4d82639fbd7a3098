#pragma once

#include "local_backend.h"

#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

// A proxy for a local back end. It forwards the packets of the messaging connection slowly, in both
// directions, and HTTP requests without a delay. Its buffers are small, so packets that it hasn't
// forwarded stay in the sender's queue.
class SlowLine {
public:
    SlowLine(const LocalBackend& backend, qint64 bytesPerSecond)
        : m_step(bytesPerSecond / 20)
    {
        const quint16 packetPort = backend.messagingPort();
        const QByteArray host = "127.0.0.1:";
        m_packets.listen(QHostAddress::LocalHost);
        m_services.listen(QHostAddress::LocalHost);
        const QByteArray real = host + QByteArray::number(packetPort);
        const QByteArray slow = host + QByteArray::number(m_packets.serverPort());
        QObject::connect(&m_packets, &QTcpServer::newConnection, &m_packets, [=, this] {
            QTcpSocket* client = m_packets.nextPendingConnection();
            client->setSocketOption(QAbstractSocket::ReceiveBufferSizeSocketOption, 4096);
            client->setReadBufferSize(m_step);
            QTcpSocket* server = connectTo(packetPort, client);
            auto* steps = new QTimer(client);
            QObject::connect(steps, &QTimer::timeout, client, [=, this] {
                server->write(client->read(m_step));
                client->write(server->read(m_step));
                if (client->state() == QTcpSocket::UnconnectedState && !client->bytesAvailable())
                    server->disconnectFromHost(); // after all data of a killed program is forwarded
            });
            steps->start(50);
        });
        const quint16 port = backend.address().section(u':', 1).toUShort();
        QObject::connect(&m_services, &QTcpServer::newConnection, &m_services, [=, this] {
            QTcpSocket* client = m_services.nextPendingConnection();
            QTcpSocket* server = connectTo(port, client);
            QObject::connect(
                client, &QIODevice::readyRead, server, [=] { server->write(client->readAll()); });
            QObject::connect(server, &QIODevice::readyRead, client,
                [=] { client->write(server->readAll().replace(real, slow)); });
            QObject::connect(
                client, &QTcpSocket::disconnected, server, &QTcpSocket::disconnectFromHost);
        });
    }

    // The address for HTTP requests. In their replies the messaging server's address is replaced by
    // that of this proxy.
    QString address() const { return QStringLiteral("127.0.0.1:%1").arg(m_services.serverPort()); }
    quint16 messagingPort() const { return m_packets.serverPort(); }

private:
    static QTcpSocket* connectTo(quint16 port, QTcpSocket* client)
    {
        auto* server = new QTcpSocket(client);
        server->connectToHost(QHostAddress::LocalHost, port);
        QObject::connect(server, &QTcpSocket::disconnected, client, [=] {
            client->disconnectFromHost();
            client->deleteLater();
        });
        return server;
    }

    qint64 m_step;
    QTcpServer m_packets;
    QTcpServer m_services;
};
