#pragma once

#include "core/async/newest_answer.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/packages/domain/package_service.h"
#include "feature/packages/presentation/packages_page_state.h"

class PlansModel : public KeyedListModel<PackagePlan, &PackagePlan::id> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

// Shows administrators their company's package, and sells them another.
class PackagesCubit : public StateHolder<PackagesPageState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PackagesPageState state READ state NOTIFY stateChanged)
    // Lists, so that their cards stay as they are while the rest changes.
    Q_PROPERTY(QAbstractItemModel* currentPlan READ currentPlan CONSTANT)
    Q_PROPERTY(QAbstractItemModel* otherPlans READ otherPlans CONSTANT)

public:
    explicit PackagesCubit(QObject* parent = nullptr);

    QAbstractItemModel* currentPlan() { return &m_currentPlan; }
    QAbstractItemModel* otherPlans() { return &m_otherPlans; }

    // After a failure.
    Q_INVOKABLE void retry();

    // While a package is on its way to the browser these change nothing.
    Q_INVOKABLE void togglePlanType();
    Q_INVOKABLE void toggleWantInvoice();
    Q_INVOKABLE void changeInput(InvoiceInput::Name input, const QString& text);
    Q_INVOKABLE void submitCompanyBillingForm(const PackagePlan& plan);

Q_SIGNALS:
    // Some fields have errors: nothing was sent.
    void refused();

    // The browser shows the page for the payment.
    void purchaseStarted();

private:
    void load();
    void show(const CompanyPackage& subscription);
    void showFailure(const ApiFailure& failure);

    // Then one more at a time: they take long to build, and stand below what is seen first.
    void showOtherPlans(qsizetype count);
    bool takesInput() const { return state().progress.isLoaded() && !state().isBusy(); }

    std::shared_ptr<PackageService> m_service;
    std::shared_ptr<OwnOrganization> m_own;
    std::shared_ptr<Clock> m_clock;
    PlansModel m_currentPlan; // one row
    PlansModel m_otherPlans;
    NewestAnswer m_loads;
    bool m_isAdmin = false;
    Subscription m_rights;
    Subscription m_payments;
    Subscription m_morePlans;
};
