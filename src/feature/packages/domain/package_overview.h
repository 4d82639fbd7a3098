#pragma once

#include "feature/packages/domain/package_plan.h"

#include <QDateTime>

// The company's package, and the other packages that it can buy.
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
    PackagePlan currentPlan; // its maxAccounts is the size of the pool
    bool isExpired = false;
    QList<PackagePlan> otherPlans;
    QString vatRate;
    std::optional<QDateTime> expirationDate; // null if the package doesn't expire
    int daysToExpiration = 0; // whole days; negative after the expiration
    int freeAccounts = 0; // how many accounts a company can use without paying

    // For example "31/12/26", in the time zone of the service. Empty if the package doesn't expire.
    QString expirationDay() const
    {
        return expirationDate ? expirationDate->toString(QStringLiteral("dd/MM/yy")) : QString();
    }

    bool operator==(const PackageOverview&) const = default;
};

// The recipient of the company's invoices.
struct InvoiceData {
    bool wantInvoice = false;
    QString name;
    QString email;
    QString country;
    QString city;
    std::optional<QString> nip; // the tax number
    QString postalCode;
    QString street;

    bool operator==(const InvoiceData&) const = default;
};
