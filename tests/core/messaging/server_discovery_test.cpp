#include "core/messaging/socket/server_discovery.h"

#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"

#include <QTest>

using namespace std::chrono_literals;
using namespace Qt::StringLiterals;

class ServerDiscoveryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void acceptsOnlyValidAddresses_data()
    {
        QTest::addColumn<QString>("body");
        QTest::addColumn<QString>("address");

        QTest::newRow("alone") << u"10.0.0.1:8080"_s << u"10.0.0.1 8080"_s;
        QTest::newRow("among words") << u"server 10.0.0.1:8080 ok\r\n"_s << u"10.0.0.1 8080"_s;
        QTest::newRow("a name") << u"s1.example.com:443"_s << u"s1.example.com 443"_s;
        QTest::newRow("nothing") << QString() << QString();
        QTest::newRow("no port") << u"10.0.0.1"_s << QString();
        QTest::newRow("no number") << u"host:port"_s << QString();
        QTest::newRow("a port out of range") << u"host:65536"_s << QString();
        QTest::newRow("IPv6") << u"[::1]:8080"_s << QString();
        QTest::newRow("a path") << u"host/path:8080"_s << QString();
        QTest::newRow("a user") << u"me@host:8080"_s << QString();
    }

    void acceptsOnlyValidAddresses()
    {
        QFETCH(QString, body);
        QFETCH(QString, address);
        const std::optional<ServerAddress> found = parseServerAddress(body);
        QCOMPARE(found ? found->host + u' ' + QString::number(found->port) : QString(), address);
    }

    void retriesAfterAnErrorStatus()
    {
        const auto clock = std::make_shared<FakeClock>();
        const auto transport = std::make_shared<FakeHttpTransport>();
        const auto discover = [&] {
            transport->requests.clear();
            return ServerAddressResolver{transport, clock}.discoverServer(
                discoveryRequest(u"find.test:80"_s, u"me+you@x.pl"_s, u"QV/1 (OS)"_s, true),
                [] { return true; });
        };

        transport->reply = HttpReply{.status = 503};
        const auto found = discover();
        clock->advance(14s);
        QCOMPARE(transport->requests.size(), 3);
        transport->reply = HttpReply{.status = 200, .body = "s1:443"};
        clock->advance(1s);
        QVERIFY(found.await_ready());
        QCOMPARE(transport->requests.size(), 4);
        QCOMPARE(transport->requests.at(0).url.toEncoded(),
            "https://find.test:80/appsvc/appmsg_ver11.asp"
            "?fmnumber=me%2Byou%40x.pl&version=QV%2F1%20%28OS%29&tls2=1&websocket=1");

        transport->reply = HttpReply{.status = 204};
        const auto refused = discover();
        clock->advance(54s);
        QVERIFY(!refused.await_ready());
        clock->advance(1s);
        QVERIFY(refused.await_ready());
        QCOMPARE(transport->requests.size(), 11);

        transport->reply.reset();
        QVERIFY(discover().await_ready());
        QCOMPARE(transport->requests.size(), 1);
    }
};

QTEST_GUILESS_MAIN(ServerDiscoveryTest)
#include "server_discovery_test.moc"
