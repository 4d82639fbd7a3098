/*
 * Keeps the page's state in step with the user's rights, the company's package and the user's
 * input. Gaining administrator rights, a successful payment and retry() lead to load(), whose
 * newest reply ends in show() or showFailure(). The input methods change the state only while
 * acceptsInput() holds. A purchase sets planOnItsWay, which blocks them until its reply has been
 * handled.
 */
#include "feature/packages/presentation/packages_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

using namespace std::chrono_literals;

PackagesCubit::PackagesCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_service(services().resolve<PackageService>())
    , m_own(services().resolve<OwnOrganization>())
    , m_clock(services().resolve<Clock>())
{
    m_rights = m_own->organization.subscribe([this](const std::optional<UserOrganization>& own) {
        if (!own)
            return; // the page shows that it is loading
        change([&](auto& next) { next.isForbidden = !own->isAdmin; });
        // The exchange stores the new value each time, but only a change from false to true loads.
        // Repeated updates for an administrator load nothing, while losing the rights and getting
        // them back loads again.
        if (!std::exchange(m_isAdmin, own->isAdmin) && own->isAdmin)
            load();
    });
    m_payments = m_service->outcomes.subscribe([this](PaymentStatus outcome) {
        if (outcome == PaymentStatus::succeeded)
            load();
    });
}

void PackagesCubit::load()
{
    deliver(settled(m_service->loadPackage()), this,
        [this, isNewest = m_loads.begin()](const ApiResult<CompanyPackage>& package) {
            if (isNewest())
                package ? show(*package) : showFailure(package.error());
        });
}

void PackagesCubit::showFailure(const ApiFailure& failure)
{
    logError(QStringLiteral("The company's package can't be loaded"), *failure.error);
    change([](auto& next) { next.progress.end(false); });
    const auto* refusal = failure.as<HttpFailure>();
    if (refusal && refusal->statusCode == 403)
        // If the user is no longer an administrator, this call updates all views.
        std::ignore = m_own->isStillAdministrator();
}

void PackagesCubit::show(const CompanyPackage& package)
{
    const auto& [overview, invoice] = package;
    m_currentPlan.setItems({overview.currentPlan});
    PackagesPageState next(overview, invoice);
    // The edits are found by comparing the old state with its own stored invoice, so this must
    // happen before emit() replaces that state.
    next.keepEdits(state());
    next.isForbidden = state().isForbidden;
    next.planOnItsWay = state().planOnItsWay;
    emit(next);
    // Begins with the number of cards already there, so a reload doesn't build them up from
    // nothing. On the first load the count is 0: with three plans, the list grows to 1, 2 and 3 at
    // steps of 10 ms, and then no timer is started.
    showOtherPlans(m_otherPlans.rowCount());
}

void PackagesCubit::showOtherPlans(qsizetype count)
{
    // After a reload there may be fewer plans than rows, and first() must not be asked for more
    // than exist.
    const auto plans
        = state().overview.otherPlans.first(std::min(count, state().overview.otherPlans.size()));
    m_otherPlans.setItems({plans.begin(), plans.end()});
    // Drops a step that is still waiting from an earlier call, so that two series don't add plans
    // side by side.
    m_morePlans = {};
    if (count < state().overview.otherPlans.size())
        m_morePlans = m_clock->after(10ms, [=, this] { showOtherPlans(count + 1); });
}

void PackagesCubit::retry()
{
    // Only a failed load can be repeated, and a second click during the retry sends no further
    // request.
    if (!state().progress.hasFailed() || state().progress.isRetrying())
        return;
    change([](auto& next) { next.progress.retry(); });
    load();
}

void PackagesCubit::togglePlanType()
{
    if (!acceptsInput())
        return;
    change([](auto& next) {
        const bool isMonthly = next.planType == PackagePlanType::Monthly;
        next.planType = isMonthly ? PackagePlanType::Yearly : PackagePlanType::Monthly;
    });
}

void PackagesCubit::toggleWantInvoice()
{
    if (acceptsInput())
        change([](auto& next) { next.wantInvoice = !next.wantInvoice; });
}

void PackagesCubit::changeInput(InvoiceInput::Name input, const QString& text)
{
    if (acceptsInput())
        change([&](auto& next) { next.inputs[input] = next.inputs[input].edited(text); });
}

void PackagesCubit::submitCompanyBillingForm(const PackagePlan& plan)
{
    if (!acceptsInput())
        return;
    // Marks the plan as on its way only if the form may be sent, so isBusy() afterwards tells
    // whether to go on. Without an invoice, the inputs aren't validated and errors left from an
    // earlier attempt don't count.
    change([&](auto& next) {
        next.hasPurchaseFailed = false;
        if (next.wantInvoice)
            next = next.validated();
        if (!next.wantInvoice || !next.hasErrors())
            next.planOnItsWay = plan.id;
    });
    if (!state().isBusy()) {
        Q_EMIT refused();
        return;
    }
    // A copy of what is sent, because a reload may replace the state before the reply arrives.
    const InvoiceData invoice = state().invoice();
    deliver(m_service->purchasePackage(state().overview, plan, state().planType, invoice), this,
        [=, this](const ApiResult<>& result) {
            change([&](auto& next) {
                // After a success, the sent invoice becomes the base for hasChanges() and
                // keepEdits(), so the sent inputs no longer count as edits. If no invoice was
                // wanted, only the flag changes and the other stored fields keep their values.
                if (result && invoice.wantInvoice)
                    next.stored = invoice;
                else if (result)
                    next.stored.wantInvoice = false;
                next.hasPurchaseFailed = !result;
            });
            if (result)
                Q_EMIT purchaseStarted();
            // Later, because the dialog for the payment isn't open yet: until then, another click
            // would buy the package again.
            QMetaObject::invokeMethod(
                this, [this] { change([](auto& next) { next.planOnItsWay.clear(); }); },
                Qt::QueuedConnection);
        });
}
