#include "feature/registration/presentation/confirm_code_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/ui/validation/validation.h"
#include "feature/registration/domain/account_failure.h"

using namespace std::chrono_literals;

ConfirmCodeCubit::ConfirmCodeCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_accounts(services().resolve<CompanyAccountRepository>())
    , m_clock(services().resolve<Clock>())
{
}

void ConfirmCodeCubit::changeCode(const QString& text)
{
    change([&](auto& next) { next.code = next.code.edited(text); });
}

void ConfirmCodeCubit::confirmCode()
{
    if (state().isBusy())
        return;
    change([](auto& next) { next.code = validateInputWith(next.code); });
    if (hasInputErrors(state().code))
        return;
    change([](auto& next) {
        next.isLoading = true; // until the next step replaces this one
        next.apiError = {};
    });
    confirm(state().code.value);
}

void ConfirmCodeCubit::fail(const ApiFailure& failure)
{
    const auto* refusal = failure.as<AccountFailure>();
    change([&](auto& next) {
        next.isLoading = false;
        if (refusal && refusal->kind == AccountFailure::AttemptsLeftFailure)
            next.code = next.code.validated(
                ValidationErrors{{FieldErrorKind::invalidCode, refusal->trialsLeft}});
        else
            next.apiError = failure;
    });
}

void ConfirmCodeCubit::resendCode()
{
    if (!state().resendActive || state().isBusy())
        return;
    change([](auto& next) {
        next.code = next.code.edited({});
        next.apiError = {};
        next.isProcessingCodeUpdate = true;
        next.resendActive = false;
    });
    deliver(settled(requestNewCode(), "Failed to send a new code"), this,
        [this](const ApiResult<>& result) {
            change([&](auto& next) {
                next.isProcessingCodeUpdate = false;
                next.resendActive = !result;
                next.apiError = ShownFailure::of(result);
            });
            if (result) {
                m_cooldown = m_clock->after(
                    5s, [this] { change([](auto& next) { next.resendActive = true; }); });
            }
        });
}

void ConfirmPhoneCubit::confirm(const QString& code)
{
    deliver(settled(m_accounts->confirmPhone(code, m_flow->authorizationToken()),
                "Failed to confirm the phone number"),
        this, [this](const ApiResult<>& result) {
            if (result)
                m_flow->advanceToEmailStep();
            else
                fail(result.error());
        });
}

static Task<ApiResult<>> withoutValue(Task<ApiResult<QString>> call)
{
    co_return (co_await call).withoutValue();
}

// Sends the same registration again, because the service then sends a new code. The first token
// stays valid.
Task<ApiResult<>> ConfirmPhoneCubit::requestNewCode()
{
    return withoutValue(m_accounts->createCompanyAccount(m_flow->request()));
}

void ConfirmEmailCubit::confirm(const QString& code)
{
    deliver(settled(m_accounts->confirmEmail(code, m_flow->authorizationToken()),
                "Failed to confirm the e-mail address"),
        this, [this](const ApiResult<quint32>& number) {
            if (number)
                m_flow->signInNewAccount(*number);
            else
                fail(number.error());
        });
}

Task<ApiResult<>> ConfirmEmailCubit::requestNewCode()
{
    return m_accounts->resendConfirmationEmail(m_flow->authorizationToken());
}
