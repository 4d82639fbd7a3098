#include "app/di/composition_root.h"
#include "app/router/app_router.h"
#include "app/router/open_interlocutor.h"
#include "app/router/route_table.h"
#include "await.h"
#include "core/api/api_authorization.h"
#include "core/messaging/authenticated_scope.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "core/platform/files/file_picker_service.h"
#include "core/platform/files/known_folders.h"
#include "core/platform/network_reachability_checker.h"
#include "core/ui/controls/accessible_items.h"
#include "core/ui/theme/icon_pictures.h"
#include "fakes/contacts_session.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/fake_qv_client.h"
#include "fakes/fake_reconnection.h"
#include "fakes/given_properties.h"
#include "fakes/memory_stores.h"
#include "fakes/opened_pages.h"
#include "feature/authentication/domain/startup_sign_in_use_case.h"
#include "feature/calls/domain/known_meetings.h"
#include "feature/contacts/infrastructure/announced_invitations.h"
#include "feature/profile/domain/wallet_repository.h"
#include "view_under_test.h"

#include <QAccessible>
#include <QClipboard>
#include <QQmlApplicationEngine>
#include <QQuickWindow>
#include <QSignalSpy>
#include <QStyleHints>
#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

// The replies of the fake server are no pictures.
struct NoWallets : WalletRepository {
    Task<ApiResult<bool>> isWalletActive(QString /*number*/) override { co_return false; }
    Task<ApiResult<QByteArray>> fetchWalletQr(QString /*number*/) override
    {
        co_return NoReplyFailure();
    }
};

} // namespace

