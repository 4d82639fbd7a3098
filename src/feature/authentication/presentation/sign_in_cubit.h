#pragma once

#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/authentication/domain/account_migration.h"
#include "feature/authentication/domain/failed_sign_in.h"
#include "feature/authentication/presentation/repeated_sign_in.h"
#include "feature/authentication/presentation/set_password_route_args.h"
#include "feature/authentication/presentation/sign_in_state.h"

#include "core/async/clock.h"

#include <QtQml/qqmlregistration.h>

using MigrationInvitationsModel
    = KeyedListModel<MigrationInvitation, &MigrationInvitation::inviteId>;

// The sign-in page: its form, and the further steps that the server may ask for. The state contains
// passwords and codes, so it is never printed or logged.
class SignInCubit : public EffectStateHolder<SignInFormState, SetPasswordRouteArgs> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(SignInFormState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* invitations READ invitations CONSTANT)
    Q_PROPERTY(int selectedInvitation READ selectedInvitation NOTIFY stateChanged)

public:
    explicit SignInCubit(QObject* parent = nullptr);

    QAbstractItemModel* invitations() { return &m_invitations; }
    int selectedInvitation() const; // the row, or -1

    // `attempt` is a FailedSignIn.
    Q_INVOKABLE void resumeSignIn(const QVariant& attempt);

    Q_INVOKABLE void changeSignInIdentity(const QString& text);
    Q_INVOKABLE void changeSignInPassword(const QString& text);
    Q_INVOKABLE void toggleRememberMe();
    Q_INVOKABLE void toggleAutoSignIn();
    Q_INVOKABLE void changeVerificationCode(const QString& text);
    Q_INVOKABLE void selectMigrationInvitation(int row);

    Q_INVOKABLE void submitSignInStep();
    Q_INVOKABLE void resendVerificationCode();
    Q_INVOKABLE void loadMigrationInvitations(bool lockRefresh = true);

    Q_INVOKABLE void openProductPage();

    // Called when the user begins to use the form, or opens another page.
    Q_INVOKABLE void stopRepeatedSignIn();

private:
    void loadRemembered();

    // Sets `isLoading` until the call has ended, then passes the result to the handler.
    template <class T, class Handler>
    void submit(Task<ApiResult<T>> call, Handler handler);

    template <class Step, class Edit>
    void changeStep(Edit edit);

    void submitSignIn();
    void submitVerificationCode();
    void acceptSelectedInvitation();
    void handleSignInError(const ApiFailure& failure);
    void openSetPassword(const SignInError& error);
    void showInvitations(const ApiResult<QList<MigrationInvitation>>& result);
    void returnToForm(const ApiFailure& error);

    SignInUseCase m_signIn;
    std::shared_ptr<AuthenticationService> m_authentication;
    std::shared_ptr<AccountMigrationRepository> m_migration;
    std::shared_ptr<Clock> m_clock;

    RepeatedSignIn m_repeatedSignIn{this};
    NewestRequest m_remembered; // dropped once the user uses the form
    Subscription m_nextRead;
    MigrationInvitationsModel m_invitations;
    Subscription m_resendLock;
    Subscription m_refreshLock;
};
