/*
 * Follows the requests for the user's own organization over simulated time, from a login to a
 * refusal. Without a reply the request is repeated after growing waits, and a good reply or a 403
 * ends this until the next login. The clock is moved by hand and the requests are counted along
 * the way, so the steps build on each other and their order matters.
 */
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/fake_qv_client.h"
#include "feature/organization/domain/own_organization.h"

#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const UserOrganization crayons{u"Kolorowe Kredki"_s, true, 7};

class OwnOrganizationTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void theOrganizationIsRequestedUntilTheServiceReplies()
    {
        const HttpReply found{200, {},
            R"({"result":{"organizationName":"Kolorowe Kredki","isAdmin":true,"organizationId":7}})"};
        const auto clock = std::make_shared<FakeClock>();
        const auto http = std::make_shared<FakeHttpTransport>();
        const auto logo
            = std::make_shared<OrganizationLogoUrlHolder>(QUrl(u"https://avatars.test"_s), clock);
        const auto own = std::make_shared<OwnOrganization>(
            std::make_shared<OrganizationUserRepository>(fakeApiHttpClient(http)), logo, clock);
        FakeQVClient client;
        client.set(QVAuthState::authenticated);
        const Subscription session = own->followLogins(client.live);
        QCOMPARE(http->requests.size(), 1u);
        clock->advance(10s);
        QCOMPARE(http->requests.size(), 2u);
        clock->advance(19s);
        QCOMPARE(http->requests.size(), 2u);
        clock->advance(30min);
        // Cuts the log back to two entries, so the later counts don't depend on how often the
        // request was repeated in 30 minutes. The wait is at most 5 minutes by now, so the reply
        // comes with the third request.
        http->requests.resize(2);
        http->reply = found;
        clock->advance(5min);
        QCOMPARE(own->organization.value(), std::optional(crayons));
        const QUrl first = logo->logoUrl.value();
        QCOMPARE(first.path(), u"/organization,7/s,100x100"_s);
        clock->advance(24h);
        QCOMPARE(http->requests.size(), 3u);

        // The organization stays known without a connection, and is fetched again after the next
        // login.
        client.set(QVAuthState::unknown);
        http->reply = {500, {}, {}};
        client.set(QVAuthState::authenticated);
        QCOMPARE(http->requests.size(), 4u);
        QCOMPARE(own->organization.value(), std::optional(crayons));
        http->reply = found;
        clock->advance(10s);
        QVERIFY(logo->logoUrl.value() != first);

        http->reply = {403, {}, {}};
        client.set(QVAuthState::unknown);
        client.set(QVAuthState::authenticated);
        // A 403 is an answer, unlike the 500 above: it clears the organization and the logo, and
        // no request follows in the next 24 hours.
        QCOMPARE(own->organization.value(), std::optional(UserOrganization()));
        QVERIFY(logo->logoUrl.value().isEmpty());
        clock->advance(24h);
        QCOMPARE(http->requests.size(), 6u);
    }
};

QTEST_GUILESS_MAIN(OwnOrganizationTest)
#include "own_organization_test.moc"
