#pragma once

#include <QCoreApplication>
#include <QEventLoop>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QProcess>
#include <QTemporaryDir>

#include <csignal>
#include <sys/prctl.h>

// Runs the local back end on free ports. Link the test to local_backend_for_tests. The commands for
// control() are described in local_backend/test_control.h.
class LocalBackend {
public:
    // `arguments` are those of the back end's program, such as "--large".
    explicit LocalBackend(QStringList arguments = {})
        : m_arguments(std::move(arguments))
    {
        start();
    }
    ~LocalBackend() { stop(); }
    Q_DISABLE_COPY_MOVE(LocalBackend)

    // After stop(), the back end uses the same ports and data again.
    void start()
    {
        m_process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        // The back end ends if the test crashes.
        m_process.setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
        m_process.start(QStringLiteral(ORVO_LOCAL_BACKEND),
            m_arguments
                + QStringList{QStringLiteral("--control"), QStringLiteral("--data"),
                    m_folder.path(), QStringLiteral("--port"), QString::number(m_port),
                    QStringLiteral("--messaging-port"), QString::number(m_messagingPort)});
        m_controlPort = readPort("control");
        m_messagingPort = readPort("messaging");
        m_port = readPort("backend");
    }

    void stop()
    {
        m_process.terminate();
        m_process.waitForFinished();
    }

    // Host and port of the HTTP services.
    QString address() const { return QStringLiteral("127.0.0.1:%1").arg(m_port); }
    quint16 messagingPort() const { return m_messagingPort; }
    QString certificateFile() const { return m_folder.filePath(QStringLiteral("certificate.pem")); }

    void control(const char* command, const QJsonObject& arguments)
    {
        QNetworkRequest request(controlUrl(command));
        request.setRawHeader("Content-Type", "application/json");
        QNetworkAccessManager network;
        finish(network.post(request, QJsonDocument(arguments).toJson()));
    }

    // The messages and requests that the back end has received since the last call.
    QJsonArray received() { return list("received"); }

    // The last word of the last SMS or e-mail: a code or a temporary password.
    QString lastSecret()
    {
        const auto text = list("sent").last()[QStringLiteral("text")].toString();
        return text.section(u' ', -1);
    }

    // Returns a token with which the user `number` can join a call's room.
    QString admissionTo(const QString& room, int number, int validSeconds = 3600)
    {
        return get(QStringLiteral("admission/%1/%2/%3")
                .arg(room)
                .arg(number)
                .arg(validSeconds))[QStringLiteral("token")]
            .toString();
    }

private:
    QJsonArray list(const char* name)
    {
        return get(QString::fromLatin1(name))[QLatin1StringView(name)].toArray();
    }

    QJsonObject get(const QString& path)
    {
        QNetworkAccessManager network;
        const auto reply = finish(network.get(QNetworkRequest(controlUrl(path.toLatin1()))));
        return QJsonDocument::fromJson(reply)[QStringLiteral("result")].toObject();
    }

    quint16 readPort(const QByteArray& name)
    {
        while (m_process.canReadLine() || m_process.waitForReadyRead()) {
            const auto line = m_process.readLine().trimmed();
            if (line.startsWith(name))
                return line.mid(line.lastIndexOf(':') + 1).toUShort();
        }
        qFatal("The local back end doesn't start");
    }

    QUrl controlUrl(const QByteArray& command) const
    {
        return QUrl(QStringLiteral("http://127.0.0.1:%1/%2")
                .arg(m_controlPort)
                .arg(QLatin1StringView(command)));
    }

    static QByteArray finish(QNetworkReply* reply)
    {
        QEventLoop loop;
        QObject::connect(reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
        loop.exec();
        return reply->readAll();
    }

    QStringList m_arguments;
    QTemporaryDir m_folder;
    QProcess m_process;
    quint16 m_port = 0;
    quint16 m_messagingPort = 0;
    quint16 m_controlPort = 0;
};
