/*
 * Drives the sign-in page through one state, whose `step` is empty for the form or holds a device
 * verification or an account migration. A submission goes to the current step. A refused sign-in
 * may open the next step or the set-password page, and a completed step signs in again with the
 * identity and password still in the state. Until the user acts, background work may fill in the
 * form or sign in by itself, so the user's edits and submissions stop it first.
 */
#include "feature/authentication/presentation/sign_in_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/platform/desktop/external_url_opener.h"
#include "core/platform/mobile_platform.h"
#include "core/platform/web_pages.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"
#include "feature/authentication/domain/sign_in_identity.h"
#include "feature/authentication/domain/sign_out_reason.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// Used by both locks: after a new code is requested, and after a refresh of the invitations has
// ended.
static constexpr auto lockTime = 5s;

SignInCubit::SignInCubit(QObject* parent)
    : EffectStateHolder({}, parent)
    , m_signIn(services().build<SignInUseCase>())
    , m_authentication(services().resolve<AuthenticationService>())
    , m_migration(services().resolve<AccountMigrationRepository>())
    , m_clock(services().resolve<Clock>())
{
    const auto announced = services().resolve<SignOutReasonHolder>();
    change([&](auto& next) {
        // Takes the reason out of the shared holder, so that a page created later doesn't show the
        // same sign-out again. `isTemporary` is reset below for the same reason.
        next.error = std::exchange(announced->reason, {});
        // Phones have no checkboxes: the user stays signed in until signing out.
        next.autoSignIn = isMobilePlatform() || m_signIn.settings->isAutoSignIn();
    });
    if (std::exchange(announced->isTemporary, false))
        m_repeatedSignIn.start();
    connect(&m_repeatedSignIn, &RepeatedSignIn::refused, this,
        [this](const ApiFailure& reason) { change([&](auto& next) { next.error = reason; }); });

    loadRemembered();
}

// Tries again every ten seconds while the keyring is locked.
void SignInCubit::loadRemembered()
{
    // The check fails once the user has used the form, so a late result can't overwrite what was
    // typed.
    const auto isWanted = m_remembered.begin();
    deliver(services().build<LoadRememberedCredentialsUseCase>()(), this,
        [this, isWanted](const auto& result) {
            if (!isWanted())
                return;
            if (!result) {
                change([&](auto& next) {
                    next.rememberMe = true;
                    // An error that is already shown, such as the reason for the sign-out, is kept
                    // instead of being covered by this one.
                    next.error = next.error.isShown() ? next.error : ShownFailure(result.error());
                });
                m_nextRead = m_clock->after(10s, [this] { loadRemembered(); });
                return;
            }
            change([&](auto& next) {
                if (next.rememberMe && next.error.template as<KeyStorageFailure>())
                    next.error = {}; // from an earlier attempt
                // A successful read may hold no credentials; then the inputs and the checkbox stay
                // as they are.
                if (const auto& remembered = *result) {
                    next.identity.value = remembered->identity.text;
                    next.password.value = remembered->password;
                    next.rememberMe = true;
                }
            });
        });
}

// Ends all three sources of background changes: the repeated sign-in, the result of a read that is
// still running, and the next scheduled read.
void SignInCubit::stopRepeatedSignIn()
{
    m_repeatedSignIn.stop();
    m_remembered.drop();
    m_nextRead = {};
}

void SignInCubit::resumeSignIn(const QVariant& attempt)
{
    stopRepeatedSignIn();
    // A QVariant that holds another type gives a default FailedSignIn.
    const auto failed = attempt.value<FailedSignIn>();
    change([&](auto& next) {
        next.identity.value = failed.credentials.identity.text;
        next.password.value = failed.credentials.password;
        next.rememberMe = failed.choices.rememberMe;
        next.autoSignIn = failed.choices.autoSignIn;
    });
    // Comes after the form is filled in, because the next step reads the password and the choices
    // from the state.
    handleSignInError(failed.failure);
}

template <class T, class Handler>
void SignInCubit::submit(Task<ApiResult<T>> call, Handler handler)
{
    change([](auto& next) {
        next.isLoading = true;
        next.error = {};
    });
    deliver(settled(std::move(call)), this, [this, handler](const ApiResult<T>& result) {
        // Cleared before the handler runs, because a handler may submit again or set the flag
        // itself. In the reverse order the flag would be false while the next call is still
        // running.
        change([](auto& next) { next.isLoading = false; });
        handler(result);
    });
}

template <class Step, class Edit>
void SignInCubit::changeStep(Edit edit)
{
    change([&](auto& next) {
        // Does nothing if another step is active, so a late reply or timer can't reopen a step
        // that was closed.
        if (auto* step = std::get_if<Step>(&next.step))
            edit(*step);
    });
}

void SignInCubit::changeSignInIdentity(const QString& text)
{
    stopRepeatedSignIn();
    change([&](auto& next) { next.identity = next.identity.edited(text); });
}

void SignInCubit::changeSignInPassword(const QString& text)
{
    stopRepeatedSignIn();
    change([&](auto& next) { next.password = next.password.edited(text); });
}

