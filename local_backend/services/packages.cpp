/*
 * Sells packages to organizations and simulates the payment in a browser. A client posts an order,
 * which waits in memory under a random id, and gets the address of a payment page; the answer
 * posted from that page ends the purchase. Both answers leave an outcome, which goes to the
 * buyer's messaging sessions and is repeated at sign-in until acknowledged. Routes under
 * /registration/ need an administrator's token, while the payment page finds its purchase by the
 * id in its address.
 */
#include "services.h"

#include <QJsonDocument>
#include <QUuid>

using namespace Qt::StringLiterals;

namespace {

// A purchase that isn't paid yet.
struct Purchase {
    // The buyer gets the outcome. Buyer and organization are kept from the order, because the
    // request that decides it names neither.
    quint32 buyer = 0;
    qint64 organization = 0;
    QString package;
    bool isForYear = false;
};

// The packages service and the page for payments. The service uses the caller's organization and
// ignores the company in the request.
class PackageShop : public QObject {
public:
    explicit PackageShop(Backend& backend);

private:
    using Handler = std::function<Reply(const Account& admin, const Request& request)>;
    void routeForAdmins(const QByteArray& method, const QString& path, const Handler& handler);

    Reply subscriptions(const Account& admin, const Request& request) const;
    Reply accounts(const Account& admin) const;
    Reply invoice(const Account& admin) const;
    Reply storeInvoice(const Account& admin, const Request& request);
    Reply purchase(const Account& admin, const Request& request);
    Reply paymentPage(const QString& id) const;
    Reply decide(const QString& id, bool isPaid);
    void sendOutcome(Session& session, const PurchaseOutcome& outcome);

