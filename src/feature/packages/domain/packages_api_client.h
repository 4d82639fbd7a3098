#pragma once

#include "core/api/api_http_client.h"
#include "core/async/clock.h"
#include "feature/packages/domain/package_overview.h"

struct PurchaseRequest {
    QString subId;
    std::optional<PackagePlanType::Type> subPeriod; // null for a free package
};

// The services that sell packages and count accounts. `companyId` is always
// OrganizationInfo::companyId.
class PackagesApiClient : public KeptAlive {
public:
    // A purchase contains the access token. It may be sent unencrypted only if all services run on
    // this computer.
    enum class Payments { encrypted, unencrypted };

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

    // If the company wants no invoice, sends only this choice and not the rest of `data`.
    Task<ApiResult<>> storeInvoiceData(QString companyId, InvoiceData data);

    // Returns the address of the web page on which the user pays for the package.
    Task<ApiResult<QUrl>> postPurchase(QString paymentUrl, PurchaseRequest purchase);

    Task<ApiResult<int>> getUnusedAccounts(QString companyId);

private:
    ApiHttpClient m_packages;
    ApiHttpClient m_accounts;
    std::shared_ptr<Clock> m_clock;
    Payments m_payments;
};
