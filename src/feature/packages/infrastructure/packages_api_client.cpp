#include "feature/packages/domain/packages_api_client.h"

#include "core/api/json_fields.h"

#include <algorithm>

using namespace Qt::StringLiterals;

static PlanPrice readPrice(const JsonFields& fields)
{
    PlanPrice price{.net = fields.text(u"price_netto"_s)};
    const auto net = fields.optionalText(u"discount_price_netto"_s);
    const auto lowest = fields.optionalText(u"historical_low_netto"_s);
    const auto percent = fields.optionalInteger(u"discount_percent"_s);
    const bool hasGross = fields.optionalText(u"discount_price_brutto"_s)
        && fields.optionalText(u"historical_low_brutto"_s);
    if (net && lowest && percent && hasGross)
        price.discount = {.net = *net, .netLowest = *lowest, .percent = QString::number(*percent)};
    return price;
}

static PackagePlanProperty readProperty(const QJsonValue& property)
{
    if (property == u"default"_s)
        return PackagePlanProperty::defaultPlan;
    return property == u"best_offer"_s ? PackagePlanProperty::bestOffer
                                       : PackagePlanProperty::unknown;
}

static PackagePlan readPlan(const QJsonObject& package)
{
    const JsonFields fields(package);
    PackagePlan plan{.id = fields.text(u"id"_s),
        .name = fields.text(u"name"_s),
        .maxAccounts = int(fields.integer(u"max_accounts"_s))};
    for (const QJsonValue property : fields.array(u"properties"_s))
        plan.properties.append(readProperty(property));
    for (const QJsonValue benefit : fields.array(u"benefits"_s))
        plan.benefits.append(benefit.toString());
    // Without both prices the user couldn't choose between a month and a year.
    if (package[u"info_month"_s].isObject() && package[u"info_year"_s].isObject()) {
        plan.prices = {.monthly = readPrice(JsonFields(fields.object(u"info_month"_s))),
            .yearly = readPrice(JsonFields(fields.object(u"info_year"_s)))};
    }
    return plan;
}

static std::optional<QDateTime> readExpiration(const JsonFields& active)
{
    const auto text = active.optionalText(u"expiration_time"_s);
    if (!text)
        return std::nullopt;
    QDateTime time = QDateTime::fromString(*text, Qt::ISODateWithMs);
    if (!time.isValid())
        throw UnreadableReplyFailure(u"The package has an invalid expiration time"_s);
    return time;
}

static PackageOverview packageOverviewFromInfo(const QJsonObject& info, const QDateTime& now)
{
    const JsonFields fields(info);
    const JsonFields active(fields.object(u"active_subscription"_s));
    PackageOverview overview{.paymentUrl = fields.text(u"payment_url"_s),
        .registeredAccounts = int(active.integer(u"registered_accounts"_s)),
        .unusedAccounts = int(active.integer(u"unused_accounts"_s)),
        .vatRate = QString::number(fields.integer(u"vat_rate_percent"_s)),
        .expirationDate = readExpiration(active)};
    overview.accountPoolSize = overview.registeredAccounts + overview.unusedAccounts;
    if (overview.expirationDate) {
        static constexpr qint64 day = 86'400; // in seconds
        overview.isExpired = *overview.expirationDate < now;
        overview.daysToExpiration = int(now.secsTo(*overview.expirationDate) / day);
    }

    std::optional<PackagePlan> current;
    std::optional<PackagePlan> standard;
    const QString currentId = active.text(u"id"_s);
    for (const QJsonValue package : fields.array(u"available_subscriptions"_s)) {
        const PackagePlan plan = readPlan(package.toObject());
        if (!standard && plan.properties.contains(PackagePlanProperty::defaultPlan))
            standard = plan;
        if (plan.id != currentId)
            overview.otherPlans.append(plan);
        else if (!current)
            current = plan;
    }
    if (!current)
        throw UnreadableReplyFailure(u"The company's package isn't among those on offer"_s);
    overview.currentPlan = current->copyWithMaxAccounts(overview.accountPoolSize);
    overview.freeAccounts = standard ? standard->maxAccounts : 0;
    return overview;
}

