#pragma once

#include "core/async/newest_answer.h"
#include "core/state/state_holder.h"
#include "feature/packages/domain/package_service.h"

#include <QtQml/qqmlregistration.h>

// The company's package, for pages that show the company's scheme and only say when it isn't paid.
// It is asked for once the scheme is there. What can't be loaded counts as paid.
class InvoiceOverdueCubit : public StateHolder<PackageOverview> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PackageOverview state READ state NOTIFY stateChanged)

public:
    explicit InvoiceOverdueCubit(QObject* parent = nullptr);

private:
    void load();

    std::shared_ptr<PackageService> m_service;
    NewestAnswer m_loads;
    bool m_hasScheme = false;
    Subscription m_scheme;
    Subscription m_payments;
};
