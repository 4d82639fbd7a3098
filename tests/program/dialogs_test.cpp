#include "await.h"
#include "core/di/service_container.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "feature/calls/domain/meeting_service.h"
#include "local_backend.h"
#include "program/program_under_test.h"

#include <QQmlEngine>
#include <QTest>

using namespace Qt::StringLiterals;

namespace {

// How a test uses a dialog. The order of the dialogs matters, because they rely on earlier changes.
struct DialogUse {
    QStringList buttons; // pressed on the page; the last one opens the dialog
    QString title;
    QStringList choices = {}; // pressed in the dialog
    QString group = {}; // ticked in the dialog
    QList<std::pair<QString, QString>> texts = {}; // the dialog's fields with their texts
    QString mainButton;
    QString result; // a text that appears afterwards
};

} // namespace

// Opens each dialog that changes data by the button that users press. The button sets the dialog's
// properties by their names, which are strings that no compiler checks.
class DialogsTest : public QObject {
    Q_OBJECT

    // Also collects QML warnings, such as those about unknown properties.
    void signIn(ProgramUnderTest& program, const QString& number)
    {
        QVERIFY(program.shows(u"QV Number / Email"_s));
        connect(qmlEngine(program.window()), &QQmlEngine::warnings, this,
            [this](const QList<QQmlError>& warnings) { m_warnings += warnings; });
        program.typeInto(u"QV Number / Email"_s, number);
        program.typeInto(u"Password"_s, u"orvo"_s);
        QTest::keyClick(program.window(), Qt::Key_Return);
        QVERIFY(program.shows(u"Your status"_s));
    }

    static void carryOut(ProgramUnderTest& program, const DialogUse& use)
    {
        for (const QString& button : use.buttons)
            program.press(button);
        QVERIFY2(program.shows(use.title), qPrintable(use.title));
        for (const QString& choice : use.choices)
            program.press(choice);
        if (!use.group.isEmpty())
            program.tick(use.group);
        for (const auto& [field, text] : use.texts)
            program.typeInto(field, text);
        program.rest();
        program.press(use.mainButton);
        const auto isClosed = [&] { return !program.showsNow(use.title); };
        QVERIFY2(waitUntil(isClosed), qPrintable(use.title));
        QVERIFY2(program.shows(use.result), qPrintable(use.title));
    }

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ORVO_TEST_BACKEND", m_backend.address().toLocal8Bit());
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toLocal8Bit());
        qputenv("LANG", "en_GB.UTF-8");
    }

    void anAdministratorChangesTheOrganization()
    {
        const QString archive = u"Manage groups, Archiwum"_s;
        const QString files = u"Manage groups, Archiwum / Akta"_s;
        const QString renamed = u"Manage groups, Archiwum / Akta 2"_s;
        const std::vector<DialogUse> uses{
            {.buttons = {u"New Group"_s},
                .title = u"Add Group"_s,
                .texts = {{u"Group Name"_s, u"Archiwum"_s}},
                .mainButton = u"Save"_s,
                .result = archive},
            {.buttons = {archive, u"Add Subgroup"_s},
                .title = u"Add Subgroup"_s,
                .texts = {{u"Subgroup Name"_s, u"Akta"_s}},
                .mainButton = u"Save"_s,
                .result = files},
            {.buttons = {files, u"Rename"_s},
                .title = u"Rename"_s,
                .texts = {{u"Group Name"_s, u" 2"_s}},
                .mainButton = u"Save Changes"_s,
                .result = renamed},
            {.buttons = {renamed, u"Permissions"_s},
                .title = u"Group Permissions"_s,
                .choices = {u"Selected groups"_s},
                .group = u"Biuro"_s,
                .mainButton = u"Save changes"_s,
                .result = renamed},
            {.buttons = {renamed, u"Delete"_s},
                .title = u"Remove group, Archiwum / Akta 2"_s,
                .mainButton = u"Yes, remove"_s,
                .result = archive},
            {.buttons = {u"Robert Pająk"_s},
                .title = u"Edit User, Robert Pająk"_s,
                .texts = {{u"First Name"_s, u"o"_s}},
                .mainButton = u"Save changes"_s,
                .result = u"Roberto Pająk"_s},
            {.buttons = {u"Roberto Pająk"_s, u"Change"_s},
                .title = u"Change User Group, Roberto Pająk"_s,
                .group = u"Archiwum"_s,
                .mainButton = u"Save changes"_s,
                .result = u"In group: Archiwum"_s},
            {.buttons = {u"Delete account"_s},
                .title = u"Remove user, Roberto Pająk"_s,
                .mainButton = u"Yes, remove"_s,
                .result = u"4 users"_s},
            {.buttons = {u"Add another person, Archiwum"_s},
                .title = u"Add user"_s,
                .texts = {{u"First name"_s, u"Ola"_s}, {u"Email"_s, u"ola@klient.example"_s},
                    {u"Phone number"_s, u"600100200"_s}},
                .mainButton = u"Create"_s,
                .result = u"Ola"_s},
        };
        ProgramUnderTest program;
        program.run({}, [&](ProgramUnderTest& running) {
            signIn(running, u"33333"_s); // the administrator of a small company
            running.window()->showNormal();
            running.window()->resize(1800, 1400); // shows all groups and forms without scrolling
            running.press(u"Admin options"_s);
            for (const DialogUse& use : uses) {
                carryOut(running, use);
                if (QTest::currentTestFailed())
                    return;
            }
            QCOMPARE(m_warnings, QList<QQmlError>());
        });
    }

    void anAdministratorRemovesTheOrganization()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"33333"_s);
            running.openUserMenu();
            carryOut(running,
                {.buttons = {u"Your Profile"_s, u"Delete admin account"_s},
                    .title = u"Account deletion"_s,
                    .mainButton = u"Yes, delete account"_s,
                    .result = u"QV Number / Email"_s});
            QCOMPARE(m_warnings, QList<QQmlError>());
        });
    }

    void aCallIsLeftFromTheListOfConversations()
    {
        ProgramUnderTest program;
        program.run({}, [this](ProgramUnderTest& running) {
            signIn(running, u"12345"_s);
            services().resolve<DeepLinkHolder>()->receive(
                QUrl(u"orvo://open/conversations/chat/67890/1"_s));
            QVERIFY(running.shows(u"Send"_s));
            running.type(u"Hello"_s);
            QTest::keyClick(running.window(), Qt::Key_Return); // now there is a conversation
            const auto meetings = services().resolve<MeetingService>();
            QVERIFY(await(meetings->startMeeting({u"67890"_s})));
            carryOut(running,
                {.buttons = {u"Back to chat list"_s, u"Leave the call"_s},
                    .title = u"Leave ongoing call"_s,
                    .mainButton = u"Yes, leave"_s,
                    .result = u"Your status"_s});
            QVERIFY(!meetings->activeMeeting.value());
            QCOMPARE(m_warnings, QList<QQmlError>());
        });
    }

private:
    LocalBackend m_backend;
    QList<QQmlError> m_warnings;
};

QTEST_APPLESS_MAIN(DialogsTest)
#include "dialogs_test.moc"
