/*
 * Runs the change-password form. Each edit replaces one input in the state and clears the shown
 * error; a submission validates all three inputs and then sends the current and the new password.
 * The status guards the request: it becomes Processing before the call, and Successful or Error
 * once the result arrives.
 */
#include "feature/authentication/presentation/change_password_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

ChangePasswordCubit::ChangePasswordCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_changePassword(services().build<ChangePasswordUseCase>())
{
}

// The pointer to member selects the input to edit, so the three public methods share one path.
void ChangePasswordCubit::changeInput(
    TextInput ChangePasswordFormState::* input, const QString& text)
{
    change([&](auto& next) {
        next.*input = (next.*input).edited(text);
        next.error = {};
    });
}

void ChangePasswordCubit::changeCurrentPassword(const QString& text)
{
    changeInput(&ChangePasswordFormState::currentPassword, text);
}

void ChangePasswordCubit::changeNewPassword(const QString& text)
{
    changeInput(&ChangePasswordFormState::newPassword, text);
}

void ChangePasswordCubit::changeRepeatPassword(const QString& text)
{
    changeInput(&ChangePasswordFormState::repeatPassword, text);
}

void ChangePasswordCubit::submitPasswordChange()
{
    using enum DialogActionStatus::Type;
    if (state().status == Processing || state().status == Successful)
        return;
    change([](auto& next) {
        next.currentPassword = validateInputWith(next.currentPassword);
        next.newPassword = validateInput(next.newPassword, PasswordValidator());
        // Compares with the new password in the same change: for `abc` and `abd` the repeated
        // input gets an error and nothing is sent.
        next.repeatPassword
            = validateInput(next.repeatPassword, MatchValueValidator{next.newPassword.value});
    });
    if (hasInputErrors(state().currentPassword) || hasInputErrors(state().newPassword)
        || hasInputErrors(state().repeatPassword)) {
        Q_EMIT refused();
        return;
    }

    // Set before the call starts, so that a second submission finds Processing and returns.
    change([](auto& next) { next.status = Processing; });
    deliver(settled(m_changePassword(state().currentPassword.value, state().newPassword.value),
                "Error during changing password"),
        this, [this](const ApiResult<>& result) {
            change([&](auto& next) {
                next.error = ShownFailure::of(result);
                next.status = result ? Successful : Error;
            });
        });
}
