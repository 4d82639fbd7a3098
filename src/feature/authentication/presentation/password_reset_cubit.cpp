/*
 * Runs the password reset form: it validates the address, asks the repository to recover the
 * password and turns the reply into the status that the page shows. An edit clears the error but
 * not the status, so after a success this object sends no further request.
 */
#include "feature/authentication/presentation/password_reset_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"
#include "feature/authentication/domain/password_failure.h"

using namespace Qt::StringLiterals;

PasswordResetCubit::PasswordResetCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_workers(services().resolve<CompanyWorkerRepository>())
{
}

void PasswordResetCubit::changeResetEmail(const QString& text)
{
    change([&](auto& next) {
        next.email = next.email.edited(text);
        next.error = {};
    });
}

void PasswordResetCubit::submitPasswordReset()
{
    if (state().isLoading() || state().isSent())
        return;
    // The earlier error disappears even if the address turns out to be invalid and nothing is
    // sent.
    change([](auto& next) {
        next.email = validateInput(next.email, EmailAddressValidator());
        next.error = {};
    });
    if (hasInputErrors(state().email))
        return;

    change([](auto& next) { next.status = DialogActionStatus::Processing; });
    deliver(settled(m_workers->recoverPassword(state().email.value)), this,
        [this](const ApiResult<>& result) {
            const ShownFailure error = ShownFailure::of(result);
            // Decided before the logging below, so an unknown address leaves neither an error nor
            // a log entry.
            if (result
                || error.is<PasswordFailure>(PasswordFailure::PasswordRecoveryNotFoundFailure))
                return change([](auto& next) { next.status = DialogActionStatus::Successful; });
            logError(u"Password reset failed"_s, *result.error().error);
            change([&](auto& next) {
                next.status = DialogActionStatus::Error;
                next.error = error;
            });
        });
}
