#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/validation/input_value.h"
#include "feature/authentication/domain/company_worker.h"
#include "feature/authentication/domain/failed_sign_in.h"
#include "feature/authentication/presentation/set_password_route_args.h"

struct WorkerOnboardingState {
    Q_GADGET
    QML_VALUE_TYPE(workerOnboardingState)
    Q_PROPERTY(TextInput newPassword MEMBER newPassword)
    Q_PROPERTY(TextInput repeatedPassword MEMBER repeatedPassword)
    Q_PROPERTY(BoolInput termsConsent MEMBER termsConsent)
    Q_PROPERTY(BoolInput privacyConsent MEMBER privacyConsent)
    Q_PROPERTY(BoolInput marketingConsent MEMBER marketingConsent)
    Q_PROPERTY(bool termsAcceptanceRequired MEMBER termsAcceptanceRequired)
    Q_PROPERTY(bool mayBeSaved MEMBER mayBeSaved)
    Q_PROPERTY(ShownFailure error MEMBER error)
    Q_PROPERTY(bool isLoading READ isLoading)
    Q_PROPERTY(bool canSave READ canSave)
    Q_PROPERTY(bool hasConsentErrors READ hasConsentErrors)

public:
    bool isLoading() const { return status == DialogActionStatus::Processing; }
    bool canSave() const;
    bool hasConsentErrors() const;
    bool hasErrors() const;

    TextInput newPassword;
    TextInput repeatedPassword;
    BoolInput termsConsent;
    BoolInput privacyConsent;
    BoolInput marketingConsent = InputValue<bool>::optional();
    bool termsAcceptanceRequired = false;
    bool mayBeSaved = false; // the reply was lost, so the new password may already be valid
    DialogActionStatus::Type status = DialogActionStatus::None;
    ShownFailure error;

    bool operator==(const WorkerOnboardingState&) const = default;
};

// A worker's first sign-in: the worker chooses a password and, if necessary, accepts the terms. The
// state contains passwords, so it is never printed or logged.
class WorkerOnboardingCubit : public EffectStateHolder<WorkerOnboardingState, FailedSignIn> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(WorkerOnboardingState state READ state NOTIFY stateChanged)

public:
    explicit WorkerOnboardingCubit(QObject* parent = nullptr);

    // `arguments` are SetPasswordRouteArgs.
    Q_INVOKABLE void startWorkerOnboarding(const QVariant& arguments);

    Q_INVOKABLE void changeNewPassword(const QString& text);
    Q_INVOKABLE void changeRepeatedPassword(const QString& text);
    Q_INVOKABLE void changeTermsConsent(bool isGiven);
    Q_INVOKABLE void changePrivacyConsent(bool isGiven);
    Q_INVOKABLE void changeMarketingConsent(bool isGiven);
    Q_INVOKABLE void submitWorkerOnboarding();

Q_SIGNALS:
    void refused(); // some inputs are invalid, and may be scrolled out of view

private:
    template <class Input, class Value>
    void changeInput(Input WorkerOnboardingState::* input, const Value& value);
    Task<ApiResult<>> sendPassword() const;
    void savePassword();
    void signIn();
    void handleSignInError(const SignInCredentials& credentials, const ApiFailure& failure);
    void fail(const ApiFailure& failure);

    std::shared_ptr<CompanyWorkerRepository> m_workers;
    SignInUseCase m_signIn;
    std::shared_ptr<AuthenticationService> m_authentication;
    SetPasswordRouteArgs m_arguments;
};
