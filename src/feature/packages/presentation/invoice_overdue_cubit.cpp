/*
 * Loads the package overview when the first scheme arrives and again after a successful payment.
 * Both paths use load(), where a reply only counts if no newer load has begun.
 */
#include "feature/packages/presentation/invoice_overdue_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

InvoiceOverdueCubit::InvoiceOverdueCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_service(services().resolve<PackageService>())
{
    m_scheme = services().resolve<OrganizationSchemeStore>()->scheme.subscribe(
        [this](const std::optional<OrganizationScheme>& scheme) {
            // The flag is only touched when a scheme is present, so an empty value doesn't use up
            // the single load. Later schemes find it true.
            if (scheme && !std::exchange(m_hasScheme, true))
                load();
        });
    m_payments = m_service->outcomes.subscribe([this](PaymentStatus outcome) {
        if (outcome == PaymentStatus::succeeded)
            load();
    });
}

void InvoiceOverdueCubit::load()
{
    deliver(settled(m_service->loadPackageOverview(), "Failed to get the company's package"), this,
        [this, isNewest = m_loads.begin()](const ApiResult<PackageOverview>& overview) {
            // A failed reply changes nothing, so after a payment the earlier overview stays
            // visible.
            if (isNewest() && overview)
                emit(*overview);
        });
}
