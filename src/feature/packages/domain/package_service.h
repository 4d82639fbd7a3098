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

// The packages of the signed-in administrator's company. One is paid in the browser; how that ended
// is told by the server.
class PackageService : public KeptAlive {
    ValuePublisher<std::optional<PaymentStatus>> m_paymentStatus{std::nullopt};
    StreamPublisher<PaymentStatus> m_outcomes;

public:
    PackageService(std::shared_ptr<PackagesApiClient> api,
        std::shared_ptr<OrganizationSchemeStore> company, std::shared_ptr<QVClient> client,
        std::shared_ptr<ExternalUrlOpener> pages);

    // Of the last purchase; nothing before the first.
    const ValueStream<std::optional<PaymentStatus>> paymentStatus = m_paymentStatus;

    // How each purchase ends. After a success the company has another package; whatever else comes
    // before the next order is late, or told twice.
    const Stream<PaymentStatus> outcomes = m_outcomes;

    Task<ApiResult<PackageOverview>> loadPackageOverview();
    Task<ApiResult<CompanyPackage>> loadPackage();

    // Stores whom the invoice is for, and opens the page on which the package is paid. Nothing is
    // bought when one of the two fails, or when there is no connection.
    Task<ApiResult<>> purchasePackage(PackageOverview overview, PackagePlan plan,
        PackagePlanType::Type type, InvoiceData invoice);

    Task<ApiResult<bool>> canAddOrganizationUser();

private:
    Task<ApiResult<>> sendPurchase(
        QString paymentUrl, PurchaseRequest purchase, InvoiceData invoice);
    void take(const ServerPacket& packet);
    void end(PaymentStatus outcome);

    std::shared_ptr<PackagesApiClient> m_api;
    std::shared_ptr<OrganizationSchemeStore> m_company;
    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ExternalUrlOpener> m_pages;
    Subscription m_events;
};