    Backend& m_backend;
    Packages& m_packages;
    // Keyed by the id in the payment page's address. decide() removes the entry, so a purchase is
    // decided once; undecided ones are lost when the process ends.
    QHash<QString, Purchase> m_purchases;
};

Reply bareReply(const QJsonObject& body)
{
    return {.body = QJsonDocument(body).toJson(QJsonDocument::Compact)};
}

Reply pageReply(const QString& content, int status = 200)
{
    static const auto page = u"<!doctype html><meta charset=utf-8><title>Payment</title>"
                             "<style>body{font:18px sans-serif;max-width:30em;margin:4em auto}"
                             "button{font:inherit;padding:.5em 2em;margin-right:1em}</style>%1"_s;
    return {.status = status, .type = "text/html", .body = page.arg(content).toUtf8()};
}

// Changes its own copy of the package, where the name and each benefit are objects keyed by
// language. With "pl", {"en": "Calls", "pl": "Rozmowy"} becomes "Rozmowy".
QJsonObject inLanguage(QJsonObject package, const QString& language)
{
    QJsonArray benefits;
    for (const auto& benefit : package[u"benefits"_s].toArray())
        benefits.append(benefit[language]);
    package[u"benefits"_s] = benefits;
    package[u"name"_s] = package[u"name"_s][language];
    return package;
}

// The REST server becomes the parent and deletes the shop with itself. The shop keeps a reference
// to `backend`, so the Backend object must outlive it.
PackageShop::PackageShop(Backend& backend)
    : QObject(&backend.rest)
    , m_backend(backend)
    , m_packages(backend.packages)
{
    routeForAdmins("GET", u"virdanSubscriptionsInfo"_s,
        [this](const auto& admin, const auto& request) { return subscriptions(admin, request); });
    routeForAdmins("GET", u"virdanCompanyInfo"_s,
        [this](const auto& admin, const auto& /*request*/) { return accounts(admin); });
    routeForAdmins("GET", u"virdanGetInvoiceData"_s,
        [this](const auto& admin, const auto& /*request*/) { return invoice(admin); });
    routeForAdmins("PUT", u"virdanStoreInvoiceData"_s,
        [this](const auto& admin, const auto& request) { return storeInvoice(admin, request); });
    routeForAdmins("POST", u"purchases/"_s,
        [this](const auto& admin, const auto& request) { return purchase(admin, request); });

    // Both routes share one address: the page's form has no action, so the browser posts the
    // answer back to where the page came from.
    backend.rest.route("GET", u"/payments/(\\w+)"_s,
        [this](const Request& request) { return paymentPage(request.parts[0]); });
    backend.rest.route("POST", u"/payments/(\\w+)"_s, [this](const Request& request) {
        // Any answer except "pay", also a missing one, counts as a refusal.
        return decide(request.parts[0], request.form.queryItemValue(u"answer"_s) == u"pay");
    });
    // Repeats what the buyer missed while offline. sendOutcome() skips the outcomes of other
    // buyers.
    backend.messaging.onSignedIn.emplace_back([this](Session& session) {
        for (const auto& outcome : m_packages.unreported())
            sendOutcome(session, outcome);
    });
}

void PackageShop::routeForAdmins(
    const QByteArray& method, const QString& path, const Handler& handler)
{
    // Copies `handler` into the route, because the constructor passes a temporary object. The
    // token is checked at each request, so the handler can rely on an existing account with
    // administrator rights.
    m_backend.rest.route(method, u"/registration/"_s + path, [=, this](const Request& request) {
        const auto* caller = m_backend.callerOf(request);
        if (!caller)
            return errorReply(401, notAuthorized, u"Nobody is signed in with this token"_s);
        if (!caller->isAdmin)
            return errorReply(403, notAuthorized, u"Only administrators may do this"_s);
        return handler(*caller, request);
    });
}

Reply PackageShop::subscriptions(const Account& admin, const Request& request) const
{
    const auto& own = m_packages.of(admin.organization);
    QJsonObject active{{u"id"_s, own.package},
        {u"registered_accounts"_s, m_packages.usedAccounts(admin.organization)},
        {u"unused_accounts"_s, m_packages.freeAccounts(admin.organization)}};
    // A package without an end date has no expiration_time in the reply.
    if (own.end.isValid())
        active[u"expiration_time"_s] = own.end.toString(Qt::ISODate);
    // Only the exact value "pl" selects Polish; "pl-PL" or no header gives English.
    const auto language = request.headers.value("content-language") == "pl" ? u"pl"_s : u"en"_s;
    QJsonArray offer;
    for (const auto& package : m_packages.offer())
        offer.append(inLanguage(package.toObject(), language));
    const auto host = QString::fromLatin1(request.headers.value("host"));
    return jsonReply({{u"payment_url"_s, u"http://%1/registration/purchases/"_s.arg(host)},
        {u"active_subscription"_s, active}, {u"available_subscriptions"_s, offer},
        {u"vat_rate_percent"_s, 23}});
}

Reply PackageShop::accounts(const Account& admin) const
{
    return jsonReply({{u"info"_s,
        QJsonObject{{u"registered_accounts"_s, m_packages.usedAccounts(admin.organization)},
            {u"unused_accounts"_s, m_packages.freeAccounts(admin.organization)}}}});
}

Reply PackageShop::invoice(const Account& admin) const
{
    QJsonObject data{{u"wantInvoice"_s, false},
        {u"name"_s, m_backend.company.organizationOf(admin).name}, {u"email"_s, admin.email},
        {u"country"_s, u""_s}, {u"postalCode"_s, u""_s}, {u"city"_s, u""_s}, {u"street"_s, u""_s}};
    // Stored fields replace the defaults above, so a partly filled invoice still returns all
    // seven.
    const auto& stored = m_packages.of(admin.organization).invoice;
    for (auto field = stored.begin(); field != stored.end(); ++field)
        data[field.key()] = field.value();
    return jsonReply({{u"data"_s, data}});
}

// If the request contains only "wantInvoice", keeps the other stored data for a later invoice.
Reply PackageShop::storeInvoice(const Account& admin, const Request& request)
{
    // Starts from a copy of the stored data, because setInvoice() gets the whole object and not
    // only the changed fields.
    auto invoice = m_packages.of(admin.organization).invoice;
    for (const auto& [name, value] : request.form.queryItems(QUrl::FullyDecoded)) {
        // Form values are text, but wantInvoice is a boolean in the reply of invoice(): "true"
        // becomes true and other text false. The company id is dropped, as the caller's account
        // gives the organization.
        if (name == u"wantInvoice")
            invoice[name] = value == u"true";
        else if (name != u"virdanCompanyID")
            invoice[name] = value;
    }
    m_packages.setInvoice(admin.organization, invoice);
    return jsonReply({});
}

Reply PackageShop::purchase(const Account& admin, const Request& request)
{
    const auto order = QJsonDocument::fromJson(request.body).object();
    const auto package = m_packages.find(order[u"subId"_s].toString());
    const auto period = order[u"subPeriod"_s].toString();
    // A package with prices needs the period "M" or "Y", and one without prices must have neither.
    // A priced package with "Y" compares true with true and passes; a free one with "M" compares
    // false with true and gets 400. An unknown subId gives an empty package.
    const bool hasPrice = package.contains(u"info_month"_s);
    if (package.isEmpty() || hasPrice != (period == u"M" || period == u"Y"))
        return errorReply(400, invalidData, u"There is no such package"_s);
    const auto id = QUuid::createUuid().toString(QUuid::Id128);
    m_purchases[id] = {.buyer = admin.number,
        .organization = admin.organization,
        .package = package[u"id"_s].toString(),
        .isForYear = period == u"Y"};
    const auto host = QString::fromLatin1(request.headers.value("host"));
    return bareReply({{u"redirectUri"_s, u"http://%1/payments/%2"_s.arg(host, id)}});
}

Reply PackageShop::paymentPage(const QString& id) const
{
    const auto purchase = m_purchases.constFind(id);
    if (purchase == m_purchases.constEnd())
        return pageReply(u"<h1>There is nothing to pay</h1>"_s, 404);
    const auto package = m_packages.find(purchase->package);
    const auto price = package[purchase->isForYear ? u"info_year"_s : u"info_month"_s];
    // Takes the discount price, then the normal price, then "0,00". A package without prices has
    // no info_month, and reading keys of the missing value gives no text, so it ends at "0,00".
    const auto amount
        = price[u"discount_price_brutto"_s].toString(price[u"price_brutto"_s].toString(u"0,00"_s));
    return pageReply(
        u"<h1>%1</h1><p>%2 zł</p><form method=post><button name=answer value=pay>Pay</button>"
        "<button name=answer value=refuse>Refuse</button></form>"_s.arg(
            package[u"name"_s][u"en"_s].toString(), amount));
}

Reply PackageShop::decide(const QString& id, bool isPaid)
{
    // A second answer, for example from a page left open, finds nothing and gets the 404 page.
    const auto found = m_purchases.constFind(id);
    if (found == m_purchases.constEnd())
        return paymentPage(id);
    const auto purchase = m_purchases.take(id);
    if (isPaid)
        m_packages.buy(purchase.organization, purchase.package, purchase.isForYear);
    // A refusal is recorded too, so that the buyer's client learns of either result.
    const auto outcome = m_packages.addOutcome(purchase.buyer, isPaid);
    for (const auto& session : m_backend.messaging.sessions())
        sendOutcome(*session, outcome);
    return pageReply(isPaid ? u"<h1>Paid</h1><p>You can go back to Orvo.</p>"_s
                            : u"<h1>Not paid</h1><p>You can go back to Orvo.</p>"_s);
}

// Sends the purchase's outcome if the session belongs to the buyer. It is sent again at each login
// until a client has acknowledged it.
void PackageShop::sendOutcome(Session& session, const PurchaseOutcome& outcome)
{
    if (!session.account || session.account->number != outcome.buyer)
        return;
    const auto seq = session.nextSeq++;
    // Registered before sending, so that the handler exists when the acknowledgement arrives. It
    // copies the id, because `outcome` may be gone by then. One acknowledging session is enough to
    // mark the outcome.
    session.onEventAcknowledged[seq] = [this, id = outcome.id] { m_packages.markReported(id); };
    m_backend.messaging.send(session, frames::subscriptionPurchase(outcome.isPaid, seq));
}

} // namespace

void addPackages(Backend& backend)
{
    new PackageShop(backend);
}
