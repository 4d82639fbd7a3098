#pragma once

#include "core/ui/notices/load_progress.h"
#include "core/ui/validation/input_value.h"
#include "feature/packages/domain/package_overview.h"

#ifndef Q_MOC_RUN
#include <array>
#endif

// The fields of the form for invoices.
namespace InvoiceInput {
Q_NAMESPACE
QML_ELEMENT

enum Name { CompanyName, Email, Country, PostalCode, City, Street, TaxNumber };
Q_ENUM_NS(Name)

inline constexpr int count = TaxNumber + 1;
} // namespace InvoiceInput

// The company's package, and the form for the invoice of the next one.
struct PackagesPageState {
    Q_GADGET
    QML_VALUE_TYPE(packagesPageState)
    Q_PROPERTY(bool isForbidden MEMBER isForbidden)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(PackageOverview overview MEMBER overview)
    Q_PROPERTY(PackagePlanType::Type planType MEMBER planType)
    Q_PROPERTY(bool wantInvoice MEMBER wantInvoice)
    Q_PROPERTY(QString planOnItsWay MEMBER planOnItsWay)
    Q_PROPERTY(bool isBusy READ isBusy)
    Q_PROPERTY(bool hasChanges READ hasChanges)
    Q_PROPERTY(bool hasPurchaseFailed MEMBER hasPurchaseFailed)

public:
    PackagesPageState();

    // With what is stored of the company.
    PackagesPageState(PackageOverview package, const InvoiceData& stored);

    Q_INVOKABLE TextInput input(InvoiceInput::Name name) const { return inputs[name]; }

    // From the press on a package's button until the browser has the page for its payment.
    bool isBusy() const { return !planOnItsWay.isEmpty(); }

    // Whether somebody who leaves loses what is written for the invoice.
    bool hasChanges() const;

    // Takes from the other form what differs from the data that it began with.
    void keepEdits(const PackagesPageState& edited);

    // The form with a result for every input.
    PackagesPageState validated() const;
    bool hasErrors() const;

    InvoiceData invoice() const;

    bool isForbidden = false; // to all but administrators
    LoadProgress progress;
    PackageOverview overview;
    PackagePlanType::Type planType = PackagePlanType::Monthly; // of all packages
    bool wantInvoice = false;
    std::array<TextInput, InvoiceInput::count> inputs;
    InvoiceData stored; // as the service has it
    QString planOnItsWay; // the id of what is being bought
    bool hasPurchaseFailed = false;

    bool operator==(const PackagesPageState&) const = default;
};
