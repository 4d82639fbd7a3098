#include "core/database/session/session_database.h"
#include "core/messaging/forced_sign_out.h"
#include "core/ui/forms/error_messages.h"
#include "fakes/signed_out_services.h"
#include "feature/authentication/domain/sign_in_identity.h"
#include "feature/authentication/domain/sign_out_use_case.h"
#include "feature/authentication/domain/startup_sign_in_use_case.h"
#include "feature/authentication/infrastructure/credentials_store.h"
#include "feature/authentication/infrastructure/stored_credentials.h"
#include "feature/authentication/presentation/sign_in_cubit.h"

#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using Reason = QVLoginFailureReason;

static const SignInCredentials credentials{{SignInIdentityType::numerical, u"12345"_s}, u"pass"_s};

static HttpReply errorReply(int status)
{
    return {.status = 400,
        .body = R"({"result": {"status": %1}})"_ba.replace("%1", QByteArray::number(status))};
}

class SignInTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_services.emplace();
        m_client = m_services->client;
        m_http = m_services->http;
        m_preferences = m_services->preferences;
        m_secrets = m_services->secrets;
        m_clock = m_services->clock;
        m_mail = m_services->pages;
    }

    void cleanup() { m_services.reset(); }

    void parsesNumbersAndAddresses_data()
    {
        QTest::addColumn<QString>("text");
        QTest::addColumn<SignInIdentityType>("type");
        QTest::addColumn<QString>("identity");
        QTest::newRow("number") << u"12345678"_s << SignInIdentityType::numerical << u"12345678"_s;
        QTest::newRow("pasted") << u" 12345 \n"_s << SignInIdentityType::numerical << u"12345"_s;
        QTest::newRow("email") << u"ala@firma.pl"_s << SignInIdentityType::alphanumerical
                               << u"ala@firma.pl"_s;
        QTest::newRow("neither") << u"12ab"_s << SignInIdentityType::alphanumerical << u"12ab"_s;
    }

    void parsesNumbersAndAddresses()
    {
        QFETCH(QString, text);
        QFETCH(SignInIdentityType, type);
        QFETCH(QString, identity);
        QCOMPARE(signInIdentityFromText(text), (SignInIdentity{type, identity}));
    }

    void aRefusalIsShownOrAsksForAStep_data()
    {
        QTest::addColumn<Reason>("reason");
        QTest::addColumn<std::optional<quint32>>("number");
        QTest::addColumn<QString>("shown");
        using enum Reason;
        const auto row
            = [](const char* name, Reason reason, std::optional<quint32> number,
                  const QString& shown) { QTest::newRow(name) << reason << number << shown; };
        row("password", loginFailedReasonPassword, {}, u"The login data provided is incorrect."_s);
        row("blocked", loginFailedReasonVirdanAccountBlocked, {},
            u"Your QV account has been blocked due to the expiration of the Orvo subscription. Contact the Orvo administrator in your organization"_s);
        row("token", loginFailedReasonToken, {}, u"Failed to log in. Please try again later."_s);
        row("a step without a number", loginFailedReasonNeedVerification, {},
            u"Failed to log in. Please try again later."_s);
        row("a step", loginFailedReasonNeedVerification, 12345, QString());
    }

    void aRefusalIsShownOrAsksForAStep()
    {
        QFETCH(Reason, reason);
        QFETCH(std::optional<quint32>, number);
        QFETCH(QString, shown);
        m_client->signInResult = LoginRefused(reason, number);

        SignInCubit cubit;
        submitForm(cubit);
        QCOMPARE(errorMessageFor(cubit.state().error), shown);
        QCOMPARE(cubit.state().isVerifyingDevice(), shown.isEmpty());
        QVERIFY(!cubit.state().isLoading);
    }

    void blankFieldsAreNotSent()
    {
        SignInCubit cubit;
        cubit.changeSignInIdentity(u"  "_s);
        cubit.changeSignInPassword(u"pass"_s);
        cubit.submitSignInStep();
        QCOMPARE(cubit.state().identity.errors(), QList<FieldError>{FieldErrorKind::required});
        QVERIFY(m_client->signIns.empty());
    }

    void theCredentialsAreStoredIfTheUserWants_data()
    {
        QTest::addColumn<bool>("rememberMe");
        QTest::addColumn<bool>("autoSignIn");
        QTest::newRow("neither") << false << false;
        QTest::newRow("remember") << true << false;
        QTest::newRow("automatic") << false << true;
    }

    void theCredentialsAreStoredIfTheUserWants()
    {
        QFETCH(bool, rememberMe);
        QFETCH(bool, autoSignIn);
        {
            SignInCubit cubit;
            if (rememberMe)
                cubit.toggleRememberMe();
            if (autoSignIn)
                cubit.toggleAutoSignIn();
            submitForm(cubit);
        }
        QCOMPARE(m_secrets->secrets.contains(u"qv_credentials"_s), rememberMe || autoSignIn);
        QCOMPARE(m_preferences->values.value(u"qv_auto_sign_in"_s).toBool(), autoSignIn);
        QCOMPARE(SignInCubit().state().identity.value, rememberMe ? u"12345"_s : QString());

        std::optional<bool> isTicked; // on the page that opens after the sign-out
        const auto page = m_client->authState.subscribe([&](QVAuthState state) {
            if (state == QVAuthState::signedOut)
                isTicked = SignInCubit().state().autoSignIn;
        });
        std::ignore = services().build<SignOutUseCase>()();
        QCOMPARE(isTicked, false);
        QVERIFY(!m_services->push->registered);
        QCOMPARE(m_secrets->secrets.contains(u"qv_credentials"_s), rememberMe);
        QVERIFY(!m_preferences->values.value(u"qv_auto_sign_in"_s).toBool());
    }

    // The refusal may be temporary, such as that of a blocked account.
    void aRefusalLeavesTheCredentials()
    {
        const QString stored = storedCredentialsToJson(credentials);
        QCOMPARE(storedCredentialsFromJson(stored), credentials);
        m_secrets->secrets.insert(u"qv_credentials"_s, stored);
        m_preferences->values.insert(u"qv_remember_me"_s, true);

        SignInCubit cubit;
        m_client->signInResult = SignInInterrupted();
        cubit.submitSignInStep();
        QCOMPARE(
            errorMessageFor(cubit.state().error), u"Failed to log in. Please try again later."_s);
        QCOMPARE(m_secrets->secrets.value(u"qv_credentials"_s), stored);

        m_client->signInResult = LoginRefused(Reason::loginFailedReasonPassword);
        cubit.submitSignInStep();
        QCOMPARE(m_secrets->secrets.value(u"qv_credentials"_s), stored);
    }

    void anotherUsersDataIsDeleted()
    {
        m_secrets->secrets.insert(u"qv_credentials"_s, storedCredentialsToJson(credentials));
        m_secrets->secrets.insert(u"new_user_password"_s, u"secret"_s);
        m_preferences->values.insert(u"user_profile"_s, u"Ala"_s);

        SignInCubit second;
        submitForm(second, u"67890"_s);
        QVERIFY(!m_secrets->secrets.contains(u"qv_credentials"_s));
        QVERIFY(!m_secrets->secrets.contains(u"new_user_password"_s));
        QVERIFY(!m_preferences->values.contains(u"user_profile"_s));

        // A keyring that didn't respond may still contain credentials that were to be deleted.
        m_secrets->secrets.insert(u"qv_credentials"_s, storedCredentialsToJson(credentials));
        m_preferences->values.insert(u"qv_remember_me"_s, true);
        QCOMPARE(SignInCubit().state().identity.value, QString());
        QVERIFY(!m_secrets->secrets.contains(u"qv_credentials"_s));

        m_preferences->values.insert(u"user_profile"_s, u"Jan"_s); // of a user who didn't sign out
        SignInCubit third;
        submitForm(third, u"11111"_s);
        QVERIFY(!m_preferences->values.contains(u"user_profile"_s));
    }

    void aDatabaseThatLagsBehindGetsTheMissingMessages()
    {
        m_secrets->secrets.insert(u"last_message_id_12345"_s, u"1a"_s);
        m_secrets->secrets.insert(u"last_message_id_67890"_s, u"2b"_s); // of another user
        m_client->signInResult = DatabaseSynchronizationError(u"19"_s);

        SignInCubit cubit;
        submitForm(cubit);
        QCOMPARE(m_client->parameters,
            (std::vector<LoginParameters>{{.lastMessageId = u"1a"_s}, {.lastMessageId = u"19"_s}}));
        QCOMPARE(
            errorMessageFor(cubit.state().error), u"Failed to log in. Please try again later."_s);
    }

    void aDamagedMessageIdCountsAsMissing()
    {
        m_secrets->secrets.insert(u"last_message_id_12345"_s, u"1a\ufffd"_s);
        m_client->signInResult = SignedInUser{12345};
        SignInCubit cubit;
        submitForm(cubit);
        QCOMPARE(m_client->parameters, std::vector<LoginParameters>{{}});
    }

    void theLastMessageIdIsAlsoSentWithAnEmailAddress()
    {
        m_secrets->secrets.insert(u"last_message_id_12345"_s, u"1a"_s);
        m_client->signInResult = SignedInUser{12345};
        for (const auto& address : {u"Ala@firma.pl"_s, u"ala@firma.pl"_s}) {
            SignInCubit cubit;
            submitForm(cubit, address);
        }
        QCOMPARE(
            m_client->parameters, (std::vector<LoginParameters>{{}, {.lastMessageId = u"1a"_s}}));
    }

    void aNewDeviceIsConfirmedWithACode()
    {
        SignInCubit cubit;
        m_client->signInResult
            = LoginRefused(Reason::loginFailedReasonNeedVerification, 12345, u"sms"_s);
        submitForm(cubit);
        QVERIFY(cubit.state().verification().isBySms());

        cubit.changeVerificationCode(u"12345"_s);
        QVERIFY(!cubit.state().canSubmit());
        cubit.changeVerificationCode(u"123456"_s);
        QVERIFY(cubit.state().canSubmit());

        m_http->reply = errorReply(3);
        cubit.submitSignInStep();
        QCOMPARE(m_http->requests.back().url,
            QUrl(u"http://service.test/pass/verifyDevice/qv/pl:12345"_s));
        QVERIFY(m_http->requests.back().body.startsWith("token=123456&userAgent="));
        QCOMPARE(cubit.state().verification().code.errors(),
            QList<FieldError>{FieldErrorKind::invalidCode});
        QCOMPARE(errorMessageFor(cubit.state().error), QString());

        m_http->reply.reset(); // without a reply the code stays valid
        cubit.submitSignInStep();
        QCOMPARE(cubit.state().verification().code.value, u"123456"_s);
        QVERIFY(!cubit.state().isLoading);

        m_http->reply = HttpReply{.status = 200, .body = R"({"result": {}})"};
        m_client->signInResult = SignedInUser{12345};
        cubit.submitSignInStep();
        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
    }

    // The service accepts each code only once.
    void anAcceptedCodeIsNotAskedForAgain_data()
    {
        QTest::addColumn<ApiFailure>("failure");
        QTest::addColumn<QString>("identity");
        QTest::newRow("no server") << ApiFailure(SignInInterrupted()) << u"12345"_s;
        QTest::newRow("terms") << ApiFailure(
            LoginRefused(Reason::loginFailedReasonNeedTermsAcceptation, 12345))
                               << QString();
    }

    void anAcceptedCodeIsNotAskedForAgain()
    {
        QFETCH(ApiFailure, failure);
        QFETCH(QString, identity);
        SignInCubit cubit;
        m_client->signInResult = LoginRefused(Reason::loginFailedReasonNeedVerification, 12345);
        submitForm(cubit);
        cubit.changeVerificationCode(u"123456"_s);
        m_http->reply = HttpReply{.status = 200, .body = R"({"result": {}})"};
        m_client->signInResult = failure;
        cubit.submitSignInStep();
        QVERIFY(!cubit.state().isVerifyingDevice());
        QCOMPARE(cubit.state().identity.value, identity);
    }

    void aNewCodeIsAskedForOnceInFiveSeconds()
    {
        SignInCubit cubit;
        m_client->signInResult = LoginRefused(Reason::loginFailedReasonNeedVerification, 12345);
        submitForm(cubit);
        cubit.changeVerificationCode(u"123456"_s);

        m_http->reply = errorReply(7);
        cubit.resendVerificationCode();
        cubit.resendVerificationCode();
        QCOMPARE(m_http->requests.size(), 1u);
        QCOMPARE(errorMessageFor(cubit.state().error),
            u"The limit for sending messages with the verification code has been exhausted"_s);
        QVERIFY(!cubit.state().canSubmit()); // the old code was cleared

        m_clock->advance(5s);
        QVERIFY(cubit.state().verification().canResendCode);
        m_http->reply.reset();
        cubit.resendVerificationCode();
        QVERIFY(!cubit.state().isVerifyingDevice());
        QCOMPARE(
            errorMessageFor(cubit.state().error), u"Failed to log in. Please try again later."_s);
    }

    void aPrivateAccountMovesIntoAnOrganization()
    {
        m_http->reply = HttpReply{.status = 200, .body = R"({"result": {"result": {"payload": [
            {"inviteId": 7, "invitedMasterId": 1, "time": "2026-03-02T10:00:00Z",
             "organization": {"organizationId": 1, "companyId": "c", "name": "Firma"},
             "invitedBy": {"masterId": 2, "qvNumber": "67890", "name": "Ala"}}]}}})"};
        m_client->signInResult = LoginRefused(Reason::loginFailedReasonMigrationRequired, 12345);
        SignInCubit cubit;
        submitForm(cubit);
        QCOMPARE(m_http->requests.back().headers.front().second, "Basic MTIzNDU6cGFzcw=="_ba);
        QCOMPARE(cubit.invitations()->rowCount(), 1);
        QVERIFY(!cubit.state().canSubmit());

        cubit.selectMigrationInvitation(0);
        m_http->reply = errorReply(7);
        cubit.submitSignInStep();
        QCOMPARE(errorMessageFor(cubit.state().error),
            u"Unable to accept the invitation due to the account limit reached in the selected organization. Please contact the inviting person for further information"_s);
        QVERIFY(cubit.state().canSubmit());

        m_http->reply = HttpReply{.status = 200, .body = R"({"unreadable": 1})"};
        cubit.loadMigrationInvitations();
        QCOMPARE(errorMessageFor(cubit.state().error), u"Unknown error"_s);
        QVERIFY(!cubit.state().migration().canRefreshInvitations);
        m_clock->advance(5s);

        m_http->reply = errorReply(2);
        cubit.loadMigrationInvitations();
        QVERIFY(!cubit.state().isMigratingAccount());
        QCOMPARE(errorMessageFor(cubit.state().error),
            u"Your QV account has already been successfully migrated to Orvo. Please log in to the app again"_s);
    }

    void aTemporaryPasswordOpensTheSetPasswordPage()
    {
        SignInCubit cubit;
        std::vector<SetPasswordRouteArgs> opened;
        connect(&cubit, &SignInCubit::effect, this, [&](const QVariant& effect) {
            opened.push_back(effect.value<SetPasswordRouteArgs>());
        });
        m_client->signInResult = LoginRefused(Reason::loginFailedReasonNeedTermsAcceptation, 12345);
        submitForm(cubit);
        QCOMPARE(opened,
            (std::vector<SetPasswordRouteArgs>{
                {.qvNumber = 12345, .termsAcceptanceRequired = true, .credentials = credentials}}));
        QCOMPARE(cubit.state().password.value, QString());
    }

    void theProgramSignsInAtItsStart()
    {
        m_secrets->secrets.insert(u"qv_credentials"_s, storedCredentialsToJson(credentials));
        m_preferences->values.insert(u"qv_auto_sign_in"_s, true);
        std::ignore = services().build<StartupSignInUseCase>()();
        m_clock->advance(1s);
        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
    }

    void theFormShowsWhyTheAutomaticSignInFailed()
    {
        const QString stored = storedCredentialsToJson(credentials);
        m_secrets->secrets.insert(u"qv_credentials"_s, stored);
        m_preferences->values.insert(u"qv_auto_sign_in"_s, true);
        m_client->signInResult = SignInInterrupted();
        std::ignore = services().build<StartupSignInUseCase>()();
        m_clock->advance(1s);
        QCOMPARE(m_client->authState.value(), QVAuthState::signedOut);
        QCOMPARE(errorMessageFor(SignInCubit().state().error),
            u"Failed to log in. Please try again later."_s);
        QCOMPARE(errorMessageFor(SignInCubit().state().error), QString());
        QCOMPARE(m_secrets->secrets.value(u"qv_credentials"_s), stored);
    }

    void theAutomaticSignInIsRepeatedBehindTheForm()
    {
        m_secrets->secrets.insert(u"qv_credentials"_s, storedCredentialsToJson(credentials));
        m_preferences->values.insert(u"qv_auto_sign_in"_s, true);
        const auto startWithoutNetwork = [&] {
            m_client->signInResult = SignInInterrupted();
            std::ignore = services().build<StartupSignInUseCase>()();
            m_clock->advance(1s);
            m_client->signIns.clear();
        };

        startWithoutNetwork();
        {
            SignInCubit used;
            m_clock->advance(20s);
            QCOMPARE(m_client->signIns.size(), 2);
            used.changeSignInPassword(u"p"_s);
            m_clock->advance(1min);
            QCOMPARE(m_client->signIns.size(), 2);
        }

        startWithoutNetwork();
        {
            const SignInCubit refused;
            m_client->signInResult = LoginRefused(Reason::loginFailedReasonPassword);
            m_clock->advance(1min);
            QCOMPARE(m_client->signIns.size(), 1);
            QCOMPARE(errorMessageFor(refused.state().error),
                u"The password has been changed. Sign in with the new one."_s);
        }

        startWithoutNetwork();
        const SignInCubit waiting;
        m_client->signInResult = SignedInUser{12345};
        m_clock->advance(10s);
        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
    }

    // A slow keyring returns the credentials after the user has begun to type.
    void typingEndsTheAutomaticSignIn()
    {
        m_secrets->secrets.insert(u"qv_credentials"_s, storedCredentialsToJson(credentials));
        m_preferences->values.insert(u"qv_auto_sign_in"_s, true);
        m_client->signInResult = SignInInterrupted();
        std::ignore = services().build<StartupSignInUseCase>()();
        m_clock->advance(1s);
        m_client->signIns.clear();
        m_client->signInResult = SignedInUser{12345};

        SignInCubit cubit;
        const Promise<bool> answered;
        m_secrets->busyUntil = answered;
        m_clock->advance(10s);
        cubit.changeSignInIdentity(u"8"_s);
        answered.completeOnce(true);
        QVERIFY(m_client->signIns.empty());
        QCOMPARE(m_client->authState.value(), QVAuthState::signedOut);
    }

    void afterAForcedSignOutTheFormNamesTheNextStep()
    {
        const auto forced = services().resolve<ForcedSignOut>();
        std::ignore
            = forced->signOut(LoginRefused(Reason::loginFailedReasonNeedTermsAcceptation, 12345));
        QCOMPARE(errorMessageFor(SignInCubit().state().error),
            u"Sign in again to accept the terms of use."_s);
    }

    void refusalsThatMayEndLeaveTheAutomaticSignIn()
    {
        const QString stored = storedCredentialsToJson(credentials);
        m_secrets->secrets.insert(u"qv_credentials"_s, stored);
        m_preferences->values.insert(u"qv_auto_sign_in"_s, true);
        const auto forced = services().resolve<ForcedSignOut>();
        const auto isKept = [&](Reason reason) {
            std::ignore = forced->signOut(LoginRefused(reason));
            return SignInCubit().state().autoSignIn
                && m_secrets->secrets.value(u"qv_credentials"_s) == stored;
        };
        QVERIFY(isKept(Reason::loginFailedUnknown));
        QVERIFY(isKept(Reason::loginFailedReasonBlocked));
        QVERIFY(isKept(Reason::loginFailedReasonVirdanAccountBlocked));
        QCOMPARE(m_client->authState.value(), QVAuthState::signedOut);
        QVERIFY(!isKept(Reason::loginFailedReasonPassword));
    }

    void theFormWaitsForALockedKeyring()
    {
        m_secrets->secrets.insert(u"qv_credentials"_s, storedCredentialsToJson(credentials));
        m_preferences->values.insert(u"qv_remember_me"_s, true);
        m_secrets->failing = true;
        {
            const SignInCubit empty;
            SignInCubit used;
            QVERIFY(errorMessageFor(empty.state().error).contains(u"keyring"_s));
            used.changeSignInPassword(u"x"_s);
            m_clock->advance(1min);
            m_secrets->failing = false;
            m_clock->advance(10s);
            QCOMPARE(empty.state().identity.value, credentials.identity.text);
            QCOMPARE(empty.state().password.value, credentials.password);
            QVERIFY(!empty.state().error.isShown());
            QCOMPARE(used.state().identity.value, QString());
        }

        m_secrets->failing = true;
        m_preferences->values.insert(u"qv_auto_sign_in"_s, true);
        std::ignore = services().build<StartupSignInUseCase>()();
        m_clock->advance(1s);
        const SignInCubit empty;
        QVERIFY(errorMessageFor(empty.state().error).contains(u"keyring"_s));
        const int reads = m_secrets->reads;
        m_clock->advance(1min);
        QCOMPARE(m_secrets->reads, reads); // each read would ask for the keyring's password
        m_secrets->failing = false;
        m_clock->advance(10s);
        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
    }

    void withoutAKeyringTheUserIsSignedOut()
    {
        m_secrets->failing = true;
        m_preferences->values.insert(u"qv_auto_sign_in"_s, true);
        std::ignore = services().build<StartupSignInUseCase>()();
        m_clock->advance(999ms);
        QCOMPARE(m_client->authState.value(), QVAuthState::initial);
        m_clock->advance(1s);
        QCOMPARE(m_client->authState.value(), QVAuthState::signedOut);
    }

    void testersAreAskedToReportALockedStorage()
    {
        m_secrets->failing = true;
        std::ignore = services().resolve<CredentialsStore>()->writeCredentials(credentials);
        m_clock->advance(1s);
        QCOMPARE(m_mail->opened,
            QList<QUrl>{u"mailto:?subject=Crash%20report&body=Error%3A%20CredentialsStore%20"
                        "updateCredentials%20failed%21%20retrying...%204%2F5"_s});
    }

private:
    static void submitForm(SignInCubit& cubit, const QString& identity = u"12345"_s)
    {
        cubit.changeSignInIdentity(identity);
        cubit.changeSignInPassword(u"pass"_s);
        cubit.submitSignInStep();
    }

    std::optional<SignedOutServices> m_services;
    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<FakeHttpTransport> m_http;
    std::shared_ptr<MemoryPreferencesStore> m_preferences;
    std::shared_ptr<MemoryKeyStore> m_secrets;
    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<OpenedPages> m_mail;
};

QTEST_GUILESS_MAIN(SignInTest)
#include "sign_in_test.moc"
