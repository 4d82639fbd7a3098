#pragma once

#include "core/api/api_http_client.h"
#include "core/async/clock.h"
#include "feature/packages/domain/package_overview.h"

struct PurchaseRequest {
    QString subId;
    std::optional<PackagePlanType::Type> subPeriod; // none for a free package
};

// The services that sell packages and count accounts. They know a company by its
// OrganizationInfo::companyId.
class PackagesApiClient : public KeptAlive {
public:
    // Only where all services are on this computer may a purchase go unencrypted: the access token
    // goes along.
    enum class Payments { encrypted, open };

    PackagesApiClient(ApiHttpClient packages, ApiHttpClient accounts, std::shared_ptr<Clock> clock,
        Payments payments)
        : m_packages(std::move(packages))
        , m_accounts(std::move(accounts))
        , m_clock(std::move(clock))
        , m_payments(payments)
    {
    }

    Task<ApiResult<PackageOverview>> getPackagesInfo(QString companyId);

    Task<ApiResult<InvoiceData>> getInvoiceData(QString companyId);

    // Of a company that wants no invoice nothing else is sent.
    Task<ApiResult<>> storeInvoiceData(QString companyId, InvoiceData data);

    // Gives the web page on which the package is paid.
    Task<ApiResult<QUrl>> postPurchase(QString paymentUrl, PurchaseRequest purchase);

    Task<ApiResult<int>> getUnusedAccounts(QString companyId);

private:
    ApiHttpClient m_packages;
    ApiHttpClient m_accounts;
    std::shared_ptr<Clock> m_clock;
    Payments m_payments;
};