void SignInCubit::toggleRememberMe()
{
    stopRepeatedSignIn();
    change([](auto& next) { next.rememberMe = !next.rememberMe; });
}

void SignInCubit::toggleAutoSignIn()
{
    stopRepeatedSignIn();
    change([](auto& next) { next.autoSignIn = !next.autoSignIn; });
}

void SignInCubit::changeVerificationCode(const QString& text)
{
    changeStep<DeviceVerificationStep>([&](auto& step) { step.code = step.code.edited(text); });
}

void SignInCubit::selectMigrationInvitation(int row)
{
    const auto& shown = m_invitations.items();
    // With three invitations the rows 0 to 2 are accepted, while -1 and 3 are ignored.
    if (row < 0 || size_t(row) >= shown.size())
        return;
    changeStep<AccountMigrationStep>(
        [&](auto& step) { step.selectedInvitation = shown[size_t(row)].inviteId; });
}

int SignInCubit::selectedInvitation() const
{
    const auto& shown = m_invitations.items();
    const auto selected = state().migration().selectedInvitation;
    // Each id is wrapped in an optional for the comparison, so an empty selection matches none and
    // gives -1. With the ids 7 and 9 in the list and 9 selected, the row is 1.
    const auto found = std::ranges::find(
        shown, selected, [](const auto& item) { return std::optional(item.inviteId); });
    return found == shown.end() ? -1 : int(found - shown.begin());
}

void SignInCubit::submitSignInStep()
{
    // Allows one submission at a time. After a successful sign-in the flag stays set, so further
    // presses are ignored too.
    if (state().isLoading)
        return;
    stopRepeatedSignIn();
    if (state().isVerifyingDevice())
        submitVerificationCode();
    else if (state().isMigratingAccount())
        acceptSelectedInvitation();
    else
        submitSignIn();
}

// Also runs after a verified device or an accepted invitation, so the identity and password must
// stay in the state during those steps.
void SignInCubit::submitSignIn()
{
    change([](auto& next) {
        next.identity = validateInput(next.identity, RequiredTextValidator());
        next.password = validateInput(next.password, RequiredTextValidator());
        next.error = {};
    });
    if (hasInputErrors(state().identity) || hasInputErrors(state().password))
        return;

    const SignInCredentials credentials{
        signInIdentityFromText(state().identity.value), state().password.value};
    submit(m_signIn(credentials, {state().rememberMe, state().autoSignIn}),
        [this](const ApiResult<>& result) {
            if (result) // the page stays busy until the signed-in window replaces it
                change([](auto& next) { next.isLoading = true; });
            else
                handleSignInError(result.error());
        });
}

void SignInCubit::handleSignInError(const ApiFailure& failure)
{
    const auto* refusal = failure.as<SignInError>();
    if (!refusal || !refusal->asksForNextStep())
        return returnToForm(failure); // also closes a step that was completed
    switch (refusal->kind) {
    case SignInError::MigrationRequiredError:
        // The step must be set before the invitations are loaded, since the loading returns at
        // once if no migration is active.
        change(
            [&](auto& next) { next.step = AccountMigrationStep{.qvNumber = refusal->qvNumber}; });
        // With `false` the list can be refreshed as soon as this first load has ended, not five
        // seconds later.
        loadMigrationInvitations(false);
        return;
    case SignInError::DeviceVerificationRequiredError:
        change([&](auto& next) {
            next.step = DeviceVerificationStep{
                .qvNumber = refusal->qvNumber, .channel = refusal->channel};
        });
        return;
    // The other kinds that ask for a next step, among them the acceptance of the terms, continue
    // on the set-password page.
    default:
        openSetPassword(*refusal);
    }
}

void SignInCubit::openSetPassword(const SignInError& error)
{
    // Collected before the change below empties the inputs, since the arguments are built from
    // them.
    const SetPasswordRouteArgs arguments{.qvNumber = error.qvNumber,
        .termsAcceptanceRequired = error.kind == SignInError::TermsAcceptanceRequiredError,
        .choices = {state().rememberMe, state().autoSignIn},
        .credentials = {signInIdentityFromText(state().identity.value), state().password.value}};
    change([](auto& next) {
        next.identity = TextInput();
        next.password = TextInput();
        next.step = {};
    });
    emitEffect(arguments);
}

// Keeps the identity and password, so the user can submit the form again without typing them.
void SignInCubit::returnToForm(const ApiFailure& error)
{
    change([&](auto& next) {
        next.step = {};
        next.error = error;
    });
}

