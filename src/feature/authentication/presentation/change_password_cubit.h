#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/input_value.h"
#include "feature/authentication/domain/change_password_use_case.h"

struct ChangePasswordFormState {
    Q_GADGET
    QML_VALUE_TYPE(changePasswordFormState)
    Q_PROPERTY(TextInput currentPassword MEMBER currentPassword)
    Q_PROPERTY(TextInput newPassword MEMBER newPassword)
    Q_PROPERTY(TextInput repeatPassword MEMBER repeatPassword)
    Q_PROPERTY(ShownFailure error MEMBER error)
    Q_PROPERTY(DialogActionStatus::Type status MEMBER status)

public:
    TextInput currentPassword;
    TextInput newPassword;
    TextInput repeatPassword;
    ShownFailure error;
    DialogActionStatus::Type status = DialogActionStatus::None;

    bool operator==(const ChangePasswordFormState&) const = default;
};

// The form in which the signed-in user changes the password. The state contains passwords, so it is
// never printed or logged.
class ChangePasswordCubit : public StateHolder<ChangePasswordFormState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ChangePasswordFormState state READ state NOTIFY stateChanged)

public:
    explicit ChangePasswordCubit(QObject* parent = nullptr);

    Q_INVOKABLE void changeCurrentPassword(const QString& text);
    Q_INVOKABLE void changeNewPassword(const QString& text);
    Q_INVOKABLE void changeRepeatPassword(const QString& text);
    Q_INVOKABLE void submitPasswordChange();

Q_SIGNALS:
    void refused(); // some inputs are invalid, and may be scrolled out of view

private:
    void changeInput(TextInput ChangePasswordFormState::* input, const QString& text);

    ChangePasswordUseCase m_changePassword;
};
