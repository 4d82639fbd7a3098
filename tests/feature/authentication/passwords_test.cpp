#include "core/ui/forms/error_messages.h"
#include "fakes/signed_out_services.h"
#include "feature/authentication/infrastructure/stored_credentials.h"
#include "feature/authentication/presentation/change_password_cubit.h"
#include "feature/authentication/presentation/password_reset_cubit.h"
#include "feature/authentication/presentation/sign_in_cubit.h"
#include "feature/authentication/presentation/worker_onboarding_cubit.h"

#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;
using Reason = QVLoginFailureReason;

static const SignInCredentials credentials{{SignInIdentityType::numerical, u"12345"_s}, u"old"_s};

class PasswordsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_services.emplace(); }
    void cleanup() { m_services.reset(); }

    void aPasswordResetDoesNotRevealAccounts_data()
    {
        QTest::addColumn<QByteArray>("refusal");
        QTest::addColumn<bool>("isSent");
        QTest::addColumn<QString>("shown");
        QTest::newRow("unknown address")
            << R"("status": 2, "appStatus": 1)"_ba << true << QString();
        QTest::newRow("too many") << R"("status": 2, "appStatus": 11)"_ba << false
                                  << u"SMS code sending limit exceeded, try later"_s;
        QTest::newRow("other") << R"("status": 7)"_ba << false << u"Failed to reset password"_s;
        QTest::newRow("no reply") << ""_ba << false << u"Failed to reset password"_s;
    }

    void aPasswordResetDoesNotRevealAccounts()
    {
        QFETCH(QByteArray, refusal);
        QFETCH(bool, isSent);
        QFETCH(QString, shown);
        if (!refusal.isEmpty())
            m_services->refuse(refusal);
        PasswordResetCubit cubit;
        cubit.changeResetEmail(u"anna+test@firma.pl"_s);
        cubit.submitPasswordReset();
        QCOMPARE(m_services->http->requests.back().body, "email=anna%2Btest%40firma.pl"_ba);
        QCOMPARE(cubit.state().isSent(), isSent);
        QCOMPARE(errorMessageFor(cubit.state().error), shown);
        QVERIFY(!cubit.state().isLoading());
    }

    void aWrongAddressIsNotSent()
    {
        PasswordResetCubit cubit;
        QVERIFY(!cubit.state().canSendPasswordReset());
        cubit.submitPasswordReset(); // Enter also submits while the button is disabled
        QCOMPARE(cubit.state().email.errors(), QList<FieldError>{FieldErrorKind::required});
        QVERIFY(m_services->http->requests.empty());
    }

    void aNewPasswordReplacesAllCopiesOfTheOldOne_data()
    {
        QTest::addColumn<int>("httpStatus"); // 0: no reply
        QTest::addColumn<QByteArray>("reply");
        QTest::addColumn<QString>("shown");
        QTest::addColumn<QString>("forReconnections");
        QTest::newRow("changed") << 200 << R"({"result": {}})"_ba << QString() << u"newer123"_s;
        QTest::newRow("wrong old one")
            << 400 << R"({"result": {"status": 2}})"_ba
            << u"Incorrect current password. Please try again."_s << QString();
        QTest::newRow("refused") << 400 << R"({"result": {"status": 6}})"_ba << u"Invalid data"_s
                                 << QString();
        QTest::newRow("no reply") << 0 << ""_ba << u"Unknown error"_s << u"newer123"_s;
    }

    void aNewPasswordReplacesAllCopiesOfTheOldOne()
    {
        QFETCH(int, httpStatus);
        QFETCH(QByteArray, reply);
        QFETCH(QString, shown);
        QFETCH(QString, forReconnections);
        m_services->client->set(SignedInUser{12345});
        m_services->secrets->secrets.insert(
            u"qv_credentials"_s, storedCredentialsToJson(credentials));
        if (httpStatus)
            m_services->http->reply = HttpReply{.status = httpStatus, .body = reply};

        ChangePasswordCubit cubit;
        cubit.changeCurrentPassword(u"old"_s);
        cubit.changeNewPassword(u"newer123"_s);
        cubit.changeRepeatPassword(u"newer12"_s);
        cubit.submitPasswordChange();
        QCOMPARE(cubit.state().repeatPassword.errors(),
            QList<FieldError>{FieldErrorKind::passwordsDiffer});
        QVERIFY(m_services->http->requests.empty());

        cubit.changeRepeatPassword(u"newer123"_s);
        cubit.submitPasswordChange();
        QCOMPARE(m_services->http->requests.back().body,
            "qvNumber=12345&oldPassword=old&newPassword=newer123"_ba);
        QCOMPARE(errorMessageFor(cubit.state().error), shown);
        QCOMPARE(cubit.state().status,
            shown.isEmpty() ? DialogActionStatus::Successful : DialogActionStatus::Error);
        QCOMPARE(m_services->client->replacedBy, shown.isEmpty() ? forReconnections : QString());
        QCOMPARE(m_services->client->expected, shown.isEmpty() ? QString() : forReconnections);
        const auto stored
            = storedCredentialsFromJson(m_services->secrets->secrets[u"qv_credentials"_s]);
        QCOMPARE(stored->password, shown.isEmpty() ? u"newer123"_s : u"old"_s);
    }

    void aPasswordWithoutAReplyIsStoredAfterItsFirstLogin()
    {
        auto& secret = m_services->secrets->secrets[u"qv_credentials"_s];
        secret = storedCredentialsToJson(credentials);
        const auto handler = services().build<StoreProvenPasswordUseCase>()();
        m_services->client->confirmPassword({u"other"_s, u"newer123"_s});
        QCOMPARE(storedCredentialsFromJson(secret)->password, u"old"_s);
        m_services->client->confirmPassword({u"old"_s, u"newer123"_s});
        QCOMPARE(storedCredentialsFromJson(secret)->password, u"newer123"_s);
    }

    void aWorkerAcceptsTheTermsAndIsSignedIn()
    {
        WorkerOnboardingCubit cubit;
        start(cubit, true);
        choosePassword(cubit, u"abcdefgh"_s);
        QVERIFY(!cubit.state().canSave());
        cubit.submitWorkerOnboarding(); // Enter also submits while the button is disabled
        QVERIFY(cubit.state().hasConsentErrors());
        QCOMPARE(cubit.state().newPassword.errors(),
            QList<FieldError>{FieldErrorKind::passwordTooFewKinds});
        QVERIFY(m_services->http->requests.empty());

        choosePassword(cubit, u"abcdefg1"_s);
        cubit.changeTermsConsent(true);
        cubit.changePrivacyConsent(true);
        QVERIFY(cubit.state().canSave());
        m_services->refuse(R"("status": 9)");
        cubit.submitWorkerOnboarding();
        QCOMPARE(errorMessageFor(cubit.state().error), u"Failed to set a permanent password"_s);
        m_services->http->reply->status = 500;
        cubit.submitWorkerOnboarding();
        QVERIFY(!cubit.state().mayBeSaved); // so the user can choose another password

        m_services->http->reply = HttpReply{.status = 204, .body = {}};
        cubit.submitWorkerOnboarding();
        QCOMPARE(m_services->http->requests.back().body,
            "qvNumber=12345&temporaryPassword=old&newPassword=abcdefg1&terms_accepted=1"
            "&terms_commercial_accepted=0"_ba);
        QCOMPARE(m_services->client->signIns.back().password, u"abcdefg1"_s);
        QVERIFY(m_services->preferences->values.value(u"qv_auto_sign_in"_s).toBool());
        QVERIFY(m_services->secrets->secrets.contains(u"qv_credentials"_s));
    }

    void afterALostReplyTheNewPasswordIsTried_data()
    {
        QTest::addColumn<bool>("withTerms");
        QTest::newRow("no reply") << false;
        QTest::newRow("a gateway's reply") << true;
    }

    void afterALostReplyTheNewPasswordIsTried()
    {
        QFETCH(bool, withTerms);
        if (withTerms)
            m_services->http->reply = HttpReply{.status = 502, .body = "<html>Bad Gateway</html>"};
        WorkerOnboardingCubit cubit;
        start(cubit, withTerms);
        cubit.changeTermsConsent(true);
        cubit.changePrivacyConsent(true);
        choosePassword(cubit, u"abcdefg1"_s);
        cubit.submitWorkerOnboarding();
        QCOMPARE(errorMessageFor(cubit.state().error), u"Unknown error"_s);
        QVERIFY(m_services->client->signIns.empty());

        // The server refuses the new password, so it wasn't saved: it is sent again.
        m_services->client->signInResult = LoginRefused(Reason::loginFailedReasonPassword);
        cubit.submitWorkerOnboarding();
        QCOMPARE(m_services->client->signIns.size(), 1u);
        QCOMPARE(m_services->http->requests.size(), 2u);

        m_services->client->signInResult = SignedInUser{12345};
        cubit.submitWorkerOnboarding();
        QCOMPARE(m_services->http->requests.size(), 2u);
        QCOMPARE(m_services->client->authState.value(), QVAuthState::authenticated);
    }

    void theSignInPageContinuesARefusedFirstSignIn()
    {
        WorkerOnboardingCubit cubit;
        QSignalSpy effects(&cubit, &WorkerOnboardingCubit::effect);
        start(cubit, false);
        choosePassword(cubit, u"abcdefg1"_s);
        m_services->accept();
        m_services->client->signInResult
            = LoginRefused(Reason::loginFailedReasonNeedVerification, 12345, u"sms"_s);
        cubit.submitWorkerOnboarding();
        QCOMPARE(m_services->client->authState.value(), QVAuthState::signedOut);
        QCOMPARE(effects.size(), 1);

        SignInCubit signIn;
        signIn.resumeSignIn(effects[0][0].value<QVariant>());
        QVERIFY(signIn.state().isVerifyingDevice());
        QCOMPARE(signIn.state().identity.value, u"12345"_s);
        QCOMPARE(signIn.state().password.value, u"abcdefg1"_s);
        QVERIFY(signIn.state().autoSignIn);
    }

private:
    static void start(WorkerOnboardingCubit& cubit, bool withTerms)
    {
        cubit.startWorkerOnboarding(QVariant::fromValue(SetPasswordRouteArgs{.qvNumber = 12345,
            .termsAcceptanceRequired = withTerms,
            .choices = {.autoSignIn = true},
            .credentials = credentials}));
    }

    static void choosePassword(WorkerOnboardingCubit& cubit, const QString& password)
    {
        cubit.changeNewPassword(password);
        cubit.changeRepeatedPassword(password);
    }

    std::optional<SignedOutServices> m_services;
};

QTEST_GUILESS_MAIN(PasswordsTest)
#include "passwords_test.moc"
