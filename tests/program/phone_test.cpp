#include "app/router/route_table.h"
#include "app/router/sign_in_redirect.h"
#include "core/di/service_container.h"
#include "core/domain/router_location_holder.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "feature/authentication/domain/sign_out_use_case.h"
#include "local_backend.h"
#include "program/program_under_test.h"

#include <QQuickItem>
#include <QTest>

using namespace Qt::StringLiterals;

// The program on a phone, with the local back end.
class PhoneTest : public QObject {
    Q_OBJECT

    static void signIn(ProgramUnderTest& program)
    {
        QVERIFY(program.shows(u"QV Number / Email"_s));
        program.type(u"12345"_s);
        QTest::keyClick(program.window(), Qt::Key_Tab);
        program.type(u"orvo"_s);
        QTest::keyClick(program.window(), Qt::Key_Return);
        QVERIFY(program.shows(u"Welcome Anna"_s));
    }

    static bool hides(ProgramUnderTest& program, const QString& name)
    {
        return waitUntil([&] { return !program.showsNow(name); });
    }

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("QT_QUICK_CONTROLS_MOBILE", "true");
        qputenv("ORVO_TEST_BACKEND", m_backend.address().toLocal8Bit());
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toLocal8Bit());
        qputenv("LANG", "en_GB.UTF-8");
    }

    void theMenuLeadsEverywhereAndBack()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            const auto press = [&](Qt::Key key) { QTest::keyClick(running.window(), key); };
            signIn(running);
            QCOMPARE(running.window()->size(), QSize(360, 720));
            const auto settings = services().resolve<SignInSettingsStore>();
            QTRY_VERIFY(settings->isAutoSignIn() && !settings->isRememberMe());

            running.press(u"Menu"_s);
            running.press(u"Your status"_s);
            running.press(u"Do not disturb"_s);
            QVERIFY(hides(running, u"Chatting"_s));
            running.press(u"Set description…"_s);
            QVERIFY(running.shows(u"0/255 characters"_s));
            running.type(u"At lunch"_s);
            running.press(u"Set"_s);
            QVERIFY(running.shows(u"At lunch"_s));

            running.press(u"At lunch"_s);
            QVERIFY(running.shows(u"8/255 characters"_s));
            press(Qt::Key_Back);
            QVERIFY(hides(running, u"8/255 characters"_s));
            QVERIFY(running.showsNow(u"Sign Out"_s));
            press(Qt::Key_Escape);
            QVERIFY(hides(running, u"Sign Out"_s));

            running.press(u"Menu"_s);
            running.press(u"Contacts"_s);
            QVERIFY(running.shows(u"Search Contact"_s));
            press(Qt::Key_Back);
            QVERIFY(hides(running, u"Search Contact"_s));
            press(Qt::Key_Back);
            running.press(u"Cancel"_s);
            QVERIFY(hides(running, u"Cancel"_s));
        });
    }

    void aConversationIsWrittenFoundFilteredAndRemoved()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            const auto press = [&](Qt::Key key) { QTest::keyClick(running.window(), key); };
            const auto acceptsText = [&] {
                return running.window()->activeFocusItem()->flags().testFlag(
                    QQuickItem::ItemAcceptsInputMethod);
            };
            signIn(running);
            services().resolve<DeepLinkHolder>()->receive(
                QUrl(u"orvo://open/conversations/chat/67890/1"_s));
            QVERIFY(running.shows(u"Write a message..."_s));
            QVERIFY(!acceptsText()); // so the on-screen keyboard stays closed
            QVERIFY(!running.showsNow(u"Send"_s));
            running.typeInto(u"Write a message..."_s, u"The first"_s);
            press(Qt::Key_Return);
            running.type(u"report"_s);
            running.press(u"Send"_s);
            QVERIFY(running.shows(u"The first\nreport"_s));
            QVERIFY(acceptsText());
            press(Qt::Key_Back);
            QVERIFY(hides(running, u"Write a message..."_s));

            running.press(u"Search conversation"_s);
            QVERIFY(running.shows(u"Search conversation"_s));
            running.type(u"report"_s);
            press(Qt::Key_Return);
            QVERIFY(running.shows(u"Search results: 1"_s));
            QVERIFY(!acceptsText());
            running.press(u"Filter"_s);
            running.press(u"only unread"_s);
            running.press(u"Filter"_s);
            QVERIFY(running.shows(u"Not found."_s));
            press(Qt::Key_Back);
            QVERIFY(running.shows(u"Welcome Anna"_s));

            // The list shows all conversations again.
            const QPoint row(300, 160);
            const auto swipe = [&] {
                QTest::mousePress(running.window(), Qt::LeftButton, {}, row);
                for (int x = row.x(); x > 20; x -= 20)
                    QTest::mouseMove(running.window(), {x, row.y()}, 10);
                QTest::mouseRelease(running.window(), Qt::LeftButton, {}, {20, row.y()});
            };
            const auto colour = [&] { return running.window()->grabWindow().pixelColor(row); };
            running.rest();
            const QColor before = colour();
            swipe();
            running.press(u"No"_s);
            QVERIFY(hides(running, u"No"_s));
            QTRY_COMPARE(colour(), before); // the row slides back
            running.rest();
            swipe();
            running.press(u"Yes, remove"_s);
            QVERIFY(running.shows(u"No new messages."_s));
        });
    }

    void theCityIsChosenOnItsOwnPage()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            signIn(running);
            running.press(u"Menu"_s);
            running.press(u"Your Profile"_s);
            running.press(u"Edit profile"_s);
            running.press(u"Choose city"_s);
            QVERIFY(running.shows(u"Clear"_s));
            running.press(u"Clear"_s);
            running.typeInto(u"City"_s, u"Krak"_s);
            running.press(u"Kraków, Lesser Poland, PL"_s);
            QVERIFY(running.shows(u"Clear"_s));
            running.typeInto(u"City"_s, u"!"_s);
            QTest::keyClick(running.window(), Qt::Key_Return);
            running.press(u"Save"_s);
            QVERIFY(running.shows(u"Change password"_s));
            QVERIFY(running.shows(u"Kraków!"_s));
        });
    }

    void aMemberIsRemovedByKeyboard()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            signIn(running);
            services().resolve<DeepLinkHolder>()->receive(
                QUrl(u"orvo://open/conversations/chat/1a2b/2/chat-members-dialog"_s));
            QVERIFY(running.shows(u"Participants (3)"_s));
            for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Down, Qt::Key_Delete})
                QTest::keyClick(running.window(), key);
            QVERIFY(running.shows(u"Remove participant from group"_s));
        });
    }

    void everyPageOpensFromALink()
    {
        ProgramUnderTest program;
        program.run({}, [](ProgramUnderTest& running) {
            signIn(running);
            const auto links = services().resolve<DeepLinkHolder>();
            const auto& shown = services().resolve<RouterLocationHolder>()->location;
            for (const Route& route : routeTable(true)) {
                if (!route.opensFromLinks() || isPublicPage(route.path))
                    continue;
                const QString path
                    = QString(route.path).replace(u":id"_s, u"5"_s).replace(u":type"_s, u"1"_s);
                links->receive(QUrl(u"orvo://open"_s + path));
                QTRY_COMPARE(shown.value(), path);
            }

            // The search page is still open when the user's services end.
            links->receive(QUrl(u"orvo://open/conversations/search"_s));
            QVERIFY(running.shows(u"Search conversation"_s));
            std::ignore = services().build<SignOutUseCase>()();
            QVERIFY(running.shows(u"QV Number / Email"_s));
        });
    }

private:
    LocalBackend m_backend;
};

QTEST_APPLESS_MAIN(PhoneTest)
#include "phone_test.moc"
