/*
 * Runs the package service against a fake session, from reading the packages to the outcome of a
 * payment. A purchase takes an overview loaded before, stores the invoice data, posts the plan and
 * opens the page named in the reply. Its status is then in progress until an event from the server
 * reports the result. The service comes from a container, so each test that uses it creates a
 * PackagesSession first, and the session's log shows which requests were sent and in what order.
 */
#include "await.h"
#include "fakes/packages_session.h"
#include "feature/packages/domain/package_service.h"

#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static std::shared_ptr<PackageService> service()
{
    return services().resolve<PackageService>();
}

static PackageOverview overview()
{
    return await(service()->loadPackageOverview()).value();
}

// The default offer is evaluated at each call, so buy() loads the packages again unless the caller
// passes an offer.
static ApiResult<> buy(const QString& planId, PackagePlanType::Type type = PackagePlanType::Monthly,
    const InvoiceData& invoice = {}, const PackageOverview& offer = overview())
{
    const auto plans = QList{offer.currentPlan} + offer.otherPlans;
    // The plan id has to be in the offer, because *plan is read below. The current plan joins the
    // list so that it can be bought again.
    const auto plan = std::ranges::find(plans, planId, &PackagePlan::id);
    return await(service()->purchasePackage(offer, *plan, type, invoice));
}

class PackageServiceTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void thePackagesAreRead()
    {
        const PackagesSession session;
        const PackageOverview read = overview();
        QCOMPARE(session.http->requests.back().url.query(), u"virdanCompanyID=7001"_s);
        QCOMPARE(read.accountPoolSize, 15);
        QCOMPARE(read.currentPlan.maxAccounts, 15);
        QCOMPARE(read.vatRate, u"23"_s);
        QCOMPARE(read.freeAccounts, 5);
        QVERIFY(!read.isExpired && read.expirationDay().isEmpty());

        const PackagePlan::Prices prices = *read.currentPlan.prices;
        QCOMPARE(prices.monthly, (PlanPrice{.net = u"100"_s})); // an incomplete discount is ignored
        const PlanPrice yearly{.net = u"1000"_s,
            .discount
            = PlanPrice::Discount{.net = u"900"_s, .netLowest = u"800"_s, .percent = u"20"_s}};
        QCOMPARE(prices.yearly, yearly);

        QCOMPARE(read.otherPlans.size(), 2);
        const PackagePlan& start = read.otherPlans[0];
        using enum PackagePlanProperty;
        // A property that the app doesn't know stays in the list as unknown instead of making the
        // whole reply a failure.
        QCOMPARE(start.properties, QList({bestOffer, defaultPlan, unknown}));
        QVERIFY(!start.isPriced()); // the yearly price is missing
        QCOMPARE(read.otherPlans[1].id, u"team"_s);

        // The comparison must notice every difference, so that views are updated.
        session.http->answer(u"virdanSubscriptionsInfo"_s,
            PackagesSession::threePackages().replace(
                "\"unused_accounts\": 3", "\"unused_accounts\": 2"));
        QVERIFY(overview() != read);
    }

    void aPackageExpires_data()
    {
        QTest::addColumn<std::chrono::hours>("end"); // from now
        QTest::addColumn<bool>("isExpired");
        QTest::addColumn<int>("days");
        // Days are whole and rounded toward zero: 47 hours are 1.96 days and give 1, -36 hours are
        // -1.5 days and give -1. The 0 for -10 hours shows why isExpired is needed as well.
        QTest::newRow("36 hours ago") << -36h << true << -1;
        QTest::newRow("10 hours ago") << -10h << true << 0;
        QTest::newRow("in 47 hours") << 47h << false << 1;
    }
    void aPackageExpires()
    {
        QFETCH(const std::chrono::hours, end);
        const PackagesSession session;
        const QDateTime time = session.clock->now().toUTC().addDuration(end);
        session.http->answer(u"virdanSubscriptionsInfo"_s,
            PackagesSession::threePackages(
                ", \"expiration_time\": \"" + time.toString(Qt::ISODate).toLatin1() + '"'));
        const PackageOverview read = overview();
        QTEST(read.isExpired, "isExpired");
        QTEST(read.daysToExpiration, "days");
        QCOMPARE(read.expirationDay(), time.toString(u"dd/MM/yy"_s));
    }

    void unreadableRepliesAreFailures()
    {
        const PackagesSession session;
        // Three kinds of bad reply: a time that isn't one, a business plan listed under another
        // id, and valid JSON without any of the fields.
        for (const QByteArray& reply :
            {PackagesSession::threePackages(", \"expiration_time\": \"soon\""),
                PackagesSession::threePackages().replace(
                    "\"id\": \"business\", \"r", "\"id\": \"x\", \"r"),
                QByteArray("{}")}) {
            session.http->answer(u"virdanSubscriptionsInfo"_s, reply);
            QVERIFY(!await(service()->loadPackageOverview()));
        }
    }

    void aPackageIsBought_data()
    {
        QTest::addColumn<QString>("plan");
        QTest::addColumn<PackagePlanType::Type>("type");
        QTest::addColumn<QByteArray>("body");
        QTest::newRow("for a month") << u"business"_s << PackagePlanType::Monthly
                                     << QByteArray(R"({"subId":"business","subPeriod":"M"})");
        QTest::newRow("for a year") << u"team"_s << PackagePlanType::Yearly
                                    << QByteArray(R"({"subId":"team","subPeriod":"Y"})");
        // A free plan has no period, so the requested year is left out of the body.
        QTest::newRow("a free one")
            << u"start"_s << PackagePlanType::Yearly << QByteArray(R"({"subId":"start"})");
    }
    void aPackageIsBought()
    {
        QFETCH(const QString, plan);
        QFETCH(const PackagePlanType::Type, type);
        const PackagesSession session;
        QVERIFY(buy(plan, type));
        QCOMPARE(session.pages->opened, QList{QUrl(u"https://pay.test/1"_s)});
        const HttpRequest& request = session.http->requests.back();
        QCOMPARE(request.url, QUrl(u"http://pay.test/purchases/"_s));
        QTEST(request.body, "body");
        QVERIFY(request.headers.contains({"Authorization", "IMToken token"}));
        // Opening the page doesn't finish the purchase. The outcome comes later as an event.
        QCOMPARE(service()->paymentStatus.value(), PaymentStatus::inProgress);
    }

    void theInvoiceDataIsStoredBeforeThePurchase()
    {
        const PackagesSession session;
        QVERIFY(buy(u"team"_s));
        QCOMPARE(session.http->changes(),
            QStringList({u"PUT /virdanStoreInvoiceData"_s, u"POST /purchases/"_s}));
        // The purchase is the last request, so the invoice data is the one before it. The lambda
        // looks it up at each call and therefore also serves the second purchase.
        const auto stored
            = [&] { return session.http->requests[session.http->requests.size() - 2].body; };
        QCOMPARE(stored(), "wantInvoice=false&virdanCompanyID=7001");
        const InvoiceData invoice{.wantInvoice = true,
            .name = u"A & B"_s,
            .email = u"a@b.test"_s,
            .country = u"PL"_s,
            .city = u"C"_s,
            .nip = u""_s,
            .postalCode = u"00"_s,
            .street = u"S+1"_s};
        QVERIFY(buy(u"team"_s, PackagePlanType::Monthly, invoice));
        // Values are percent-encoded so that & and + in them don't act as a separator or a space.
        // An empty nip is still sent, while without a wanted invoice all these fields are left
        // out.
        QCOMPARE(stored(),
            "wantInvoice=true&virdanCompanyID=7001&name=A%20%26%20B&email=a%40b.test&country=PL"
            "&postalCode=00&city=C&street=S%2B1&nip=");
    }

    void aFailedPurchaseOpensNoPage_data()
    {
        QTest::addColumn<std::function<void(const PackagesSession&)>>("fault");
        // Here 0 means that nothing was sent, 1 that only the invoice data was, and 2 that the
        // purchase followed it.
        QTest::addColumn<int>("changes"); // sent before the purchase fails
        const auto add = [](const char* name, int changes,
                             const std::function<void(const PackagesSession&)>& fault) {
            QTest::newRow(name) << fault << changes;
        };
        add("no connection", 0, [](const auto& session) {
            session.authorization->pending = std::make_shared<Promise<std::optional<QString>>>();
        });
        add("the invoice can't be stored", 1, [](const auto& session) {
            session.http->answer(u"virdanStoreInvoiceData"_s, {}, 500);
        });
        add("the service refuses", 2,
            [](const auto& session) { session.http->answer({}, {}, 500); });
        add("there is no page", 2, [](const auto& session) { session.http->answer({}, "{}"); });
        // The purchase has been sent by then, but the address of a local file isn't opened.
        add("the page is a file", 2, [](const auto& session) {
            session.http->answer({}, "{\"redirectUri\": \"file:///etc/passwd\"}");
        });
        add("there is no browser", 2, [](const auto& session) { session.pages->isMissing = true; });
    }
    void aFailedPurchaseOpensNoPage()
    {
        QFETCH(const std::function<void(const PackagesSession&)>, fault);
        const PackagesSession session;
        // Loaded before the fault is set. Otherwise a fault such as the missing connection would
        // already stop the load, and the purchase wouldn't be reached.
        const PackageOverview offer = overview();
        fault(session);
        QVERIFY(!buy(u"team"_s, PackagePlanType::Monthly, {}, offer));
        QCOMPARE(session.pages->opened.size(), 0);
        QTEST(int(session.http->changes().size()), "changes");
        QCOMPARE(service()->paymentStatus.value(), PaymentStatus::failed);
    }

    void theTokenIsOnlySentEncrypted()
    {
        const auto http = std::make_shared<FakeHttpTransport>();
        http->reply = {200, {}, "{\"redirectUri\": \"https://pay.test/1\"}"};
        const auto api
            = std::make_shared<PackagesApiClient>(fakeApiHttpClient(http), fakeApiHttpClient(http),
                std::make_shared<FakeClock>(), PackagesApiClient::Payments::encrypted);
        // Each of these is refused before a request is made: two other schemes, an address without
        // a host and an empty one.
        for (const auto& address :
            {u"http://pay.test"_s, u"ftp://pay.test"_s, u"https:///x"_s, u""_s})
            QVERIFY(!await(api->postPurchase(address, {})));
        QVERIFY(http->requests.empty());
        for (const auto& address : {u"https://pay.test"_s, u"https://pay.test/x/?a=%2F"_s}) {
            QVERIFY(await(api->postPurchase(address, {})));
            // The address is used as given, with its query and the encoded slash.
            QCOMPARE(http->requests.back().url, QUrl(address));
        }
    }

    void theServerReportsTheOutcomeOfAPayment()
    {
        const PackagesSession session;
        QList<PaymentStatus> outcomes;
        const Subscription listening = service()->outcomes.subscribe(
            [&](PaymentStatus outcome) { outcomes.append(outcome); });
        // The text "true" isn't a boolean, the field is missing, the JSON is broken, the data is
        // empty: none of these says how the payment ended, so none is reported.
        for (const auto& unreadable : {uR"({"success": "true"})"_s, u"{}"_s, u"[1"_s, u""_s})
            session.endPayment(unreadable);
        // This data would count as a success, but the event type is another one.
        session.client->receive(
            QVServerEventGenericMessage{.eventType = ServerEventType::eventTypeOld,
                .data = uR"({"success": true})"_s,
                .genericType = u"subscriptionPurchase"_s});
        QVERIFY(outcomes.isEmpty());
        session.endPayment(uR"({"success": false, "more": 1})"_s);
        session.endPayment(uR"({"success": true})"_s);
        // The failure left the payment open, so the success after it was reported. From here on
        // the next two events are ignored.
        session.endPayment(uR"({"success": true})"_s);
        session.endPayment(uR"({"success": false})"_s);
        using enum PaymentStatus;
        // The user won't pay again, so later events are ignored.
        QCOMPARE(outcomes, QList({failed, succeeded}));
        QCOMPARE(service()->paymentStatus.value(), succeeded);
        QVERIFY(buy(u"team"_s));
        // A new purchase makes events count again, so this failure is the third outcome.
        session.endPayment(uR"({"success": false})"_s);
        QCOMPARE(outcomes, QList({failed, succeeded, failed}));
    }
};

QTEST_GUILESS_MAIN(PackageServiceTest)
#include "package_service_test.moc"
