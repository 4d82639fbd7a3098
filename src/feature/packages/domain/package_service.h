#pragma once

#include "core/messaging/qv_client.h"
#include "core/platform/desktop/external_url_opener.h"
#include "feature/organization/domain/organization_scheme_store.h"
#include "feature/packages/domain/packages_api_client.h"

enum class PaymentStatus { inProgress, succeeded, failed };

struct CompanyPackage {
    PackageOverview overview;
    InvoiceData invoice;
};

// The packages of the signed-in administrator's company. The user pays for a package in the
// browser, and the server reports the outcome.
class PackageService : public KeptAlive {
    ValuePublisher<std::optional<PaymentStatus>> m_paymentStatus{std::nullopt};
    StreamPublisher<PaymentStatus> m_outcomes;

public:
    PackageService(std::shared_ptr<PackagesApiClient> api,
        std::shared_ptr<OrganizationSchemeStore> company, std::shared_ptr<QVClient> client,
        std::shared_ptr<ExternalUrlOpener> pages);

    // The status of the last purchase; null before the first one.
    const ValueStream<std::optional<PaymentStatus>> paymentStatus = m_paymentStatus;

    // The outcomes of purchases. A success may still follow a failure. After a success the company
    // has the new package, and further outcomes are ignored until the next purchase.
    const Stream<PaymentStatus> outcomes = m_outcomes;

    Task<ApiResult<PackageOverview>> loadPackageOverview();
    Task<ApiResult<CompanyPackage>> loadPackage();

    // Stores the invoice data, and opens the page on which the user pays for the package. If
    // either step fails, or if there is no connection, nothing is bought.
    Task<ApiResult<>> purchasePackage(PackageOverview overview, PackagePlan plan,
        PackagePlanType::Type type, InvoiceData invoice);

    Task<ApiResult<bool>> canAddOrganizationUser();

private:
    Task<ApiResult<>> sendPurchase(
        QString paymentUrl, PurchaseRequest purchase, InvoiceData invoice);
    void receive(const ServerPacket& packet);
    void end(PaymentStatus outcome);

    std::shared_ptr<PackagesApiClient> m_api;
    std::shared_ptr<OrganizationSchemeStore> m_company;
    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ExternalUrlOpener> m_pages;
    Subscription m_events;
};
