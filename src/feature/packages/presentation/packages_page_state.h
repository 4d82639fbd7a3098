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

    // Fills the form with the stored invoice data.
    PackagesPageState(PackageOverview package, const InvoiceData& stored);

    Q_INVOKABLE TextInput input(InvoiceInput::Name name) const { return inputs[name]; }

    // True from the click on a package's button until the browser has opened the page for the
    // payment.
    bool isBusy() const { return !planOnItsWay.isEmpty(); }

    // Whether the user would lose changes to the invoice form by leaving the page.
    bool hasChanges() const;

    // Copies the inputs that the user has changed in the state `edited`.
    void keepEdits(const PackagesPageState& edited);

    // Returns the form with a validation result for every input.
    PackagesPageState validated() const;
    bool hasErrors() const;

    InvoiceData invoice() const;

    bool isForbidden = false; // the user is no administrator
    LoadProgress progress;
    PackageOverview overview;
    PackagePlanType::Type planType = PackagePlanType::Monthly; // the same for all packages
    bool wantInvoice = false;
    std::array<TextInput, InvoiceInput::count> inputs;
    InvoiceData stored; // as the service has it
    QString planOnItsWay; // the id of the plan that is being bought; may be empty
    bool hasPurchaseFailed = false;

    bool operator==(const PackagesPageState&) const = default;
};
