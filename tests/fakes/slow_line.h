#pragma once

#include "local_backend.h"

#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

// A line to a local back end over which packets pass slowly, each way; all else is as fast as ever.
// Nothing of what it hasn't passed on counts as sent.
class SlowLine {
public:
    SlowLine(const LocalBackend& backend, qint64 bytesPerSecond)
        : m_step(bytesPerSecond / 20)
    {
        const quint16 packetPort = backend.messagingPort();
        const QByteArray place = "127.0.0.1:";
        m_packets.listen(QHostAddress::LocalHost);
        m_services.listen(QHostAddress::LocalHost);
        const QByteArray real = place + QByteArray::number(packetPort);
        const QByteArray slow = place + QByteArray::number(m_packets.serverPort());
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
                    server->disconnectFromHost(); // all that a killed program has sent is there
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

    // Where the services answer, which also name the place of the slow line.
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
