#pragma once

#include "feature/packages/domain/package_plan.h"

#include <QDateTime>

// The company's package, and the others that it can buy.
struct PackageOverview {
    Q_GADGET
    QML_VALUE_TYPE(packageOverview)
    Q_PROPERTY(int registeredAccounts MEMBER registeredAccounts)
    Q_PROPERTY(int unusedAccounts MEMBER unusedAccounts)
    Q_PROPERTY(int accountPoolSize MEMBER accountPoolSize)
    Q_PROPERTY(bool isExpired MEMBER isExpired)
    Q_PROPERTY(QString vatRate MEMBER vatRate)
    Q_PROPERTY(QString expirationDay READ expirationDay)
    Q_PROPERTY(int daysToExpiration MEMBER daysToExpiration)
    Q_PROPERTY(int freeAccounts MEMBER freeAccounts)

public:
    QString paymentUrl;
    int registeredAccounts = 0;
    int unusedAccounts = 0;
    int accountPoolSize = 0;
    PackagePlan currentPlan; // with as many accounts as the pool has
    bool isExpired = false; // and not paid again
    QList<PackagePlan> otherPlans;
    QString vatRate;
    std::optional<QDateTime> expirationDate; // none: the package has no end
    int daysToExpiration = 0; // whole ones, less than none when it is past
    int freeAccounts = 0; // that the company has even when it doesn't pay

    // "31/12/26", as the service has it; empty without an end.
    QString expirationDay() const
    {
        return expirationDate ? expirationDate->toString(QStringLiteral("dd/MM/yy")) : QString();
    }

    bool operator==(const PackageOverview&) const = default;
};

// Whom the company's invoices are for.
struct InvoiceData {
    bool wantInvoice = false;
    QString name;
    QString email;
    QString country;
    QString city;
    std::optional<QString> nip; // the number for taxes
    QString postalCode;
    QString street;

    bool operator==(const InvoiceData&) const = default;
};
