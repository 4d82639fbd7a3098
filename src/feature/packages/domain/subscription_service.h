#pragma once

#include "core/messaging/qv_client.h"
#include "core/platform/desktop/external_url_opener.h"
#include "feature/organization/domain/organization_scheme_store.h"
#include "feature/packages/domain/subscriptions_api_client.h"

enum class PaymentStatus { inProgress, succeeded, failed };

struct CompanySubscription {
    SubscriptionOverview overview;
    InvoiceData invoice;
};

// The packages of the signed-in administrator's company. One is paid in the browser; how that ended
// is told by the server.
class SubscriptionService : public KeptAlive {
    ValuePublisher<std::optional<PaymentStatus>> m_paymentStatus{std::nullopt};
    StreamPublisher<PaymentStatus> m_outcomes;

public:
    SubscriptionService(std::shared_ptr<SubscriptionsApiClient> api,
        std::shared_ptr<OrganizationSchemeStore> company, std::shared_ptr<QVClient> client,
        std::shared_ptr<ExternalUrlOpener> pages);

    // Of the last purchase; nothing before the first.
    const ValueStream<std::optional<PaymentStatus>> paymentStatus = m_paymentStatus;

    // How each purchase ends. After a success the company has another package; whatever else comes
    // before the next order is late, or told twice.
    const Stream<PaymentStatus> outcomes = m_outcomes;

    Task<ApiResult<SubscriptionOverview>> loadSubscriptionOverview();
    Task<ApiResult<CompanySubscription>> loadSubscription();

    // Stores whom the invoice is for, and opens the page on which the package is paid. Nothing is
    // bought when one of the two fails, or when there is no connection.
    Task<ApiResult<>> purchaseSubscription(SubscriptionOverview overview, SubscriptionPlan plan,
        SubscriptionPlanType::Type type, InvoiceData invoice);

    Task<ApiResult<bool>> canAddOrganizationUser();

private:
    Task<ApiResult<>> sendPurchase(
        QString paymentUrl, PurchaseRequest purchase, InvoiceData invoice);
    void take(const ServerPacket& packet);
    void end(PaymentStatus outcome);

    std::shared_ptr<SubscriptionsApiClient> m_api;
    std::shared_ptr<OrganizationSchemeStore> m_company;
    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ExternalUrlOpener> m_pages;
    Subscription m_events;
};
