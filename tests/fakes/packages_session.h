#pragma once

#include "core/di/feature_registration.h"
#include "core/domain/router_location_holder.h"
#include "core/messaging/server_clock.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/fake_qv_client.h"
#include "fakes/opened_pages.h"
#include "feature/organization/domain/own_organization.h"

#include <QJsonDocument>

#include <map>

void registerOrganization(FeatureRegistration& feature);
void registerPackages(FeatureRegistration& feature);

// Returns the reply that was set for the last part of the request's path. For purchases that part
// is empty.
class PackageServices : public HttpTransport {
public:
    Task<std::optional<HttpReply>> send(HttpRequest request) override
    {
        const QString name = request.url.fileName();
        requests.push_back(std::move(request));
        if (const auto waiting = pause)
            co_await *waiting;
        const auto reply = replies.find(name);
        co_return reply == replies.end() ? std::nullopt : std::optional(reply->second);
    }

    void answer(const QString& name, const QByteArray& body, int status = 200)
    {
        replies[name] = {.status = status, .body = body};
    }

    // The requests that changed something, such as "POST /purchases/".
    QStringList changes() const
    {
        QStringList found;
        for (const HttpRequest& request : requests) {
            if (request.method != "GET")
                found.append(QString::fromLatin1(request.method) + u' ' + request.url.path());
        }
        return found;
    }

    std::map<QString, HttpReply> replies;
    std::vector<HttpRequest> requests;
    std::optional<Promise<bool>> pause; // if set, all replies wait until it is completed
};

// Registers the services for a signed-in administrator, whose company pays for "business".
class PackagesSession {
public:
    PackagesSession()
    {
        RegistrationHelper helper(services(), Environment::test);
        const auto add = [&]<class T>(std::shared_ptr<T> object) {
            helper.registerLazySingleton<T>([object](ServiceContainer&) { return object; });
        };
        add(std::static_pointer_cast<HttpTransport>(http));
        add(std::static_pointer_cast<Clock>(clock));
        add(std::static_pointer_cast<QVClient>(client));
        add(std::static_pointer_cast<ExternalUrlOpener>(pages));
        add(std::static_pointer_cast<ApiAuthorization>(authorization));
        add(router);
        helper.registerLazySingleton<JsonWorkerPool>();
        helper.registerLazySingleton<ServerClock>();
        helper.registerConstant(QStringLiteral("avatarBaseUrl"), QStringLiteral("avatars.test"));
        for (const char* service :
            {"organizationApiClientBaseUrl", "organizationInfoApiBaseUrl", "qvregApiClientBaseUrl"})
            helper.registerConstant(
                QString::fromLatin1(service), QStringLiteral("http://service.test"));
        FeatureRegistration feature(helper, m_users);
        registerOrganization(feature);
        registerPackages(feature);
        m_users.registerFor(helper, 12345);

        authorization->token = QStringLiteral("token");
        client->set(QVConnectionState::connected);
        client->set(QVAuthState::authenticated);
        http->answer(QStringLiteral("organization"), // the company and the user's role
            R"({"result": {"id": 1, "name": "Crayons", "companyId": "7001", "groups": [],
                "organizationName": "Crayons", "organizationId": 1, "isAdmin": true}})");
        http->answer(QStringLiteral("virdanSubscriptionsInfo"), threePackages());
        http->answer(QStringLiteral("virdanGetInvoiceData"),
            R"({"result": {"data": {"wantInvoice": true, "name": "Crayons", "email": "a@crayons.test",
                "country": "Poland", "postalCode": "90-001", "city": "Lodz", "street": "Long 1"}}})");
        http->answer(QStringLiteral("virdanStoreInvoiceData"), R"({"result": {}})");
        http->answer({}, R"({"redirectUri": "https://pay.test/1"})");
        std::ignore = services().resolve<OwnOrganization>()->isStillAdministrator();
        http->requests.clear();
    }
    ~PackagesSession() { services().clear(); }
    Q_DISABLE_COPY_MOVE(PackagesSession)

    // Sends the server's event about the end of a payment.
    void endPayment(const QString& data) const
    {
        client->receive(
            QVServerEventGenericMessage{.eventType = ServerEventType::eventTypeNotification,
                .data = data,
                .genericType = QStringLiteral("subscriptionPurchase")});
    }

    static QByteArray packages(const QByteArray& active, const QByteArray& offer)
    {
        return R"({"result": {"payment_url": "http://pay.test/purchases/", "vat_rate_percent": 23.9,
            "active_subscription": {)"
            + active + R"(}, "available_subscriptions": [)" + offer + "]}}";
    }

    static QByteArray threePackages(const QByteArray& more = {})
    {
        return packages(
            R"("id": "business", "registered_accounts": 12, "unused_accounts": 3)" + more,
            R"({"id": "start", "name": "<b>Start</b>", "max_accounts": 5, "benefits": ["Texts"],
                "properties": ["best_offer", "default", "promo"],
                "info_month": {"price_brutto": "1", "price_netto": "1"}},
            {"id": "business", "name": "Business", "max_accounts": 50, "properties": [],
                "benefits": ["<bold>More</bold> texts"],
                "info_month": {"price_brutto": "123", "price_netto": "100",
                    "discount_price_brutto": "110", "discount_price_netto": "90",
                    "historical_low_netto": "80", "discount_percent": 10},
                "info_year": {"price_brutto": "1230", "price_netto": "1000",
                    "discount_price_brutto": "1100", "historical_low_brutto": "1000",
                    "discount_price_netto": "900", "historical_low_netto": "800",
                    "discount_percent": 20.5}},
            {"id": "team", "name": "Team", "max_accounts": 20, "properties": [], "benefits": [],
                "info_month": {"price_brutto": "61", "price_netto": "50"},
                "info_year": {"price_brutto": "610", "price_netto": "500"}})");
    }

    std::shared_ptr<PackageServices> http = std::make_shared<PackageServices>();
    std::shared_ptr<FakeClock> clock = std::make_shared<FakeClock>();
    std::shared_ptr<FakeQVClient> client = std::make_shared<FakeQVClient>();
    std::shared_ptr<OpenedPages> pages = std::make_shared<OpenedPages>();
    std::shared_ptr<RouterLocationHolder> router = std::make_shared<RouterLocationHolder>();
    std::shared_ptr<FakeApiAuthorization> authorization = std::make_shared<FakeApiAuthorization>();

private:
    UserRegistrations m_users;
};
