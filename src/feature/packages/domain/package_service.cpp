#include "feature/packages/domain/package_service.h"

#include "core/api/settled.h"

#include <QJsonDocument>

using namespace Qt::StringLiterals;

PackageService::PackageService(std::shared_ptr<PackagesApiClient> api,
    std::shared_ptr<OrganizationSchemeStore> company, std::shared_ptr<QVClient> client,
    std::shared_ptr<ExternalUrlOpener> pages)
    : m_api(std::move(api))
    , m_company(std::move(company))
    , m_client(std::move(client))
    , m_pages(std::move(pages))
{
    m_events = m_client->incomingPackets.subscribe(
        [this](const ServerPacket& packet) { receive(packet); });
}

void PackageService::receive(const ServerPacket& packet)
{
    const auto* event = std::get_if<QVServerEventGenericMessage>(&packet);
    const bool isOutcome = event && event->eventType == ServerEventType::eventTypeNotification
        && event->genericType == u"subscriptionPurchase";
    if (!isOutcome)
        return;
    const QJsonValue success = QJsonDocument::fromJson(event->data.toLatin1())[u"success"_s];
    if (success.isBool())
        end(success.toBool() ? PaymentStatus::succeeded : PaymentStatus::failed);
    else
        logError(u"Unknown payment status event"_s);
}

void PackageService::end(PaymentStatus outcome)
{
    if (m_paymentStatus.value() == PaymentStatus::succeeded)
        return;
    if (outcome == PaymentStatus::failed)
        logError(u"Payment failed"_s);
    m_paymentStatus.set(outcome);
    m_outcomes.publish(outcome);
}

Task<ApiResult<PackageOverview>> PackageService::loadPackageOverview()
{
    const auto company = co_await m_company->organizationInfo();
    if (!company)
        co_return company.error();
    co_return co_await m_api->getPackagesInfo(company->companyId);
}

Task<ApiResult<CompanyPackage>> PackageService::loadPackage()
{
    const auto company = co_await m_company->organizationInfo();
    if (!company)
        co_return company.error();
    auto overviewReply = m_api->getPackagesInfo(company->companyId);
    auto invoiceReply = m_api->getInvoiceData(company->companyId);
    const auto overview = co_await overviewReply;
    const auto invoice = co_await invoiceReply;
    if (!overview)
        co_return overview.error();
    if (!invoice)
        co_return invoice.error();
    co_return CompanyPackage{*overview, *invoice};
}

Task<ApiResult<>> PackageService::purchasePackage(
    PackageOverview overview, PackagePlan plan, PackagePlanType::Type type, InvoiceData invoice)
{
    m_paymentStatus.set(PaymentStatus::inProgress);
    const PurchaseRequest purchase{
        .subId = plan.id, .subPeriod = plan.isPriced() ? std::optional(type) : std::nullopt};
    const ApiResult<> sent
        = co_await settled(sendPurchase(overview.paymentUrl, purchase, std::move(invoice)));
    if (!sent) {
        logError(u"A package can't be bought"_s, *sent.error().error);
        end(PaymentStatus::failed);
    }
    co_return sent;
}

Task<ApiResult<>> PackageService::sendPurchase(
    QString paymentUrl, PurchaseRequest purchase, InvoiceData invoice)
{
    const auto company = co_await m_company->organizationInfo(WhenOffline::fails);
    if (!company)
        co_return company.error();
    const auto stored = co_await m_api->storeInvoiceData(company->companyId, std::move(invoice));
    if (!stored)
        co_return stored;
    const auto page = co_await m_api->postPurchase(paymentUrl, std::move(purchase));
    if (!page)
        co_return page.error();
    if (!isWebAddress(*page) || !m_pages->openExternalUrl(*page))
        co_return UnreadableReplyFailure(u"No browser opens the page for the payment"_s);
    co_return {};
}

Task<ApiResult<bool>> PackageService::canAddOrganizationUser()
{
    const auto company = co_await m_company->organizationInfo();
    if (!company)
        co_return company.error();
    co_return (co_await m_api->getUnusedAccounts(company->companyId)).mapValue([](int unused) {
        return unused > 0;
    });
}
