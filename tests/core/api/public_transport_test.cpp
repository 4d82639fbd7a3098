#include "core/api/public_transport.h"

#include "await.h"
#include "core/api/public_address.h"

#include <QTest>

using namespace Qt::StringLiterals;

// LeakSanitizer needs complete stack traces to recognise the known leak of libproxy.
extern "C" const char* __asan_default_options()
{
    return "fast_unwind_on_malloc=0";
}

// A network in which every page redirects to the next one.
struct Redirects : HttpTransport {
    explicit Redirects(const QStringList& targets)
        : next(targets)
    {
    }

    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        reached.append(request.url.toString() + u' ' + request.address);
        if (next.isEmpty())
            co_return HttpReply{.status = 200};
        co_return HttpReply{.status = 302, .headers = {{"location", next.takeFirst().toLatin1()}}};
    }

    QStringList next;
    QStringList reached;
};

class PublicTransportTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void onlyTheInternetIsPublic_data()
    {
        QTest::addColumn<bool>("isPublic");
        for (const char* address : {"93.184.216.34", "100.63.255.255", "172.32.0.1", "192.169.0.1",
                 "2a00:1450:4001::1", "::ffff:93.184.216.34", "64:ff9b::93.184.216.34"})
            QTest::newRow(address) << true;
        for (const char* address : {"0.0.0.0", "10.1.2.3", "100.64.0.1", "127.0.0.1", "127.8.9.1",
                 "169.254.169.254", "172.16.0.1", "172.31.255.255", "192.168.1.1", "224.0.0.1",
                 "255.255.255.255", "::", "::1", "::127.0.0.1", "::ffff:127.0.0.1",
                 "::ffff:192.168.1.1", "64:ff9b::10.0.0.1", "64:ff9b:1::1", "2002:7f00:1::",
                 "2001::1", "fc00::1", "fd12::1", "fe80::1", "fe80::1%lo", "fec0::1", "ff02::1"})
            QTest::newRow(address) << false;
    }

    void onlyTheInternetIsPublic()
    {
        const QHostAddress address(QString::fromLatin1(QTest::currentDataTag()));
        QVERIFY(!address.isNull());
        QTEST(isPublicAddress(address), "isPublic");
    }

    void refusesUrlsOnPrivateNetworks_data()
    {
        QTest::addColumn<QStringList>("addresses"); // each redirects to the next
        QTest::addColumn<int>("status");
        QTest::addColumn<int>("reached");
        const auto row
            = [](const char* name, const QStringList& addresses, int status, int reached) {
                  QTest::newRow(name) << addresses << status << reached;
              };
        row("public", {u"http://93.184.216.34/a.png"_s}, 200, 1);
        row("inside", {u"http://10.0.0.1/a.png"_s}, 403, 0);
        row("behind a name", {u"http://localhost/a.png"_s}, 403, 0);
        row("in another spelling", {u"http://0x7f.1/a.png"_s}, 403, 0);
        row("behind a redirect", {u"http://93.184.216.34/"_s, u"//[::1]:8080/"_s}, 403, 1);
        row("of the company", {u"https://192.168.1.1:8443/a.png"_s}, 200, 1);
        row("another port of the company", {u"https://192.168.1.1/a.png"_s}, 403, 0);
        row("less safe", {u"https://93.184.216.34/"_s, u"http://93.184.216.34/"_s}, 302, 1);
        row("no page", {u"https://93.184.216.34/"_s, u"file:///etc/passwd"_s}, 302, 1);
        row("in circles", QStringList(100, u"https://93.184.216.34/"_s), 302, 11);
    }

    void refusesUrlsOnPrivateNetworks()
    {
        QFETCH(QStringList, addresses);
        const QUrl first(addresses.takeFirst());
        const auto network = std::make_shared<Redirects>(addresses);
        const auto transport
            = std::make_shared<PublicTransport>(network, QStringList(u"192.168.1.1:8443"_s));
        const auto reply
            = await(transport->send({.method = "GET", .url = first, .followsRedirects = true}));
        QTEST(reply.value().status, "status");
        QTEST(int(network->reached.size()), "reached");
    }

    void requestsTheAddressThatWasChecked()
    {
        const auto network = std::make_shared<Redirects>(QStringList());
        const auto transport
            = std::make_shared<PublicTransport>(network, QStringList(u"localhost"_s));
        const QUrl url(u"https://localhost/a.png"_s);
        QVERIFY(await(transport->send({.url = url, .followsRedirects = true})));
        QVERIFY(await(transport->send({.url = url})));
        QCOMPARE(network->reached,
            (QStringList{u"https://localhost/a.png 127.0.0.1"_s, u"https://localhost/a.png "_s}));
    }

    // A network may support only IPv4 or only IPv6.
    void bothFamiliesAreTried_data()
    {
        QTest::addColumn<QStringList>("found");
        QTest::addColumn<QStringList>("tried");
        const auto row = [](const char* name, const QStringList& found, const QStringList& tried) {
            QTest::newRow(name) << found << tried;
        };
        row("both", {u"2a00::1"_s, u"2a00::2"_s, u"1.0.0.1"_s, u"1.0.0.2"_s},
            {u"1.0.0.1"_s, u"2a00::1"_s});
        row("only IPv4", {u"1.0.0.1"_s, u"1.0.0.2"_s, u"1.0.0.3"_s}, {u"1.0.0.1"_s, u"1.0.0.2"_s});
        row("only IPv6", {u"2a00::1"_s, u"2a00::2"_s, u"2a00::3"_s}, {u"2a00::1"_s, u"2a00::2"_s});
        row("one", {u"2a00::1"_s}, {u"2a00::1"_s});
        row("none", {}, {});
    }

    void bothFamiliesAreTried()
    {
        QFETCH(const QStringList, found);
        QStringList tried;
        for (const QHostAddress& address : addressesToTry({found.begin(), found.end()}))
            tried.append(address.toString());
        QTEST(tried, "tried");
    }

    void aProxyResolvesHostNamesItself()
    {
        qputenv("https_proxy", "http://127.0.0.1:9");
        const auto end = qScopeGuard([] { qunsetenv("https_proxy"); });
        const auto network = std::make_shared<Redirects>(QStringList(u"https://10.0.0.1/"_s));
        const auto transport = std::make_shared<PublicTransport>(network, QStringList());
        const QUrl url(u"https://unknown.invalid/a.png"_s);
        const auto reply = await(transport->send({.url = url, .followsRedirects = true}));
        QCOMPARE(network->reached, QStringList(u"https://unknown.invalid/a.png unknown.invalid"_s));
        QCOMPARE(reply.value().status, 403);
    }
};

QTEST_GUILESS_MAIN(PublicTransportTest)
#include "public_transport_test.moc"
