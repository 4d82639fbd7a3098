#pragma once

#include "company/company.h"

#include <QJsonArray>

#include <map>

// What an organization has bought.
struct BookedPackage {
    QString package;
    QDateTime end; // none: it goes on for ever
    qint64 accounts = 0; // those in use are among them
    QJsonObject invoice; // what the organization has told for it, by the service's names
};

// How a purchase has ended. The buyer may not know yet.
struct PurchaseOutcome {
    qint64 id = 0;
    quint32 buyer = 0;
    bool isPaid = false;
};

// The packages on offer and those of the organizations, which are kept in a file of their own.
class Packages {
public:
    Packages(const Company& company, QString file);

    // As the service describes them, with each text in English and in Polish.
    const QJsonArray& offer() const { return m_offer; }
    QJsonObject find(const QString& package) const;

    const BookedPackage& of(qint64 organization) const;
    qint64 usedAccounts(qint64 organization) const;
    qint64 freeAccounts(qint64 organization) const;

    void setInvoice(qint64 organization, const QJsonObject& invoice);

    // For another month or year. The free package has no end.
    void buy(qint64 organization, const QString& package, bool isForYear);

    const QList<PurchaseOutcome>& untold() const { return m_untold; }
    PurchaseOutcome addUntold(quint32 buyer, bool isPaid);
    void markTold(qint64 outcome);

private:
    BookedPackage& bookedBy(qint64 organization);
    void load(const QJsonObject& stored);
    void save() const;

    const Company& m_company;
    QString m_file;
    QJsonArray m_offer;
    std::map<qint64, BookedPackage> m_booked; // by organization; others have the free package
    QList<PurchaseOutcome> m_untold;
};