// Tests the program's window with a fake server, clock and services.
class ShellTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere");
        m_client = std::make_shared<FakeQVClient>();
        m_http = std::make_shared<FakeHttpTransport>();
        m_http->reply = {.status = 200,
            .body = R"({"result": {"organizationName": "Cukiernia Ala", "isAdmin": true,
                "organizationId": 7}})"};
        m_clock = std::make_shared<FakeClock>();
        m_pages = std::make_shared<OpenedPages>();
        const auto authorization = std::make_shared<FakeApiAuthorization>();
        authorization->token = u"token"_s;

        services().substitute<QVClient>(m_client);
        services().substitute<HttpTransport>(m_http);
        services().substitute<Clock>(m_clock);
        services().substitute<ContactInvitations>(m_invitations);
        services().substitute<ExternalUrlOpener>(m_pages);
        services().substitute<ApiAuthorization>(authorization);
        services().substitute<PreferencesStore>(std::make_shared<MemoryPreferencesStore>());
        services().substitute<SecureKeyStore>(std::make_shared<MemoryKeyStore>());
        services().substitute<NetworkReachabilityChecker>(std::make_shared<FakeNetwork>());
        services().substitute<WalletRepository>(std::make_shared<NoWallets>());
        services().substitute(std::make_shared<KnownFolders>(
            KnownFolders{.support = m_folder.path(), .cache = m_folder.path()}));
        configureDependencies(services());
        await(services().resolve<AuthenticatedScope>()->open(12345));
        installAccessibleItems();

        std::ignore = services().build<StartupSignInUseCase>()();
        m_engine = std::make_unique<QQmlApplicationEngine>();
        IconPictures::addProviderTo(*m_engine);
        m_engine->addImportPath(u"qrc:/qt/qml"_s);
        connect(m_engine.get(), &QQmlEngine::warnings, this,
            [this](const QList<QQmlError>& warnings) { m_warnings += warnings; });
        m_engine->load(u"qrc:/qt/qml/Orvo/Shell/OrvoApp.qml"_s);
        QVERIFY(!m_engine->rootObjects().isEmpty());
        m_window = qobject_cast<QQuickWindow*>(m_engine->rootObjects().constFirst());
        QVERIFY(QTest::qWaitForWindowExposed(m_window, deadline));
        const auto hasStarted = [this] {
            m_clock->advance(1s); // the time that the start screen is shown
            return m_client->authState.value() == QVAuthState::signedOut;
        };
        QVERIFY(waitUntil(hasStarted));
    }

    void cleanupTestCase()
    {
        m_engine.reset();
        services().clear();
        QVERIFY2(m_warnings.isEmpty(), qPrintable(QDebug::toString(m_warnings)));
    }

    void init()
    {
        // Two clicks of a test count as a double click, even on a busy computer.
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(60'000);
    }

    void cleanup()
    {
        m_client->set(QVAuthState::signedOut);
        QTRY_VERIFY(!router().state().hasSignedInArea);
        QVERIFY2(m_warnings.isEmpty(), qPrintable(QDebug::toString(m_warnings)));
    }

    void everyRouteOpens()
    {
        openAllRoutes();
        signIn();
        openAllRoutes();
    }

    void aDialogWithoutItsPropertiesShowsANotice_data()
    {
        QTest::addColumn<QString>("dialog");
        QTest::addColumn<QVariantMap>("properties");
        QTest::newRow("missing") << u"showMeetingErrorDialog"_s
                                 << QVariantMap{{u"title"_s, u"Call"_s}};
        QTest::newRow("of the wrong kind")
            << u"contactInvitationDialog"_s << QVariantMap{{u"invitation"_s, 5}};
    }

    void aDialogWithoutItsPropertiesShowsANotice()
    {
        QFETCH(QString, dialog);
        QFETCH(QVariantMap, properties);
        signIn();
        router().push(dialog, {}, properties);
        QTRY_VERIFY(find(*m_window->contentItem(), u"This can't be shown."_s));
        QCOMPARE(m_warnings.size(), 1);
        m_warnings.clear();
    }

    // Even an invisible animation would keep the processor busy.
    void anIdleWindowIsNotDrawn()
    {
        QSignalSpy frames(m_window, &QQuickWindow::frameSwapped);
        const auto isIdle = [&] {
            frames.clear();
            QTest::qWait(200);
            return frames.isEmpty();
        };
        QVERIFY(waitUntil(isIdle));
        signIn();
        QVERIFY(waitUntil(isIdle));
    }

    void theLeftPanelGrowsWithTheWindow_data()
    {
        QTest::addColumn<int>("window");
        QTest::addColumn<qreal>("panel");
        QTest::newRow("small") << 1000 << 344.0;
        QTest::newRow("middle") << 1440 << 370.5;
        QTest::newRow("large") << 1920 << 397.0;
    }

    void theLeftPanelGrowsWithTheWindow()
    {
        QFETCH(int, window);
        QFETCH(qreal, panel);
        signIn();
        m_window->showNormal(); // on a small screen the window starts maximized
        m_window->resize(window, 900);
        const auto* shell = m_window->findChild<QQuickItem*>(u"homeShell"_s);
        QVERIFY(shell);
        QTRY_COMPARE(shell->childItems().constFirst()->childItems().constFirst()->width(), panel);
    }

    void linksOpenPagesAfterTheSignIn()
    {
        const auto links = services().resolve<DeepLinkHolder>();
        m_client->set(QVAuthState::unauthenticated); // during a sign-in
        links->receive(QUrl(u"orvo://open/my-profile"_s));
        signIn();
        QTRY_COMPARE(router().state().path, u"/my-profile"_s);

        links->receive(QUrl(u"orvo://notification"_s));
        links->receive(QUrl(u"orvo://open/no/such/page"_s));
        QTest::qWait(10);
        QCOMPARE(router().state().path, u"/my-profile"_s);

        m_client->set(QVAuthState::unknown); // reconnecting
        links->receive(QUrl(u"orvo://open/user-settings"_s));
        QTRY_COMPARE(router().state().path, u"/user-settings"_s);

        m_client->set(QVAuthState::signedOut);
        links->receive(QUrl(u"orvo://open/conversations/chat/5/1"_s));
        QTRY_COMPARE(router().state().path, u"/sign-in"_s);
    }

    void closedMenusAndDialogsReturnTheFocus()
    {
        signIn();
        auto* menu = m_window->findChild<QQuickItem*>(u"userMenu"_s);
        menu->forceActiveFocus(Qt::TabFocusReason);
        QTest::keyClick(m_window, Qt::Key_Return);
        const QQuickItem* entry = m_window->activeFocusItem();
        QCOMPARE(entry->property("text").toString(), u"Set description…"_s);
        QTest::keyClick(m_window, Qt::Key_Escape);
        QCOMPARE(m_window->activeFocusItem(), menu);

        QTest::keyClick(m_window, Qt::Key_Return);
        router().go(u"/scheme-editor"_s); // like a click on a notification
        QTRY_VERIFY(!menu->property("isOpen").toBool());
        QTRY_VERIFY(!menu->isVisible());
        router().go(u"/conversations"_s);
        QTRY_VERIFY(menu->isVisible());
        menu->forceActiveFocus(Qt::TabFocusReason);

        router().push(u"addContactDialog"_s);
        QTRY_VERIFY(!menu->hasActiveFocus());
        QTest::keyClick(m_window, Qt::Key_Backtab); // from the field to "Close"
        QTest::keyClick(m_window, Qt::Key_Return);
        QTRY_COMPARE(m_window->activeFocusItem(), menu);
        router().push(u"addContactDialog"_s);
        QTRY_VERIFY(!menu->hasActiveFocus());
        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_COMPARE(m_window->activeFocusItem(), menu);
        QTRY_COMPARE(router().state().path, u"/conversations"_s);
    }

    void aNewPageHasANameAndTheFocus_data()
    {
        QTest::addColumn<QString>("path");
        QTest::addColumn<QString>("name");
        QTest::newRow("settings") << u"/user-settings"_s << u"Settings"_s;
        QTest::newRow("chat") << u"/conversations/chat/67890/1"_s << u"67890"_s;
    }

    void aNewPageHasANameAndTheFocus()
    {
        QFETCH(QString, path);
        QFETCH(QString, name);
        signIn();
        router().go(path);
        const auto focusedPage = [this]() -> QString {
            QQuickItem* item = m_window->activeFocusItem();
            if (!item->activeFocusOnTab())
                return u"without a place for it: "_s
                    + QLatin1String(item->metaObject()->className());
            const QAccessibleInterface* reader = QAccessible::queryAccessibleInterface(item);
            while (reader && reader->role() != QAccessible::LayeredPane)
                reader = reader->parent();
            return reader ? reader->text(QAccessible::Name) : QString();
        };
        QTRY_COMPARE(focusedPage(), name);
    }

    void openingAnOpenChatAgainFocusesItsEditor()
    {
        signIn();
        QObject* navigator = navigatorOf(m_engine.get());
        const QVariant jan = QVariant::fromValue(Interlocutor{u"67890"_s, InterlocutorType::user});
        const auto choose = [&] {
            return QMetaObject::invokeMethod(navigator, "chatRequested", Q_ARG(QVariant, jan));
        };
        QVERIFY(choose());
        QTRY_COMPARE(router().homePages()->rowCount(), 2);
        QTRY_VERIFY(m_window->activeFocusItem()->property("cursorPosition").isValid());
        const QQuickItem* editor = m_window->activeFocusItem();

        auto* menu = m_window->findChild<QQuickItem*>(u"userMenu"_s);
        const QPointF centre(menu->width() / 2, menu->height() / 2);
        QTest::mouseClick(m_window, Qt::LeftButton, {}, menu->mapToScene(centre).toPoint());
        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_COMPARE(m_window->activeFocusItem(), editor);
        menu->forceActiveFocus(Qt::TabFocusReason);
        QVERIFY(choose());
        QTRY_COMPARE(m_window->activeFocusItem(), editor);
    }

    void returningToTheSignInPageFocusesItsField()
    {
        QTRY_VERIFY(m_window->activeFocusItem()->property("text").isValid());
        const QQuickItem* field = m_window->activeFocusItem();
        const auto follow = [this](const QString& text) {
            const QQuickItem* link = find(*m_window->contentItem(), text);
            QVERIFY(link);
            const QPointF end(link->width() - 5, link->height() / 2);
            QTest::mouseClick(m_window, Qt::LeftButton, {}, link->mapToScene(end).toPoint());
        };
        follow(u"Forgot your password?"_s);
        QTRY_COMPARE(router().state().path, u"/forgot-password"_s);
        waitUntilStill(*m_window);
        follow(u"Back to Login"_s);
        QTRY_COMPARE(m_window->activeFocusItem(), field);
    }

    void unrequestedDialogsDoNotTakeTheFocus()
    {
        signIn();
        router().openChat({u"67890"_s, InterlocutorType::user});
        QTRY_VERIFY(m_window->activeFocusItem()->property("cursorPosition").isValid());
        const QQuickItem* editor = m_window->activeFocusItem();
        const auto written = [&] { return editor->property("text").toString(); };
        QList<ContactInvitation> invitations;
        for (int i = 0; i < 5; ++i) {
            invitations.append({QString::number(i), {QString::number(i)}});
            m_invitations->give(invitations);
            router().push(u"contactInvitationDialog"_s, {},
                {{u"invitation"_s, QVariant::fromValue(invitations.last())}});
            type(u"a "_s);
            QTRY_COMPARE(router().dialogs()->rowCount(), i + 1);
            type(u"b "_s);
        }
        services().resolve<KnownMeetings>()->apply(
            CallStartedSignal{{u"call"_s, {u"1"_s}, QDateTime::currentDateTime()}});
        m_clock->advance(1s); // no other device has answered
        waitUntilStill(*m_window);
        type(u"c "_s);
        QCOMPARE(written(), u"a b a b a b a b a b c "_s);

        type(u"\t"_s);
        QCOMPARE(m_window->activeFocusItem()->property("text").toString(), u"Close"_s);
        type(u"\r"_s);
        QTRY_COMPARE(m_window->activeFocusItem(), editor);
        type(u"d"_s);
        QCOMPARE(written(), u"a b a b a b a b a b c d"_s);
        QCOMPARE(router().dialogs()->rowCount(), 5);
        router().push(u"showMeetingErrorDialog"_s, {},
            {{u"message"_s, u"No call"_s}, {u"title"_s, u"Call"_s}});
        QTRY_COMPARE(router().dialogs()->rowCount(), 6);
        type(u"e"_s);
        QCOMPARE(written(), u"a b a b a b a b a b c de"_s);
        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_COMPARE(router().dialogs()->rowCount(), 5);

        invitations.takeFirst(); // answered on another device
        m_invitations->give(invitations);
        QTRY_COMPARE(router().dialogs()->rowCount(), 4);
        QCOMPARE(m_window->activeFocusItem(), editor);
    }

    void aFormWithChangesIsOnlyClosedAfterAQuestion()
    {
        signIn();
        const auto open = [this] {
            router().push(u"addContactDialog"_s);
            QTRY_VERIFY(m_window->activeFocusItem()
                && m_window->activeFocusItem()->property("cursorPosition").isValid());
        };
        QTRY_VERIFY(m_window->findChild<QQuickItem*>(u"userMenu"_s));
        m_window->findChild<QQuickItem*>(u"userMenu"_s)->forceActiveFocus();
        const QString question = u"/unsaved-changes-dialog"_s;
        const QString form = u"/conversations/add-contact-dialog"_s;

        open();
        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_COMPARE(router().state().path, u"/conversations"_s);

        open();
        type(u"67"_s);
        const QQuickItem* field = m_window->activeFocusItem();
        QTest::mouseClick(m_window, Qt::LeftButton, {}, {5, 5});
        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_COMPARE(router().state().path, question);
        QTRY_VERIFY(find(*m_window->contentItem(), u"Keep editing"_s));
        QTest::keyClick(m_window, Qt::Key_Return);
        QTRY_COMPARE(router().state().path, form);
        QTRY_COMPARE(m_window->activeFocusItem(), field);
        QCOMPARE(field->property("text").toString(), u"67"_s);

        // Escape closes the dialog above the form, not the form.
        const ContactInvitation invitation{u"1"_s, {u"1"_s}};
        m_invitations->give({invitation});
        router().push(
            u"contactInvitationDialog"_s, {}, {{u"invitation"_s, QVariant::fromValue(invitation)}});
        QTRY_COMPARE(router().dialogs()->rowCount(), 2);
        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_COMPARE(router().state().path, form);

        router().openLink(u"/conversations/chat/5/1"_s);
        QTRY_COMPARE(router().state().path, question);
        const auto isAsked = [this] {
            const QQuickItem* focused = m_window->activeFocusItem();
            return focused && focused->property("text") == u"Keep editing"_s;
        };
        QTRY_VERIFY(isAsked());
        type(u"\t\r"_s);
        QTRY_COMPARE(router().state().path, u"/conversations/chat/5/1"_s);
        QCOMPARE(router().dialogs()->rowCount(), 0);

        open();
        type(u"67"_s);
        router().back();
        QTRY_COMPARE(router().state().path, question);
        m_client->set(QVAuthState::signedOut);
        QTRY_COMPARE(router().state().path, u"/sign-in"_s);
        QCOMPARE(router().dialogs()->rowCount(), 0);
    }

    void textTypedDuringAQuestionDoesNotReachTheChat()
    {
        signIn();
        const QQuickItem* editor = openChat(u"54321"_s);
        type(u"draft"_s);
        router().push(u"addContactDialog"_s);
        QTRY_VERIFY(isEditorFocused() && !editor->hasActiveFocus());
        type(u"67"_s);
        const QQuickItem* field = m_window->activeFocusItem();
        const QString chat = u"/conversations/chat/54321/1"_s;
        for (const bool isDropped : {false, true}) {
            router().openLink(chat); // like a click on a notification
            QTRY_COMPARE(router().state().path, u"/unsaved-changes-dialog"_s);
            waitUntilStill(*m_window);
            type(u"x"_s);
            QCOMPARE(editor->property("text").toString(), u"draft"_s);
            type(isDropped ? u"\t\r"_s : u"\r"_s);
            QTRY_COMPARE(m_window->activeFocusItem(), isDropped ? editor : field);
        }
        QCOMPARE(router().state().path, chat);
    }

    void aChatOpensBelowThePaymentDialog()
    {
        signIn();
        QVERIFY(openChat(u"22222"_s));
        router().push(u"paymentStatusObserverDialog"_s);
        const auto isInDialog = [this] {
            const QQuickItem* item = m_window->activeFocusItem();
            return item && item->property("text").toString().startsWith(u"Do not close"_s);
        };
        for (const QString& chat :
            {u"/conversations/chat/22222/1"_s, u"/conversations/chat/33333/1"_s}) {
            QTRY_VERIFY(isInDialog());
            router().openLink(chat); // like a click on a notification
            QTRY_COMPARE(router().state().pagePath, chat);
            QTest::keyClick(m_window, Qt::Key_Escape);
            QTest::qWait(50);
            QCOMPARE(router().dialogs()->rowCount(), 1);
        }
        QTRY_VERIFY(isInDialog());
        type(u"x \r"_s);
        QVERIFY(isInDialog());
        type(u"\t\r"_s); // presses the dialog's close button
        QTRY_COMPARE(router().dialogs()->rowCount(), 0);
        QTRY_VERIFY(isEditorFocused());
        type(u"y"_s);
        QCOMPARE(m_window->activeFocusItem()->property("text").toString(), u"y"_s);
    }

    void aFormBelowAPageIsHiddenNotClosed()
    {
        signIn();
        router().push(u"addContactDialog"_s);
        QTRY_VERIFY(isEditorFocused());
        const QQuickItem* field = m_window->activeFocusItem();
        type(u"67"_s);
        router().push(u"userSettings"_s); // like a call on phones
        QTRY_VERIFY(!field->isVisible());
        QTRY_VERIFY(!field->hasActiveFocus());
        router().back();
        QTRY_COMPARE(m_window->activeFocusItem(), field);
        QCOMPARE(field->property("text").toString(), u"67"_s);
    }

    void closingTheWindowAsksAboutUnsavedChanges()
    {
        signIn();
        router().push(u"addContactDialog"_s);
        QTRY_VERIFY(isEditorFocused());
        type(u"67"_s);
        for (int i = 0; i < 2; ++i) {
            QVERIFY(!m_window->close());
            QTRY_COMPARE(router().state().path, u"/unsaved-changes-dialog"_s);
            QCOMPARE(router().dialogs()->rowCount(), 2);
        }
        waitUntilStill(*m_window);
        type(u"\r"_s);
        QTRY_COMPARE(router().state().path, u"/conversations/add-contact-dialog"_s);
    }

    void typedTextGoesToTheOpenChat()
    {
        signIn();
        const QQuickItem* editor = openChat(u"11111"_s);
        type(u"a"_s);
        const auto leave = [&] {
            QTest::mouseClick(m_window, Qt::LeftButton, {}, {m_window->width() - 40, 150});
            QVERIFY(!editor->hasActiveFocus());
        };
        leave();
        type(u" "_s);
        leave();
        QGuiApplication::clipboard()->setText(u"b"_s);
        QTest::keyClick(m_window, Qt::Key_V, Qt::ControlModifier);
        leave();
        type(u"\r"_s); // sends nothing
        QCOMPARE(m_window->activeFocusItem(), editor);
        QCOMPARE(editor->property("text").toString(), u"a b"_s);
    }

    void enterDoesNotPressAButtonBelowANotice()
    {
        signIn();
        QTRY_VERIFY(m_window->findChild<QQuickItem*>(u"userMenu"_s));
        auto* menu = m_window->findChild<QQuickItem*>(u"userMenu"_s);
        waitUntilStill(*m_window);
        menu->forceActiveFocus(Qt::TabFocusReason);
        router().push(u"showMeetingErrorDialog"_s, {},
            {{u"message"_s, u"Cannot open photo"_s}, {u"title"_s, u"Choose photo"_s}});
        QTRY_COMPARE(router().dialogs()->rowCount(), 1);
        QCOMPARE(m_window->activeFocusItem(), menu);
        type(u"\r"_s);
        QVERIFY(!menu->property("isOpen").toBool());
        type(u"\r"_s);
        QTRY_COMPARE(router().dialogs()->rowCount(), 0);
        QTRY_COMPARE(m_window->activeFocusItem(), menu);
    }

    void aMenuClosesWhenAChatOpens()
    {
        signIn();
        QTRY_VERIFY(m_window->findChild<QQuickItem*>(u"userMenu"_s));
        auto* menu = m_window->findChild<QQuickItem*>(u"userMenu"_s);
        for (int i = 0; i < 2; ++i) {
            menu->forceActiveFocus(Qt::TabFocusReason);
            QTest::keyClick(m_window, Qt::Key_Return);
            QVERIFY(menu->property("isOpen").toBool());
            router().openLink(u"/conversations/chat/5/1"_s); // like a click on a notification
            QTRY_VERIFY(!menu->property("isOpen").toBool());
            QTRY_VERIFY(isEditorFocused());
        }
    }

    void aDoubleClickOnlyOpensAMenu()
    {
        signIn();
        QTRY_VERIFY(m_window->findChild<QQuickItem*>(u"userMenu"_s));
        const auto* menu = m_window->findChild<QQuickItem*>(u"userMenu"_s);
        const QPoint place = menu->mapToScene(menu->boundingRect().center()).toPoint();
        QTest::mouseClick(m_window, Qt::LeftButton, {}, place);
        QTest::mouseClick(m_window, Qt::LeftButton, {}, place);
        QVERIFY(menu->property("isOpen").toBool());
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(0); // prevents a double click
        QTest::mouseClick(m_window, Qt::LeftButton, {}, place);
        QTRY_VERIFY(!menu->property("isOpen").toBool());
    }

    void aDoubleClickOnlyOpensAPage()
    {
        const QQuickItem* button = find(*m_window->contentItem(), u"Create an account"_s);
        QVERIFY(button);
        const QPointF place(
            button->width() - 20, button->height() / 2); // the place of "Sign in" on the next page
        const QPoint onWindow = button->mapToScene(place).toPoint();
        for (int i = 0; i < 2; ++i) {
            QTest::mouseClick(m_window, Qt::LeftButton, {}, onWindow);
            QTRY_COMPARE(router().state().path, u"/register"_s);
        }
        QCoreApplication::processEvents(); // opens the chosen page
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(0); // prevents a double click
        QCOMPARE(router().state().path, u"/register"_s);
        QTest::mouseClick(m_window, Qt::LeftButton, {}, onWindow);
        QTRY_COMPARE(router().state().path, u"/sign-in"_s);
    }

    void clickedButtonsLeaveTheFocusInTheField()
    {
        signIn();
        router().openChat({u"67890"_s, InterlocutorType::user});
        QTRY_VERIFY(m_window->activeFocusItem()->property("cursorPosition").isValid());
        const QQuickItem* editor = m_window->activeFocusItem();
        const auto* menu = m_window->findChild<QQuickItem*>(u"userMenu"_s);
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(0); // prevents a double click
        for (const bool isOpen : {true, false}) {
            const QPointF onMenu = menu->mapToScene(menu->boundingRect().center());
            QTest::mouseClick(m_window, Qt::LeftButton, {}, onMenu.toPoint());
            QTRY_COMPARE(menu->property("isOpen").toBool(), isOpen);
        }
        init();
        QTRY_COMPARE(m_window->activeFocusItem(), editor);
        for (const QString& button : {u"Send"_s, u"Send"_s}) { // the second click sends nothing
            type(u"a"_s);
            const QQuickItem* item = find(*m_window->contentItem(), button);
            QVERIFY(item);
            const QPoint place = item->mapToScene(item->boundingRect().center()).toPoint();
            QTest::mouseClick(m_window, Qt::LeftButton, {}, place);
            QTest::mouseClick(m_window, Qt::LeftButton, {}, place);
            QCOMPARE(m_window->activeFocusItem(), editor);
        }
        QTest::keyClick(m_window, Qt::Key_Tab);
        QVERIFY(m_window->activeFocusItem() != editor);
        type(u"b"_s);
        QCOMPARE(m_window->activeFocusItem(), editor);
        QCOMPARE(editor->property("text").toString(), u"b"_s);
        QTest::mouseClick(m_window, Qt::LeftButton, {}, {m_window->width() - 40, 150});
        QVERIFY(m_window->activeFocusItem() != editor);
    }

    void aNewDeviceCodeCanBeTypedAtOnce()
    {
        m_client->signInResult
            = LoginRefused(QVLoginFailureReason::loginFailedReasonNeedVerification, 12345);
        QTRY_VERIFY(m_window->activeFocusItem()->property("text").isValid());
        type(u"12345\tpass\r"_s);

        const QQuickItem* resend = find(*m_window->contentItem(), u"Didn't receive the email?"_s);
        QVERIFY(resend);
        const QPointF link(resend->width() - 5, resend->height() / 2);
        QTest::mouseClick(m_window, Qt::LeftButton, {}, resend->mapToScene(link).toPoint());
        QVERIFY(m_http->requests.back().url.path().contains(u"/pass/resendDeviceToken"));
        type(u"12"_s);
        QCOMPARE(m_window->activeFocusItem()->property("text").toString(), u"12"_s);
    }

    void onlyOneOfSeveralInvitationsOpensADialog()
    {
        signIn();
        m_invitations->announce({{u"n1"_s, {u"5001"_s}}, {u"n2"_s, {u"5002"_s}}});
        QTRY_COMPARE(router().dialogs()->rowCount(), 1);
        m_invitations->announce({{u"n1"_s, {u"5001"_s}}, {u"n3"_s, {u"5003"_s}}});
        QTest::qWait(50);
        QCOMPARE(router().dialogs()->rowCount(), 1);
    }

    void anEarlyInvitationIsShownAfterTheSignIn()
    {
        m_invitations->announce({{u"n1"_s, {u"5001"_s}}});
        signIn();
        QTRY_COMPARE(router().dialogs()->rowCount(), 1);
    }

    void thePresenceOfInvitingUsersIsRequestedOnce()
    {
        signIn();
        const auto invitations = services().resolve<AnnouncedInvitations>();
        const auto listening = invitations->start();
        m_client->sent.clear();
        const auto invite = [this](int number) {
            m_client->receive(
                QVServerEventGenericMessage{.eventType = ServerEventType::eventTypeNotification,
                    .data = uR"({"items": [{"id": "n%1", "subtype": "invitations/contacts",
                        "template": "invitations/contacts",
                        "sender": {"type": "user", "id": "%1"}}]})"_s.arg(number),
                    .genericType = u"new"_s});
            m_clock->advance(0ms);
        };
        for (int number = 5001; number <= 5020; ++number)
            invite(number);
        QCOMPARE(invitations->pending.value().size(), 20);
        const auto requestedPresences = [this] {
            return std::ranges::count_if(m_client->sent, [](const ClientPacket& packet) {
                return std::holds_alternative<CliAddNotifyAalnumPacket>(packet);
            });
        };
        QTRY_COMPARE(requestedPresences(), 20);
        invite(5021);
        QTRY_VERIFY(requestedPresences() > 20);
        QCOMPARE(requestedPresences(), 21);
    }

    void aFileDialogDisablesTheWindow()
    {
        signIn();
        auto* menu = m_window->findChild<QQuickItem*>(u"userMenu"_s);
        menu->forceActiveFocus();
        const auto files = services().resolve<FilePickerService>();
        const auto openDialog = [&] {
            std::ignore = files->pickFile({});
            QTRY_VERIFY(files->needsOwnDialog.value());
        };
        openDialog();
        const auto opensMenu = [&] {
            const QPointF centre(menu->width() / 2, menu->height() / 2);
            QTest::mouseClick(m_window, Qt::LeftButton, {}, menu->mapToScene(centre).toPoint());
            return menu->property("isOpen").toBool();
        };
        // Newer versions of Qt show the dialog in its own window.
        const auto pressEscape
            = [] { QTest::keyClick(QGuiApplication::focusWindow(), Qt::Key_Escape); };
        QVERIFY(!opensMenu());
        pressEscape();
        QTRY_VERIFY(!files->isActive.value());
        m_window->requestActivate();
        QTRY_COMPARE(m_window->activeFocusItem(), menu);
        QVERIFY(waitUntil(opensMenu));

        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_VERIFY(!menu->property("isOpen").toBool());
        router().push(u"addContactDialog"_s);
        QTRY_VERIFY(!menu->hasActiveFocus());
        openDialog();
        pressEscape();
        QTRY_VERIFY(!files->isActive.value());
        QCOMPARE(router().dialogs()->rowCount(), 1);
        QTest::keyClick(m_window, Qt::Key_Escape);
        QTRY_COMPARE(router().dialogs()->rowCount(), 0);
        const auto isFileDialog
            = [](const QObject* child) { return child->inherits("QQuickFileDialogImpl"); };
        QTRY_VERIFY(std::ranges::none_of(m_window->children(), isFileDialog));
    }

