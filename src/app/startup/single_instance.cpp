#include "app/startup/single_instance.h"

#include "core/log/log.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QLocalSocket>
#include <QThread>

#include <stdexcept>
#include <sys/file.h>

using namespace Qt::StringLiterals;

static constexpr int largestMessage = 16'384;

SingleInstance::SingleInstance(const QString& folder)
    : m_socket(folder + u"/orvo.socket"_s)
    , m_lock(folder + u"/orvo.lock"_s)
{
    m_server.setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(
        &m_server, &QLocalServer::newConnection, &m_server, [this] { receiveArguments(); });
}

bool SingleInstance::ensureSingleInstance()
{
    // The system gives the lock back when its owner ends, however that happens.
    if (!m_lock.open(QFile::WriteOnly))
        throw std::runtime_error("can't write " + m_lock.fileName().toStdString());
    if (flock(m_lock.handle(), LOCK_EX | LOCK_NB) != 0)
        return false;

    QLocalServer::removeServer(m_socket); // left by one that crashed
    if (!m_server.listen(m_socket))
        logWarning(u"SingleInstance: later starts can't be heard, "_s + m_server.errorString());
    return true;
}

void SingleInstance::release()
{
    m_server.close();
    m_lock.close();
}

void SingleInstance::sendArgumentsToRunningInstance(const QStringList& arguments) const
{
    QLocalSocket socket;
    // One that was started at the same moment may not listen yet.
    for (int attempt = 0; attempt < 20; ++attempt) {
        socket.connectToServer(m_socket, QLocalSocket::WriteOnly);
        if (socket.waitForConnected(100))
            break;
        QThread::msleep(20);
    }
    socket.write(
        QJsonDocument(QJsonArray::fromStringList(arguments)).toJson(QJsonDocument::Compact));
    socket.disconnectFromServer();
    if (socket.state() != QLocalSocket::UnconnectedState && !socket.waitForDisconnected(300))
        logWarning(u"SingleInstance: the running program doesn't answer"_s);
}

void SingleInstance::receiveArguments()
{
    QLocalSocket* sender = m_server.nextPendingConnection();
    QObject::connect(sender, &QLocalSocket::disconnected, sender, &QObject::deleteLater);
    QObject::connect(sender, &QLocalSocket::disconnected, &m_server, [this, sender] {
        const QByteArray message = sender->read(largestMessage + 1);
        const QJsonDocument arguments = QJsonDocument::fromJson(message);
        if (message.size() > largestMessage || !arguments.isArray()) {
            logWarning(u"SingleInstance: a message that isn't a list of arguments"_s);
            return;
        }
        laterStarts.publish(arguments.toVariant().toStringList());
    });
}