static InvoiceData readInvoiceData(const QJsonObject& result)
{
    const JsonFields data(JsonFields(result).object(u"data"_s));
    return {.wantInvoice = data.boolean(u"wantInvoice"_s),
        .name = data.text(u"name"_s),
        .email = data.text(u"email"_s),
        .country = data.text(u"country"_s),
        .city = data.text(u"city"_s),
        .nip = data.optionalText(u"nip"_s),
        .postalCode = data.text(u"postalCode"_s),
        .street = data.text(u"street"_s)};
}

static ApiRequest companyRequest(const QString& path, const QString& companyId)
{
    return {.method = "GET", .path = {path}, .query = {{u"virdanCompanyID"_s, companyId}}};
}

Task<ApiResult<PackageOverview>> PackagesApiClient::getPackagesInfo(QString companyId)
{
    co_return co_await m_packages.send(companyRequest(u"virdanSubscriptionsInfo"_s, companyId),
        [now = m_clock->now()](
            const QJsonObject& info) { return packageOverviewFromInfo(info, now); });
}

Task<ApiResult<InvoiceData>> PackagesApiClient::getInvoiceData(QString companyId)
{
    co_return co_await m_packages.send(
        companyRequest(u"virdanGetInvoiceData"_s, companyId), readInvoiceData);
}

Task<ApiResult<>> PackagesApiClient::storeInvoiceData(QString companyId, InvoiceData data)
{
    FormFields fields{{u"wantInvoice"_s, data.wantInvoice ? u"true"_s : u"false"_s},
        {u"virdanCompanyID"_s, companyId}};
    if (data.wantInvoice) {
        fields += {{u"name"_s, data.name}, {u"email"_s, data.email}, {u"country"_s, data.country},
            {u"postalCode"_s, data.postalCode}, {u"city"_s, data.city}, {u"street"_s, data.street}};
        if (data.nip)
            fields.emplace_back(u"nip"_s, *data.nip);
    }
    co_return co_await m_packages.send(
        {.method = "PUT", .path = {u"virdanStoreInvoiceData"_s}, .body = fields}, ignoreResult);
}

Task<ApiResult<QUrl>> PackagesApiClient::postPurchase(QString paymentUrl, PurchaseRequest purchase)
{
    const QUrl url(paymentUrl, QUrl::StrictMode);
    const bool isSafe = url.scheme() == u"https"
        || (m_payments == Payments::unencrypted && url.scheme() == u"http");
    if (!isSafe || url.host().isEmpty())
        co_return UnreadableReplyFailure(u"Purchases can't be sent to the service's address"_s);

    QJsonObject body{{u"subId"_s, purchase.subId}};
    if (purchase.subPeriod) {
        const bool isYearly = *purchase.subPeriod == PackagePlanType::Yearly;
        body.insert(u"subPeriod"_s, isYearly ? u"Y"_s : u"M"_s);
    }
    ApiHttpClient payments = m_packages;
    payments.baseAddress = url.toString(QUrl::FullyEncoded);
    ApiRequest request{.method = "POST", .body = body};
    if (payments.baseAddress.endsWith(u'/'))
        request.path = {QString()}; // keeps the slash at the end of the address
    const auto reply = co_await payments.send(std::move(request));
    if (!reply)
        co_return reply.error();
    try {
        co_return QUrl(JsonFields(decodeJsonObject(reply->body)).text(u"redirectUri"_s));
    } catch (const UnreadableReplyFailure& failure) {
        co_return failure;
    }
}

Task<ApiResult<int>> PackagesApiClient::getUnusedAccounts(QString companyId)
{
    co_return co_await m_accounts.send(
        companyRequest(u"virdanCompanyInfo"_s, companyId), [](const QJsonObject& result) {
            const JsonFields info(JsonFields(result).object(u"info"_s));
            std::ignore = info.integer(u"registered_accounts"_s);
            return int(info.integer(u"unused_accounts"_s));
        });
}
