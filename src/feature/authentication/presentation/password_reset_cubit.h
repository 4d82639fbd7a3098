/*
 * Holds the state of the password reset page and declares the object that changes it. A single
 * status drives the page: loading and sent are both derived from it, so they can't be true
 * together. The page passes on the edited address, submits it and follows the outcome through
 * `stateChanged`.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/input_value.h"
#include "feature/authentication/domain/company_worker.h"

struct PasswordResetState {
    Q_GADGET
    QML_VALUE_TYPE(passwordResetState)
    Q_PROPERTY(TextInput email MEMBER email)
    Q_PROPERTY(ShownFailure error MEMBER error)
    Q_PROPERTY(bool isLoading READ isLoading)
    Q_PROPERTY(bool isSent READ isSent)
    Q_PROPERTY(bool canSendPasswordReset READ canSendPasswordReset)

public:
    bool isLoading() const { return status == DialogActionStatus::Processing; }
    bool isSent() const { return status == DialogActionStatus::Successful; }
    // The format of the address isn't checked here: `abc` gives true, and only the submission
    // validates it.
    bool canSendPasswordReset() const { return !email.value.isEmpty() && !isLoading(); }

    TextInput email;
    ShownFailure error;
    DialogActionStatus::Type status = DialogActionStatus::None;

    bool operator==(const PasswordResetState&) const = default;
};

// Requests a temporary password. For an unknown address it also shows a success, so that the page
// doesn't reveal which addresses have accounts.
class PasswordResetCubit : public StateHolder<PasswordResetState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PasswordResetState state READ state NOTIFY stateChanged)

public:
    explicit PasswordResetCubit(QObject* parent = nullptr);

    Q_INVOKABLE void changeResetEmail(const QString& text);
    Q_INVOKABLE void submitPasswordReset();

private:
    std::shared_ptr<CompanyWorkerRepository> m_workers;
};
