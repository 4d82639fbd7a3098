#pragma once

#include "core/api/api_http_client.h"
#include "core/async/clock.h"
#include "feature/packages/domain/subscription_overview.h"

struct PurchaseRequest {
    QString subId;
    std::optional<SubscriptionPlanType::Type> subPeriod; // none for a free package
};

// The services that sell packages and count accounts. They know a company by its
// OrganizationInfo::companyId.
class SubscriptionsApiClient : public KeptAlive {
public:
    // Only where all services are on this computer may a purchase go unencrypted: the access token
    // goes along.
    enum class Payments { encrypted, open };

    SubscriptionsApiClient(ApiHttpClient subscriptions, ApiHttpClient accounts,
        std::shared_ptr<Clock> clock, Payments payments)
        : m_subscriptions(std::move(subscriptions))
        , m_accounts(std::move(accounts))
        , m_clock(std::move(clock))
        , m_payments(payments)
    {
    }

    Task<ApiResult<SubscriptionOverview>> getSubscriptionsInfo(QString companyId);

    Task<ApiResult<InvoiceData>> getInvoiceData(QString companyId);

    // Of a company that wants no invoice nothing else is sent.
    Task<ApiResult<>> storeInvoiceData(QString companyId, InvoiceData data);

    // Gives the web page on which the package is paid.
    Task<ApiResult<QUrl>> postPurchase(QString paymentUrl, PurchaseRequest purchase);

    Task<ApiResult<int>> getUnusedAccounts(QString companyId);

private:
    ApiHttpClient m_subscriptions;
    ApiHttpClient m_accounts;
    std::shared_ptr<Clock> m_clock;
    Payments m_payments;
};
