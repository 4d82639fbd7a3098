#include "await.h"
#include "core/di/service_container.h"
#include "fakes/backend_session.h"
#include "fakes/opened_pages.h"
#include "feature/packages/domain/package_service.h"
#include "local_backend.h"

#include <QTest>

using namespace Qt::StringLiterals;

void registerOrganization(FeatureRegistration& feature);
void registerPackages(FeatureRegistration& feature);

// Buys a package from the local back end, and pays for it as the user does in the browser.
class PaymentTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toUtf8());
        registerSession(m_container, m_users, m_backend.address(),
            {{u"organizationApiClientBaseUrl"_s, u"web/api/ravn"_s},
                {u"organizationInfoApiBaseUrl"_s, u"registration"_s},
                {u"qvregApiClientBaseUrl"_s, u"registration"_s}},
            [this](FeatureRegistration& feature) {
                feature.program.registerConstant(u"avatarBaseUrl"_s, m_backend.address());
                feature.program.registerLazySingleton<ExternalUrlOpener>(
                    [this](ServiceContainer&) { return m_pages; });
                registerOrganization(feature);
                registerPackages(feature);
            });
        const SignInCredentials anna{{SignInIdentityType::numerical, u"12345"_s}, u"orvo"_s};
        QVERIFY(await(m_container.resolve<QVClient>()->signIn(anna, {})));
    }
    void cleanupTestCase() { await(m_container.resolve<QVClient>()->signOut()); }

    void theOutcomeComesAfterALostConnection()
    {
        const auto service = m_container.resolve<PackageService>();
        const auto overview = [&] { return await(service->loadPackageOverview()).value(); };
        const PackageOverview before = overview();
        QCOMPARE(before.unusedAccounts, 3);
        QCOMPARE(await(service->canAddOrganizationUser()).value(), true);
        const PackagePlan wanted = before.otherPlans.last();
        QVERIFY(await(service->purchasePackage(
            before, wanted, PackagePlanType::Yearly, {.wantInvoice = true, .name = u"ąę"_s})));
        QCOMPARE(await(service->loadPackage())->invoice.name, u"ąę"_s);

        m_backend.control("packets", {{u"type"_s, 132}}); // the next event is lost
        const HttpRequest payment{.method = "POST",
            .url = m_pages->opened.value(0),
            .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
            .body = "answer=pay"};
        QCOMPARE(await(m_container.resolve<HttpTransport>()->send(payment))->status, 200);
        m_backend.control("cut", {});
        QTRY_COMPARE(service->paymentStatus.value(), PaymentStatus::succeeded);
        QCOMPARE(overview().currentPlan.id, wanted.id);
        QCOMPARE(overview().accountPoolSize, wanted.maxAccounts);
    }

private:
    LocalBackend m_backend;
    UserRegistrations m_users;
    ServiceContainer m_container;
    std::shared_ptr<OpenedPages> m_pages = std::make_shared<OpenedPages>();
};

QTEST_GUILESS_MAIN(PaymentTest)
#include "payment_test.moc"
