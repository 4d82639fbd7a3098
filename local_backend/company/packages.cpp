/*
 * Looks after what each organization has booked, and writes the whole state to one JSON file after
 * each change. The constructor reads the offer and then either loads the file or books a first
 * package, for which the company's accounts must already be there. Readers use of(), which falls
 * back to the shared free package, while changes go through bookedBy(), which gives the
 * organization an entry of its own. Purchase outcomes wait in the same file until markReported()
 * drops them.
 */
#include "company/packages.h"

#include <QFile>
#include <QJsonDocument>
#include <QSaveFile>

#include <algorithm>

using namespace Qt::StringLiterals;

static const BookedPackage freePackage{.package = u"start"_s, .accounts = 5};

static QJsonObject readObject(const QString& path)
{
    QFile file(path);
    return file.open(QFile::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).object()
                                      : QJsonObject();
}

Packages::Packages(const Company& company, QString file)
    : m_company(company)
    , m_file(std::move(file))
{
    QFile offer(u":/dictionaries/packages.json"_s);
    if (!offer.open(QFile::ReadOnly))
        qFatal("The packages are missing");
    m_offer = QJsonDocument::fromJson(offer.readAll()).array();

    if (QFile::exists(m_file)) {
        load(readObject(m_file));
        return;
    }
    const auto first = company.organizations.first().id;
    const auto people = usedAccounts(first);
    const bool isLarge = people > 1000;
    // Leaves room for new people: 20 used accounts give "team" with 23, and 1,200 give "business"
    // with 2,200.
    m_booked[first] = {.package = isLarge ? u"business"_s : u"team"_s,
        .end = QDateTime::currentDateTimeUtc().addMonths(1),
        .accounts = people + (isLarge ? 1000 : 3)};
    save();
}

void Packages::load(const QJsonObject& stored)
{
    for (const auto& entry : stored[u"subscriptions"_s].toArray()) {
        m_booked[entry[u"organization"_s].toInteger()] = {.package = entry[u"package"_s].toString(),
            .end = QDateTime::fromString(entry[u"end"_s].toString(), Qt::ISODate),
            .accounts = entry[u"accounts"_s].toInteger(),
            .invoice = entry[u"invoice"_s].toObject()};
    }
    for (const auto& entry : stored[u"untold"_s].toArray()) {
        m_unreported.append({.id = entry[u"id"_s].toInteger(),
            .buyer = quint32(entry[u"buyer"_s].toInteger()),
            .isPaid = entry[u"isPaid"_s].toBool()});
    }
}

void Packages::save() const
{
    QJsonArray subscriptions;
    // An invalid end is written as an empty text and read back as invalid, so a package without an
    // end stays that way.
    for (const auto& [organization, booked] : m_booked) {
        subscriptions.append(QJsonObject{
            {u"organization"_s, organization},
            {u"package"_s, booked.package},
            {u"end"_s, booked.end.toString(Qt::ISODate)},
            {u"accounts"_s, booked.accounts},
            {u"invoice"_s, booked.invoice},
        });
    }
    QJsonArray unreported;
    for (const auto& outcome : m_unreported) {
        unreported.append(QJsonObject{{u"id"_s, outcome.id}, {u"buyer"_s, qint64(outcome.buyer)},
            {u"isPaid"_s, outcome.isPaid}});
    }
    const QJsonDocument stored(
        QJsonObject{{u"subscriptions"_s, subscriptions}, {u"untold"_s, unreported}});
    // QSaveFile replaces the old file in commit(), so a failed write leaves the previous state on
    // disk. The change in memory stays.
    QSaveFile file(m_file);
    if (!file.open(QFile::WriteOnly) || file.write(stored.toJson()) < 0 || !file.flush()
        || !file.commit())
        qCritical("%ls could not be written", qUtf16Printable(m_file));
}

QJsonObject Packages::find(const QString& package) const
{
    const auto found = std::ranges::find_if(
        m_offer, [&](const QJsonValue& offered) { return offered[u"id"_s] == package; });
    return found == m_offer.end() ? QJsonObject() : found->toObject();
}

const BookedPackage& Packages::of(qint64 organization) const
{
    const auto found = m_booked.find(organization);
    return found == m_booked.end() ? freePackage : found->second;
}

BookedPackage& Packages::bookedBy(qint64 organization)
{
    // An organization without an entry gets a copy of the free package, so setInvoice() alone
    // stores "start" with 5 accounts.
    return m_booked.try_emplace(organization, freePackage).first->second;
}

qint64 Packages::usedAccounts(qint64 organization) const
{
    // People without a unit take up no account, unless they are admins.
    return std::ranges::count_if(m_company.accounts, [&](const Account& account) {
        return account.organization == organization && (account.unit != 0 || account.isAdmin);
    });
}

qint64 Packages::freeAccounts(qint64 organization) const
{
    // With 8 accounts used out of 5, the result is 0, not -3.
    return std::max(0LL, of(organization).accounts - usedAccounts(organization));
}

void Packages::setInvoice(qint64 organization, const QJsonObject& invoice)
{
    bookedBy(organization).invoice = invoice;
    save();
}

void Packages::buy(qint64 organization, const QString& package, bool isForYear)
{
    // Callers should pass a package on offer: for others find() returns an empty object, which
    // leaves 0 accounts and no end.
    const auto bought = find(package);
    auto& booked = bookedBy(organization);
    const auto now = QDateTime::currentDateTimeUtc();
    // Must be worked out before the entry is overwritten. If the package ends on 10 March, buying
    // it again for a month on 1 March moves the end to 10 April. A different or expired package
    // starts now.
    const bool continues = booked.package == package && booked.end > now;
    const auto begin = continues ? booked.end : now;
    booked.package = package;
    booked.end = {};
    if (bought.contains(u"info_month"_s))
        booked.end = isForYear ? begin.addYears(1) : begin.addMonths(1);
    booked.accounts = bought[u"max_accounts"_s].toInteger();
    save();
}

// The outcome is written to the file before the caller gets it, so that it can outlast a restart.
PurchaseOutcome Packages::addOutcome(quint32 buyer, bool isPaid)
{
    m_unreported.append(
        {.id = QDateTime::currentMSecsSinceEpoch(), .buyer = buyer, .isPaid = isPaid});
    save();
    return m_unreported.last();
}

void Packages::markReported(qint64 outcome)
{
    m_unreported.removeIf(
        [&](const PurchaseOutcome& unreported) { return unreported.id == outcome; });
    save();
}
