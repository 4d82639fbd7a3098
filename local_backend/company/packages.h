#pragma once

#include "company/company.h"

#include <QJsonArray>

#include <map>

// The package of an organization.
struct BookedPackage {
    QString package;
    QDateTime end; // invalid: it has no end
    qint64 accounts = 0; // all accounts, including those in use
    QJsonObject invoice; // the data for invoices, with the service's field names
};

// The result of a purchase, kept until the buyer's client has acknowledged it.
struct PurchaseOutcome {
    qint64 id = 0;
    quint32 buyer = 0;
    bool isPaid = false;
};

// The packages on offer, and the current package of each organization. The file stores the
// organizations' packages and the unreported purchases.
class Packages {
public:
    Packages(const Company& company, QString file);

    // The packages in the service's format, but with each text in English and Polish.
    const QJsonArray& offer() const { return m_offer; }
    QJsonObject find(const QString& package) const;

    const BookedPackage& of(qint64 organization) const;
    qint64 usedAccounts(qint64 organization) const;
    qint64 freeAccounts(qint64 organization) const;

    void setInvoice(qint64 organization, const QJsonObject& invoice);

    // Buys the package for a month or a year, or extends the current one. The free package has no
    // end.
    void buy(qint64 organization, const QString& package, bool isForYear);

    const QList<PurchaseOutcome>& unreported() const { return m_unreported; }
    PurchaseOutcome addOutcome(quint32 buyer, bool isPaid);
    void markReported(qint64 outcome);

private:
    BookedPackage& bookedBy(qint64 organization);
    void load(const QJsonObject& stored);
    void save() const;

    const Company& m_company;
    QString m_file;
    QJsonArray m_offer;
    std::map<qint64, BookedPackage> m_booked; // by organization; no entry: the free package
    QList<PurchaseOutcome> m_unreported;
};
