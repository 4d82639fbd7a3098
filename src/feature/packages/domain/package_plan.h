#pragma once

#include <QList>
#include <QObject>
#include <QtQml/qqmlregistration.h>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// The period for which a package is bought.
namespace PackagePlanType {
Q_NAMESPACE
QML_ELEMENT

enum Type { Monthly, Yearly };
Q_ENUM_NS(Type)
} // namespace PackagePlanType

// Net amounts, as the service has formatted them.
struct PlanPrice {
    Q_GADGET
    QML_VALUE_TYPE(planPrice)
    Q_PROPERTY(QString net MEMBER net)
    Q_PROPERTY(bool isDiscounted READ isDiscounted)
    Q_PROPERTY(QString netDiscounted READ netDiscounted)
    Q_PROPERTY(QString netLowest READ netLowest)
    Q_PROPERTY(QString discountPercent READ discountPercent)

public:
    struct Discount {
        QString net;
        QString netLowest; // the lowest price of the last 30 days
        QString percent;

        bool operator==(const Discount&) const = default;
    };

    QString net;
    std::optional<Discount> discount;

    bool isDiscounted() const { return discount.has_value(); }
    QString netDiscounted() const { return discount ? discount->net : QString(); }
    QString netLowest() const { return discount ? discount->netLowest : QString(); }
    QString discountPercent() const { return discount ? discount->percent : QString(); }

    bool operator==(const PlanPrice&) const = default;
};

enum class PackagePlanProperty {
    defaultPlan, // the plan of a company that hasn't bought another one
    bestOffer,
    unknown,
};

// A package that companies can buy.
struct PackagePlan {
    Q_GADGET
    QML_VALUE_TYPE(packagePlan)
    Q_PROPERTY(QString id MEMBER id)
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(int maxAccounts MEMBER maxAccounts)
    Q_PROPERTY(QStringList benefits MEMBER benefits)
    Q_PROPERTY(bool isPriced READ isPriced)
    Q_PROPERTY(PlanPrice monthlyPrice READ monthlyPrice)
    Q_PROPERTY(PlanPrice yearlyPrice READ yearlyPrice)

public:
    struct Prices {
        PlanPrice monthly;
        PlanPrice yearly;

        bool operator==(const Prices&) const = default;
    };

    QString id;
    QString name;
    int maxAccounts = 0;
    QList<PackagePlanProperty> properties;
    QStringList benefits; // may contain tags for TaggedText
    std::optional<Prices> prices; // null if the package is free

    bool isPriced() const { return prices.has_value(); }
    PlanPrice monthlyPrice() const { return prices ? prices->monthly : PlanPrice(); }
    PlanPrice yearlyPrice() const { return prices ? prices->yearly : PlanPrice(); }

    PackagePlan copyWithMaxAccounts(int accounts) const
    {
        PackagePlan copy = *this;
        copy.maxAccounts = accounts;
        return copy;
    }

    bool operator==(const PackagePlan&) const = default;
};
