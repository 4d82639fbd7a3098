#pragma once

#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/packages/domain/package_service.h"
#include "feature/packages/presentation/packages_page_state.h"

class PlansModel : public KeyedListModel<PackagePlan, &PackagePlan::id> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

// Shows administrators their company's package, and lets them buy another one.
class PackagesCubit : public StateHolder<PackagesPageState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PackagesPageState state READ state NOTIFY stateChanged)
    // List models, so that the cards aren't created again when the rest of the state changes.
    Q_PROPERTY(QAbstractItemModel* currentPlan READ currentPlan CONSTANT)
    Q_PROPERTY(QAbstractItemModel* otherPlans READ otherPlans CONSTANT)

public:
    explicit PackagesCubit(QObject* parent = nullptr);

    QAbstractItemModel* currentPlan() { return &m_currentPlan; }
    QAbstractItemModel* otherPlans() { return &m_otherPlans; }

    // Loads the package again after a failure.
    Q_INVOKABLE void retry();

    // These do nothing while a purchase is being sent.
    Q_INVOKABLE void togglePlanType();
    Q_INVOKABLE void toggleWantInvoice();
    Q_INVOKABLE void changeInput(InvoiceInput::Name input, const QString& text);
    Q_INVOKABLE void submitCompanyBillingForm(const PackagePlan& plan);

Q_SIGNALS:
    // Some inputs are invalid, so nothing was sent.
    void refused();

    // The browser shows the page for the payment.
    void purchaseStarted();

private:
    void load();
    void show(const CompanyPackage& subscription);
    void showFailure(const ApiFailure& failure);

    // Shows the first `count` plans and then adds the remaining plans one by one, because their
    // cards take long to create and are out of view at first.
    void showOtherPlans(qsizetype count);
    bool acceptsInput() const { return state().progress.isLoaded() && !state().isBusy(); }

    std::shared_ptr<PackageService> m_service;
    std::shared_ptr<OwnOrganization> m_own;
    std::shared_ptr<Clock> m_clock;
    PlansModel m_currentPlan; // one row
    PlansModel m_otherPlans;
    NewestRequest m_loads;
    bool m_isAdmin = false;
    Subscription m_rights;
    Subscription m_payments;
    Subscription m_morePlans;
};
