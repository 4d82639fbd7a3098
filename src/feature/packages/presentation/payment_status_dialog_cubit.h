/*
 * Translates the payment status of the service into the number that the dialog reads as its state.
 * It starts as Processing and follows the latest succeeded or failed status, in either order.
 */
#pragma once

#include "core/di/service_container.h"
#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "feature/packages/domain/package_service.h"

// The progress of the last purchase, as a DialogActionStatus. A success may still follow a failure.
class PaymentStatusDialogCubit : public StateHolder<int> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int state READ state NOTIFY stateChanged)

public:
    explicit PaymentStatusDialogCubit(QObject* parent = nullptr)
        : StateHolder(DialogActionStatus::Processing, parent)
    {
        m_status = services().resolve<PackageService>()->paymentStatus.subscribe(
            [this](std::optional<PaymentStatus> status) {
                // An empty optional equals neither value, so the state stays as it is while there
                // is no status.
                if (status == PaymentStatus::succeeded)
                    emit(DialogActionStatus::Successful);
                else if (status == PaymentStatus::failed)
                    emit(DialogActionStatus::Error);
            });
    }

private:
    // Kept as a member because the callback uses this object and must not outlive it.
    Subscription m_status;
};
