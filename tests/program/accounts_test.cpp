#include "core/di/service_container.h"
#include "core/messaging/qv_client.h"
#include "local_backend.h"
#include "program/program_under_test.h"

#include <QGuiApplication>
#include <QStyleHints>
#include <QTest>

using namespace Qt::StringLiterals;

// New accounts and new passwords, from the window to the company's services and back.
class AccountsTest : public QObject {
    Q_OBJECT

    static void press(ProgramUnderTest& program, std::initializer_list<Qt::Key> keys)
    {
        for (const Qt::Key key : keys)
            QTest::keyClick(program.window(), key);
    }

    static void submit(ProgramUnderTest& program, const QString& field, const QString& text)
    {
        program.typeInto(field, text);
        press(program, {Qt::Key_Return});
    }

    static void signIn(ProgramUnderTest& program, const QString& number, const QString& password)
    {
        program.typeInto(u"QV Number / Email"_s, number);
        submit(program, u"Password"_s, password);
    }

    // Moves the focus from the repeated password, past its "show" button and the links, to the
    // checkboxes.
    static void acceptTerms(ProgramUnderTest& program)
    {
        using enum Qt::Key;
        press(program, {Key_Tab, Key_Tab, Key_Space, Key_Tab, Key_Tab, Key_Space});
    }

    static void fillSignUpForm(ProgramUnderTest& program, const QString& email)
    {
        program.press(u"Create an account"_s);
        QVERIFY(program.shows(u"Provide your details"_s));
        program.type(u"Anna"_s); // the first name
        program.typeInto(u"Email"_s, email);
        program.typeInto(u"Phone number"_s, u"600100200"_s);
        program.typeInto(u"Password"_s, u"haslo123"_s);
        program.typeInto(u"Repeat password"_s, u"haslo123"_s);
        acceptTerms(program);
        program.typeInto(u"Organization name"_s, u"Cukiernia Ala"_s);
        // Return doesn't submit this form.
        submit(program, u"Organization email"_s, u"biuro@firma.pl"_s);
        program.press(u"Create account"_s);
    }

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ORVO_TEST_BACKEND", m_backend.address().toLocal8Bit());
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toLocal8Bit());
        qputenv("LANG", "en_GB.UTF-8");
    }

    void aCompanyRegistersAndItsAdministratorIsSignedIn()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            fillSignUpForm(running, u"anna+test@firma.pl"_s);
            submit(running, u"SMS code"_s, u"1"_s);
            QVERIFY(running.shows(u"Invalid code"_s));
            press(running, {Qt::Key_Backspace});
            submit(running, u"SMS code"_s, m_backend.lastSecret());
            QVERIFY(running.shows(u"Activation code"_s));
            submit(running, u"Activation code"_s, m_backend.lastSecret());
            QVERIFY(running.shows(u"Choose an organization scheme and add users!"_s));
            running.press(u"Enlarge"_s);
            QVERIFY(running.shows(u"Organization scheme"_s));
            press(running, {Qt::Key_Escape});
            running.press(u"Mała firma"_s);
            m_backend.control("requests", {{u"path"_s, u"/v1/template"_s}, {u"status"_s, 500}});
            running.press(u"Next"_s);
            QVERIFY(running.shows(u"Something went wrong, try again."_s));
            running.press(u"Skip"_s);
            QVERIFY(running.shows(u"Congratulations! You can now use Orvo!"_s));
            running.press(u"Admin options"_s);
            QVERIFY(running.shows(u"Anna"_s));
            running.press(u"Manage groups"_s);
            QVERIFY(running.shows(u"Add Subgroup"_s));
            QTest::qWait(QGuiApplication::styleHints()->mouseDoubleClickInterval());
            running.press(u"Manage groups"_s); // closes the menu
            QTRY_VERIFY(!running.showsNow(u"Add Subgroup"_s));
        });
    }

    void aWorkerSetsThePasswordAndAcceptsTheTerms()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            signIn(running, u"20017"_s, u"orvo"_s);
            QVERIFY(running.shows(u"Create a password for your account"_s));
            running.typeInto(u"Password"_s, u"haslo123"_s);
            running.typeInto(u"Repeat Password"_s, u"haslo123"_s);
            acceptTerms(running);
            submit(running, u"Repeat Password"_s, {});
            submit(running, u"Verification code"_s, u"123456"_s); // the device is new too
            QVERIFY(running.shows(u"Your status"_s));
        });
    }

    void aForgottenPasswordIsReplacedAndChanged()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            QVERIFY(running.shows(u"QV Number / Email"_s));
            press(running, {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Return});
            submit(running, u"Email"_s, u"ewa@orvo.example"_s);
            QVERIFY(running.shows(u"Sent!"_s));
            running.press(u"Back to Login"_s);
            signIn(running, u"11111"_s, m_backend.lastSecret());
            QVERIFY(running.shows(u"Create a new password for your account."_s));
            running.typeInto(u"Password"_s, u"haslo123"_s);
            submit(running, u"Repeat Password"_s, u"haslo123"_s);

            running.openUserMenu();
            running.press(u"Your Profile"_s);
            running.press(u"Change password"_s);
            QVERIFY(running.shows(u"New password"_s));
            running.type(u"haslo123"_s); // the current one
            running.typeInto(u"New password"_s, u"haslo456"_s);
            m_backend.received();
            m_backend.control("requests", {{u"path"_s, u"/updatePassword"_s}, {u"delay"_s, 500}});
            submit(running, u"Repeat password"_s, u"haslo456"_s);
            press(running, {Qt::Key_Escape}); // the password changes although the dialog is closed
            const auto isAsked = [&] {
                return QJsonDocument(m_backend.received()).toJson().contains("/updatePassword");
            };
            QVERIFY(waitUntil(isAsked));
            // This request takes longer, so its reply arrives after the reply to the password
            // change.
            m_backend.control("requests", {{u"path"_s, u"/later"_s}, {u"delay"_s, 600}});
            QNetworkAccessManager network;
            const std::unique_ptr<QNetworkReply> later(
                network.get(QNetworkRequest(QUrl(u"http://%1/later"_s.arg(m_backend.address())))));
            QTRY_VERIFY(later->isFinished());

            m_backend.received();
            m_backend.control("cut", {{u"number"_s, 11111}});
            const auto logsInAgain = [&] {
                return QJsonDocument(m_backend.received()).toJson().contains("haslo456"_ba.toHex());
            };
            QVERIFY(waitUntil(logsInAgain));
            QTRY_COMPARE(
                services().resolve<QVClient>()->authState.value(), QVAuthState::authenticated);
            QVERIFY(running.shows(u"Your status"_s));
        });
    }

private:
    LocalBackend m_backend;
};

QTEST_APPLESS_MAIN(AccountsTest)
#include "accounts_test.moc"
