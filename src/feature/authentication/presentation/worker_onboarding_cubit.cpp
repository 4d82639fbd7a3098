#include "feature/authentication/presentation/worker_onboarding_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"
#include "feature/authentication/domain/password_failure.h"

bool WorkerOnboardingState::canSave() const
{
    const bool hasConsents
        = !termsAcceptanceRequired || (termsConsent.value && privacyConsent.value);
    return !newPassword.value.isEmpty() && !repeatedPassword.value.isEmpty() && hasConsents
        && !isLoading();
}

bool WorkerOnboardingState::hasConsentErrors() const
{
    return termsAcceptanceRequired
        && (hasInputErrors(termsConsent) || hasInputErrors(privacyConsent));
}

bool WorkerOnboardingState::hasErrors() const
{
    return hasInputErrors(newPassword) || hasInputErrors(repeatedPassword) || hasConsentErrors();
}

WorkerOnboardingCubit::WorkerOnboardingCubit(QObject* parent)
    : EffectStateHolder({}, parent)
    , m_workers(services().resolve<CompanyWorkerRepository>())
    , m_signIn(services().build<SignInUseCase>())
    , m_authentication(services().resolve<AuthenticationService>())
{
}

void WorkerOnboardingCubit::startWorkerOnboarding(const QVariant& arguments)
{
    m_arguments = arguments.value<SetPasswordRouteArgs>();
    change([&](auto& next) { next.termsAcceptanceRequired = m_arguments.termsAcceptanceRequired; });
}

template <class Input, class Value>
void WorkerOnboardingCubit::changeInput(Input WorkerOnboardingState::* input, const Value& value)
{
    change([&](auto& next) {
        next.*input = (next.*input).edited(value);
        next.error = {};
    });
}

void WorkerOnboardingCubit::changeNewPassword(const QString& text)
{
    changeInput(&WorkerOnboardingState::newPassword, text);
}

void WorkerOnboardingCubit::changeRepeatedPassword(const QString& text)
{
    changeInput(&WorkerOnboardingState::repeatedPassword, text);
}

void WorkerOnboardingCubit::changeTermsConsent(bool isGiven)
{
    changeInput(&WorkerOnboardingState::termsConsent, isGiven);
}

void WorkerOnboardingCubit::changePrivacyConsent(bool isGiven)
{
    changeInput(&WorkerOnboardingState::privacyConsent, isGiven);
}

void WorkerOnboardingCubit::changeMarketingConsent(bool isGiven)
{
    changeInput(&WorkerOnboardingState::marketingConsent, isGiven);
}

void WorkerOnboardingCubit::submitWorkerOnboarding()
{
    if (state().isLoading())
        return;
    change([](auto& next) {
        next.newPassword = validateInput(next.newPassword, PasswordValidator());
        next.repeatedPassword
            = validateInput(next.repeatedPassword, MatchValueValidator{next.newPassword.value});
        next.termsConsent = validateConsentInput(next.termsConsent);
        next.privacyConsent = validateConsentInput(next.privacyConsent);
        next.error = {};
        next.status = next.hasErrors() ? DialogActionStatus::Error : DialogActionStatus::Processing;
    });
    if (!state().isLoading()) {
        Q_EMIT refused();
        return;
    }
    if (state().mayBeSaved)
        signIn();
    else
        savePassword();
}

Task<ApiResult<>> WorkerOnboardingCubit::sendPassword() const
{
    const QString& temporary = m_arguments.credentials.password;
    const QString& chosen = state().newPassword.value;
    if (!state().termsAcceptanceRequired)
        return m_workers->changePassword({m_arguments.qvNumber, temporary, chosen});
    return m_workers->acceptTerms({.qvNumber = m_arguments.qvNumber,
        .temporaryPassword = temporary,
        .newPassword = chosen,
        .termsAccepted = state().termsConsent.value && state().privacyConsent.value,
        .commercialTermsAccepted = state().marketingConsent.value});
}

void WorkerOnboardingCubit::savePassword()
{
    deliver(
        settled(sendPassword(), "Password reset failed"), this, [this](const ApiResult<>& result) {
            if (result)
                return signIn();
            const ApiFailure& failure = result.error();
            // A password that the service refused wasn't saved, so the user can choose another one.
            change([&](auto& next) {
                next.mayBeSaved = failure.mayHaveHappened && !failure.as<PasswordFailure>();
            });
            fail(failure);
        });
}

void WorkerOnboardingCubit::signIn()
{
    const SignInCredentials credentials{
        m_arguments.credentials.identity, state().newPassword.value};
    deliver(settled(m_signIn(credentials, m_arguments.choices)), this,
        [this, credentials](const ApiResult<>& result) {
            if (!result) // otherwise the signed-in window replaces this page
                handleSignInError(credentials, result.error());
        });
}

void WorkerOnboardingCubit::handleSignInError(
    const SignInCredentials& credentials, const ApiFailure& failure)
{
    if (state().mayBeSaved) {
        const auto* refusal = failure.as<SignInError>();
        if (!refusal)
            return fail(failure);
        change([](auto& next) { next.mayBeSaved = false; });
        if (refusal->kind == SignInError::InvalidPasswordError)
            return savePassword();
    }
    m_authentication->markSignedOut();
    emitEffect({credentials, m_arguments.choices, failure});
}

void WorkerOnboardingCubit::fail(const ApiFailure& failure)
{
    change([&](auto& next) {
        next.status = DialogActionStatus::Error;
        next.error = failure;
    });
}
