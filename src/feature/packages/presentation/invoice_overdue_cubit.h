#pragma once

#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "feature/packages/domain/package_service.h"

#include <QtQml/qqmlregistration.h>

// The company's package, for pages that show the organization's scheme and only say when the
// invoice is overdue. It is loaded once the scheme is available. If that fails, the package counts
// as paid.
class InvoiceOverdueCubit : public StateHolder<PackageOverview> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PackageOverview state READ state NOTIFY stateChanged)

public:
    explicit InvoiceOverdueCubit(QObject* parent = nullptr);

private:
    void load();

    std::shared_ptr<PackageService> m_service;
    NewestRequest m_loads;
    bool m_hasScheme = false;
    Subscription m_scheme;
    Subscription m_payments;
};
