#pragma once

#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "core/ui/pages/user_attention.h"
#include "feature/packages/domain/package_service.h"

#include <QtQml/qqmlregistration.h>

// Checks whether the company has an account for another person. The state is true during the check
// and for one more second, so that a double click counts only once.
class AddPersonGateCubit : public StateHolder<bool> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool state READ state NOTIFY stateChanged)

public:
    explicit AddPersonGateCubit(QObject* parent = nullptr);

    Q_INVOKABLE void check();

Q_SIGNALS:
    void accountFound();
    void refused(const QString& message);

private:
    void end(const ApiResult<bool>& hasAccount);

    std::shared_ptr<PackageService> m_service;
    std::shared_ptr<Clock> m_clock;
    std::shared_ptr<UserAttention> m_user; // since the check began
    NewestRequest m_checks;
    Subscription m_timer; // the timeout of the check, then the pause after it
};
