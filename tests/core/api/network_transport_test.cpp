#include "core/api/network_transport.h"

#include "await.h"
#include "core/api/file_transfers.h"
#include "local_backend/certificate.h"
#include "local_backend/rest_server.h"

#include <QSslServer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

#include <unistd.h>

using namespace std::chrono_literals;

struct AnyTarget : FileTarget {
    bool write(const QByteArray& /*bytes*/) override { return true; }
    bool keep() override { return true; }
};

// All connections trust this certificate while it exists.
class TrustedCertificate {
public:
    TrustedCertificate()
    {
        QSslConfiguration trusting = m_former;
        trusting.addCaCertificates(configuration.localCertificateChain());
        QSslConfiguration::setDefaultConfiguration(trusting);
    }
    ~TrustedCertificate() { QSslConfiguration::setDefaultConfiguration(m_former); }
    Q_DISABLE_COPY_MOVE(TrustedCertificate)

private:
    const QTemporaryDir m_folder;
    const QSslConfiguration m_former = QSslConfiguration::defaultConfiguration();

public:
    const QSslConfiguration configuration = certificateIn(m_folder.path());
};

class NetworkTransportTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        m_server.route("POST", QStringLiteral("/echo"), [](const Request& request) {
            return Reply{.body = request.headers.value("x-note") + request.body};
        });
        m_server.route("GET", QStringLiteral("/elsewhere"), [this](const Request&) {
            return Reply{.status = 302,
                .headers = {{"Location", address(QStringLiteral("/target")).toEncoded()}}};
        });
        m_server.route("GET", QStringLiteral("/target"), [this](const Request&) {
            ++m_redirected;
            return Reply{};
        });
        m_server.route("GET", QStringLiteral("/long/(.+)"), [](const Request& request) {
            return Reply{.body = QByteArray(request.parts[0].toLongLong() * 1024 * 1024, 'a')};
        });
        m_port = m_server.listen();
        QVERIFY(m_port);
    }

    void logsNoSecrets()
    {
        static QString log;
        log.clear();
        const auto former = qInstallMessageHandler(
            [](QtMsgType, const QMessageLogContext&, const QString& text) { log += text + u'\n'; });
        QUrl url = address(QStringLiteral("/echo"));
        url.setQuery(QStringLiteral("code=secret"));
        const auto reply = send({"POST", url, {{"X-Note", "secret"}}, "secret"});
        qInstallMessageHandler(former);

        QCOMPARE(reply.value().body, "secretsecret");
        QVERIFY2(log.contains(QStringLiteral("POST /echo: 200")), qPrintable(log));
        QVERIFY2(!log.contains(QStringLiteral("secret")), qPrintable(log));
    }

    void redirectsAreFollowedOnlyWithFollowsRedirects()
    {
        QCOMPARE(
            send({.method = "GET", .url = address(QStringLiteral("/elsewhere"))}).value().status,
            302);
        QCOMPARE(m_redirected, 0);
        const auto reply = send({.method = "GET",
            .url = address(QStringLiteral("/elsewhere")),
            .followsRedirects = true});
        QCOMPARE(reply.value().status, 200);
        QCOMPARE(m_redirected, 1);
    }

    void endlessRepliesAreCutOff()
    {
        const auto longReply = [this](const QString& megabytes) {
            return send({.method = "GET", .url = address(QStringLiteral("/long/") + megabytes)});
        };
        QCOMPARE(longReply(QStringLiteral("32")).value().body.size(), 32 * 1024 * 1024);
        QCOMPARE(longReply(QStringLiteral("33")).value().status, HttpReply::tooLarge);
    }

    void requestsWithoutAReplyEnd()
    {
        const auto normalTransport
            = std::exchange(m_transport, std::make_shared<NetworkTransport>(300ms));
        const auto end = qScopeGuard([&] { m_transport = normalTransport; });
        QTcpServer silent;
        QVERIFY(silent.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setPort(silent.serverPort());
        QVERIFY(!send({.method = "GET", .url = url}));
        silent.close();
        QVERIFY(!send({.method = "GET", .url = url}));
    }

    // The timeout begins again whenever data is received.
    void slowRepliesAreComplete()
    {
        const auto normalTransport
            = std::exchange(m_transport, std::make_shared<NetworkTransport>(500ms));
        const auto end = qScopeGuard([&] { m_transport = normalTransport; });
        QTcpServer server;
        connect(&server, &QTcpServer::newConnection, &server, [&] {
            QTcpSocket* socket = server.nextPendingConnection();
            auto* timer = new QTimer(socket);
            connect(timer, &QTimer::timeout, socket, [=, sent = 0]() mutable {
                socket->write("a");
                if (++sent % 10 == 0)
                    timer->stop();
            });
            connect(socket, &QTcpSocket::readyRead, socket, [=] {
                socket->readAll();
                socket->write("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n");
                timer->start(100);
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setPort(server.serverPort());
        std::vector<Task<std::optional<HttpReply>>> replies;
        for (int i = 0; i < 14; ++i) // more than Qt sends at the same time
            replies.push_back(m_transport->send({.method = "GET", .url = url}));
        for (auto& reply : replies)
            QVERIFY(await(std::move(reply)));
    }

    // The system buffers much of a large request at once, but a slow connection sends it slowly.
    void largeRequestsHaveALongerTimeout()
    {
        const auto normalTransport
            = std::exchange(m_transport, std::make_shared<NetworkTransport>(500ms));
        const auto end = qScopeGuard([&] { m_transport = normalTransport; });
        QTcpServer server;
        connect(&server, &QTcpServer::newConnection, &server, [&] {
            QTcpSocket* socket = server.nextPendingConnection();
            QTimer::singleShot(1500, socket,
                [=] { socket->write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"); });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setPort(server.serverPort());
        QVERIFY(send({.method = "POST", .url = url, .body = QByteArray(100'000, 'a')}));
        QVERIFY(!send({.method = "POST", .url = url, .body = "a"}));
    }

    void aChangeWithoutABodyTimesOutWhileOthersAreAnswered()
    {
        const auto transport = std::make_shared<NetworkTransport>(500ms);
        QTcpServer server;
        connect(&server, &QTcpServer::newConnection, &server, [&] {
            QTcpSocket* socket = server.nextPendingConnection();
            connect(socket, &QTcpSocket::readyRead, socket, [socket] {
                if (socket->readAll().startsWith("GET"))
                    socket->write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setPort(server.serverPort());
        const auto change = transport->send({.method = "POST", .url = url});
        QElapsedTimer time;
        for (time.start(); !change.await_ready() && time.elapsed() < 3000; QTest::qWait(100))
            QVERIFY(await(transport->send({.method = "GET", .url = url})));
        QVERIFY(change.await_ready());
    }

    // With HTTP/2, Qt 6.4 would send all requests over one connection.
    void http2IsNotOffered()
    {
        QTcpServer server;
        QByteArray clientHello;
        connect(&server, &QTcpServer::newConnection, &server, [&] {
            QTcpSocket* socket = server.nextPendingConnection();
            connect(socket, &QTcpSocket::readyRead, socket, [&clientHello, socket] {
                clientHello += socket->readAll();
                socket->close();
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setScheme(QStringLiteral("https"));
        url.setPort(server.serverPort());
        QVERIFY(!send({.method = "GET", .url = url}));
        QVERIFY(clientHello.startsWith("\x16\x03"));
        QVERIFY(!clientHello.contains("\x02h2"));
    }

    // Connections die, for example, when the network changes.
    void deadConnectionsAreNotUsedAgain()
    {
        const auto normalTransport
            = std::exchange(m_transport, std::make_shared<NetworkTransport>(300ms));
        const auto end = qScopeGuard([&] { m_transport = normalTransport; });
        QTcpServer server;
        QList<QTcpSocket*> waiting;
        QSet<QTcpSocket*> dead;
        connect(&server, &QTcpServer::newConnection, &server, [&] {
            QTcpSocket* socket = server.nextPendingConnection();
            connect(socket, &QTcpSocket::readyRead, socket, [&, socket] {
                socket->readAll();
                if (dead.contains(socket))
                    return;
                waiting.append(socket);
                if (waiting.size() < 3)
                    return;
                for (QTcpSocket* answered : std::exchange(waiting, {})) {
                    answered->write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
                    dead.insert(answered);
                }
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setPort(server.serverPort());
        const HttpRequest request{.method = "GET", .url = url};
        const auto areAnswered = [&] {
            std::vector<Task<std::optional<HttpReply>>> replies;
            for (int i = 0; i < 3; ++i)
                replies.push_back(m_transport->send(request));
            return std::ranges::all_of(
                replies, [](auto& reply) { return await(std::move(reply)).has_value(); });
        };
        QVERIFY(areAnswered());
        QVERIFY(!send(request));
        QVERIFY(areAnswered());
        m_transport->reconnectNow(); // instead of waiting for a timeout
        QVERIFY(areAnswered());
    }

    void aRequestToAnIpAddressUsesTheHostName()
    {
        const TrustedCertificate certificate; // for "localhost", not for the address below
        const QHostAddress address(QStringLiteral("127.0.0.2"));
        QByteArray received;
        QSslServer server;
        server.setSslConfiguration(certificate.configuration);
        connect(&server, &QSslServer::pendingConnectionAvailable, &server, [&] {
            QTcpSocket* socket = server.nextPendingConnection();
            connect(socket, &QTcpSocket::readyRead, socket, [&received, socket] {
                received += socket->readAll();
                socket->write("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
            });
        });
        QVERIFY(server.listen(address));
        QUrl url(QStringLiteral("https://localhost/a?b=c"));
        url.setPort(server.serverPort());
        const QByteArray host = url.authority().toLatin1();
        url.setUserInfo(QStringLiteral("name:password"));
        QVERIFY(send({.method = "GET", .url = url, .address = address.toString()}));
        QVERIFY2(received.startsWith("GET /a?b=c HTTP/1.1\r\n"), received.constData());
        received = received.toLower();
        QCOMPARE(received.count("host: "), 1);
        QVERIFY2(received.contains("host: " + host + "\r\n"), received.constData());

        url.setHost(QStringLiteral("example.org"));
        QVERIFY(!send({.method = "GET", .url = url, .address = address.toString()}));
    }

    // A connection may be lost without being closed.
    void anIncompleteReplyIsNoReply()
    {
        const TrustedCertificate certificate;
        int answers = 0;
        QSslServer server;
        server.setSslConfiguration(certificate.configuration);
        connect(&server, &QSslServer::pendingConnectionAvailable, &server, [&] {
            auto* socket = qobject_cast<QSslSocket*>(server.nextPendingConnection());
            connect(socket, &QSslSocket::readyRead, socket, [&answers, socket] {
                socket->readAll();
                socket->write("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf");
                socket->flush();
                answers += ::write(int(socket->socketDescriptor()), "noise", 5) == 5;
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setScheme(QStringLiteral("https"));
        url.setPort(server.serverPort());
        QVERIFY(!send({.method = "GET", .url = url}));
        QVERIFY(
            !await(downloadFile({.method = "GET", .url = url}, std::make_unique<AnyTarget>, {})));
        QCOMPARE(answers, 2);
    }

    // The service may already have carried out the request.
    void aChangeIsNotRepeatedAfterALostReply_data()
    {
        QTest::addColumn<QByteArray>("body");
        QTest::newRow("with a body") << QByteArray("code=1");
        QTest::newRow("without a body") << QByteArray();
    }

    void aChangeIsNotRepeatedAfterALostReply()
    {
        QFETCH(QByteArray, body);
        int requests = 0;
        QTcpServer server;
        connect(&server, &QTcpServer::newConnection, &server, [&] {
            QTcpSocket* socket = server.nextPendingConnection();
            connect(socket, &QTcpSocket::readyRead, socket, [&, socket] {
                requests += int(socket->readAll().count("POST"));
                socket->close();
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QUrl url = address(QStringLiteral("/"));
        url.setPort(server.serverPort());
        QVERIFY(!send({"POST", url, {}, body}));
        QCOMPARE(requests, 1);
    }

private:
    QUrl address(const QString& path) const
    {
        return QUrl(QStringLiteral("http://127.0.0.1:%1%2").arg(m_port).arg(path));
    }

    std::optional<HttpReply> send(const HttpRequest& request)
    {
        std::optional<HttpReply> result;
        bool isDone = false;
        const auto wait = [&]() -> Task<> {
            result = co_await m_transport->send(request);
            isDone = true;
        };
        const Task<> task = wait();
        [&] { QTRY_VERIFY(isDone); }();
        return result;
    }

    RestServer m_server{QDir::tempPath()};
    int m_port = 0;
    int m_redirected = 0;
    std::shared_ptr<NetworkTransport> m_transport = std::make_shared<NetworkTransport>();
};

QTEST_GUILESS_MAIN(NetworkTransportTest)
#include "network_transport_test.moc"