void SignInCubit::submitVerificationCode()
{
    changeStep<DeviceVerificationStep>(
        [](auto& step) { step.code = validateInputWith(step.code); });
    // Read after the validation, so that this copy includes the errors it found.
    const DeviceVerificationStep step = state().verification();
    if (hasInputErrors(step.code))
        return;

    submit(m_authentication->verifyDevice(step.qvNumber, step.code.value),
        [this](const ApiResult<>& result) {
            // The device is confirmed but the user isn't signed in yet, so the sign-in is repeated
            // with the same credentials.
            if (result)
                return submitSignIn();
            const ApiFailure& error = result.error();
            // A wrong code marks the input and keeps the step open for another try.
            if (error.is<SignInError>(SignInError::InvalidVerificationCodeError)) {
                return changeStep<DeviceVerificationStep>([](auto& current) {
                    current.code
                        = current.code.validated(ValidationErrors{FieldErrorKind::invalidCode});
                });
            }
            if (error.as<NoReplyFailure>()) // the code is still valid
                return change([](auto& next) { next.error = SessionStartException(); });
            if (error.is<SignInError>(SignInError::VerificationCodeLimitError))
                logInfo(u"Exceeded 2fa code limit, needs re-authentication"_s);
            // Closes the step for the remaining failures, the code limit included, so the user
            // starts again from the form.
            returnToForm(error);
        });
}

void SignInCubit::resendVerificationCode()
{
    const DeviceVerificationStep step = state().verification();
    // Both checks are needed: without an active verification, `verification()` returns a default
    // step, whose `canResendCode` is true.
    if (!state().isVerifyingDevice() || !step.canResendCode)
        return;

    change([](auto& next) { next.error = {}; });
    changeStep<DeviceVerificationStep>([](auto& current) {
        current.code = TextInput(); // the old code is no longer valid
        current.canResendCode = false;
    });
    // The five seconds count from the request, not from its reply.
    m_resendLock = m_clock->after(lockTime, [this] {
        changeStep<DeviceVerificationStep>([](auto& current) { current.canResendCode = true; });
    });

    // Doesn't go through `submit`, so `isLoading` stays unchanged and a code can be submitted
    // while the request runs.
    deliver(settled(m_authentication->resendDeviceCode(step.qvNumber), "Failed to send a new code"),
        this, [this](const ApiResult<>& result) {
            // The step may have been closed in the meantime, and then its failure must not appear
            // on the form.
            if (result || !state().isVerifyingDevice())
                return;
            const ApiFailure& error = result.error();
            // Only a sign-in error leaves the step open. An HTTP failure closes it and is shown
            // itself; anything else closes it with a general session error.
            if (error.as<SignInError>())
                change([&](auto& next) { next.error = error; });
            else if (error.as<HttpFailure>())
                returnToForm(error);
            else
                returnToForm(SessionStartException());
        });
}

void SignInCubit::loadMigrationInvitations(bool lockRefresh)
{
    const AccountMigrationStep step = state().migration();
    // As with the code, a default step would allow a refresh, so the active step is checked as
    // well.
    if (!state().isMigratingAccount() || !step.canRefreshInvitations)
        return;

    // An absent list marks the invitations as loading, and the disabled refresh keeps a second
    // load from starting meanwhile. The selection goes too, since the new list may lack that
    // invitation.
    changeStep<AccountMigrationStep>([](auto& current) {
        current.invitations = {};
        current.selectedInvitation = {};
        current.canRefreshInvitations = false;
    });
    m_invitations.setItems({});
    submit(m_migration->getMigrationInvitations(step.qvNumber, state().password.value),
        [this, lockRefresh](const ApiResult<QList<MigrationInvitation>>& result) {
            const auto unlock = [this] {
                changeStep<AccountMigrationStep>(
                    [](auto& current) { current.canRefreshInvitations = true; });
            };
            // A refresh from the page stays locked for five more seconds after the reply, whether
            // it succeeded or failed.
            if (lockRefresh)
                m_refreshLock = m_clock->after(lockTime, unlock);
            else
                unlock();
            showInvitations(result);
        });
}

template <class T>
static bool endsMigration(const ApiResult<T>& result)
{
    // Reads the error only from a failed result. A success, or a failure of another type, gives
    // false.
    const auto* failure = result ? nullptr : result.error().template as<AccountMigrationFailure>();
    return failure && failure->endsMigration();
}

void SignInCubit::showInvitations(const ApiResult<QList<MigrationInvitation>>& result)
{
    if (endsMigration(result))
        return returnToForm(result.error());
    // Another failure gives an empty list, not an absent one, so the step stops showing as loading
    // and the error appears beside it.
    const QList<MigrationInvitation> invitations = result.value_or(QList<MigrationInvitation>());
    m_invitations.setItems({invitations.begin(), invitations.end()});
    changeStep<AccountMigrationStep>([&](auto& step) { step.invitations = invitations; });
    change([&](auto& next) { next.error = ShownFailure::of(result); });
}

void SignInCubit::acceptSelectedInvitation()
{
    const AccountMigrationStep step = state().migration();
    // The selection is dereferenced below, so it must be present.
    if (!step.selectedInvitation)
        return;
    submit(m_migration->acceptMigrationInvitation(
               step.qvNumber, state().password.value, *step.selectedInvitation),
        [this](const ApiResult<>& result) {
            if (result)
                return submitSignIn();
            // A failure that doesn't end the migration leaves the step and its selection in place,
            // so the user can try again.
            if (endsMigration(result))
                returnToForm(result.error());
            else
                change([&](auto& next) { next.error = result.error(); });
        });
}

void SignInCubit::openProductPage()
{
    services().resolve<ExternalUrlOpener>()->openExternalUrl(productPage(u"/pl/produkt/"_s));
}