private:
    void openAllRoutes()
    {
        const auto given = givenProperties(m_engine.get());
        for (const Route& route : routeTable(true)) {
            const QString location
                = QString(route.path).replace(u":id"_s, u"5"_s).replace(u":type"_s, u"1"_s);
            router().go(location, given.value(route.name));
            QCoreApplication::processEvents();
        }
    }

    void signIn()
    {
        m_client->set(QVConnectionState::connected);
        m_client->set(SignedInUser{12345});
        m_client->set(QVAuthState::authenticated);
        QTRY_VERIFY(router().state().showsSignedInArea);
    }

    bool isEditorFocused() const
    {
        const QQuickItem* item = m_window->activeFocusItem();
        return item && item->property("cursorPosition").isValid();
    }

    const QQuickItem* openChat(const QString& number)
    {
        router().openChat({number, InterlocutorType::user});
        return waitUntil([this] { return isEditorFocused(); }) ? m_window->activeFocusItem()
                                                               : nullptr;
    }

    static const QQuickItem* find(const QQuickItem& item, const QString& beginning)
    {
        if (item.property("text").toString().startsWith(beginning))
            return &item;
        for (const QQuickItem* child : item.childItems()) {
            if (const QQuickItem* found = find(*child, beginning))
                return found;
        }
        return nullptr;
    }

    void type(const QString& text)
    {
        for (const QChar letter : text) {
            const Qt::Key key = letter == u'\t' ? Qt::Key_Tab
                : letter == u'\r'               ? Qt::Key_Return
                                                : Qt::Key_unknown;
            QTest::sendKeyEvent(QTest::Click, m_window, key, letter, {});
        }
    }

    static AppRouter& router() { return *services().resolve<AppRouter>(); }

    QTemporaryDir m_folder;
    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<FakeHttpTransport> m_http;
    std::shared_ptr<FakeClock> m_clock;
    const std::shared_ptr<FakeInvitations> m_invitations = std::make_shared<FakeInvitations>();
    std::shared_ptr<OpenedPages> m_pages;
    std::unique_ptr<QQmlApplicationEngine> m_engine;
    QQuickWindow* m_window = nullptr;
    QList<QQmlError> m_warnings;
};

QTEST_MAIN(ShellTest)
#include "shell_test.moc"
