#include "app/startup/single_instance.h"

#include "core/log/log.h"
#include "core/platform/files/private_files.h"

#include <QCoreApplication>
#include <QJsonArray>
#include <QJsonDocument>
#include <QLocalSocket>
#include <QThread>

#include <stdexcept>
#include <sys/file.h>

using namespace Qt::StringLiterals;

static constexpr int maxMessageSize = 16'384;

SingleInstance::SingleInstance(const QString& path)
    : m_socket(path + u".socket"_s)
    , m_lock(path + u".lock"_s)
{
    m_server.setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(
        &m_server, &QLocalServer::newConnection, &m_server, [this] { receiveArguments(); });
}

bool SingleInstance::ensureSingleInstance(const QStringList& arguments)
{
    if (!m_lock.open(QFile::WriteOnly))
        throw std::runtime_error("can't write " + m_lock.fileName().toStdString());
    m_lock.setPermissions(ownersFile);
    // While the other instance is starting or ending, it doesn't listen. Try again until it listens
    // or has ended.
    for (int attempt = 0; attempt < 100; ++attempt) {
        // The system releases the lock when its owner ends, even after a crash.
        if (flock(m_lock.handle(), LOCK_EX | LOCK_NB) == 0) {
            listen();
            return true;
        }
        if (sendArgumentsToRunningInstance(arguments))
            return false;
        QThread::msleep(20);
    }
    logWarning(u"The running program doesn't answer"_s);
    return false;
}

void SingleInstance::listen()
{
    QLocalServer::removeServer(m_socket); // the socket file remains after a crash
    if (!m_server.listen(m_socket))
        logWarning(u"Can't listen for later starts: "_s + m_server.errorString());
    QObject::connect(qApp, &QCoreApplication::aboutToQuit, &m_server, [this] { m_server.close(); });
}

void SingleInstance::release()
{
    m_server.close();
    m_lock.close();
}

bool SingleInstance::sendArgumentsToRunningInstance(const QStringList& arguments) const
{
    QLocalSocket socket;
    socket.connectToServer(m_socket, QLocalSocket::WriteOnly);
    if (!socket.waitForConnected(100))
        return false;
    socket.write(
        QJsonDocument(QJsonArray::fromStringList(arguments)).toJson(QJsonDocument::Compact));
    socket.disconnectFromServer();
    return socket.state() == QLocalSocket::UnconnectedState || socket.waitForDisconnected(300);
}

void SingleInstance::receiveArguments()
{
    QLocalSocket* sender = m_server.nextPendingConnection();
    QObject::connect(sender, &QLocalSocket::disconnected, sender, &QObject::deleteLater);
    sender->setReadBufferSize(maxMessageSize + 1);
    const auto refuseLongMessages = [sender] {
        if (sender->bytesAvailable() > maxMessageSize)
            sender->abort();
    };
    QObject::connect(sender, &QLocalSocket::readyRead, sender, refuseLongMessages);
    QObject::connect(sender, &QLocalSocket::disconnected, &m_server, [this, sender] {
        const QByteArray message = sender->read(maxMessageSize + 1);
        const QJsonDocument arguments = QJsonDocument::fromJson(message);
        if (message.size() > maxMessageSize || !arguments.isArray()) {
            logWarning(u"A later start has sent an invalid message"_s);
            return;
        }
        m_laterStarts.publish(arguments.toVariant().toStringList());
    });
}
