#include "core/messaging/acknowledgements.h"
#include "core/messaging/server_clock.h"
#include "core/ui/controls/accessible_items.h"
#include "fakes/contacts_session.h"
#include "fakes/fake_http_transport.h"
#include "feature/contacts/presentation/profile/user_profile_cubit.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "view_under_test.h"

#include <QAccessible>
#include <QQmlComponent>
#include <QSignalSpy>
#include <QStyleHints>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static QUrl viewOf(const QString& name)
{
    return QUrl(u"qrc:/qt/qml/Orvo/Contacts/%1.qml"_s.arg(name));
}

// Tests the desktop views of contacts. Finds their items by the visible texts.
class ContactViewsTest : public QObject {
    Q_OBJECT

    // Records the requests that the view sends to the router with `signal`.
    static std::unique_ptr<QSignalSpy> routerSignals(const ViewUnderTest& view, const char* signal)
    {
        return std::make_unique<QSignalSpy>(navigatorOf(qmlEngine(view.root())), signal);
    }

    static void type(const ViewUnderTest& view, const QString& text)
    {
        for (const QChar letter : text)
            QTest::keyClick(view.root()->window(), letter.toLatin1());
    }

    static void press(const ViewUnderTest& view, Qt::Key key)
    {
        QTest::keyClick(view.root()->window(), key);
    }

private Q_SLOTS:
    void initTestCase()
    {
        installAccessibleItems();
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(30);
    }

    void aSearchResultOpensByKeyboard()
    {
        const ContactsSession session;
        ContactList list{.groups = {{.id = 1001, .name = u"Biuro"_s}}};
        for (int number = 1; number <= 300; ++number) {
            const QString name = (number % 2 ? u"Anna %1"_s : u"Jan %1"_s).arg(number);
            list.contacts.push_back(ContactsSession::person(number, name, {1001}));
        }
        list.contacts.push_back(ContactsSession::person(301, u"Zofia Mazur"_s, {1001}));
        list.contacts.push_back(ContactsSession::person(302, u"Zofia Nowak"_s, {1001}));
        session.setList(std::move(list));
        session.directory->setPresence(u"302"_s, {PresenceStatus::doNotDisturb, {}, {}});
        ViewUnderTest view(viewOf(u"ContactsPanel"_s));
        view.root()->setSize({350, 600});
        QVERIFY(view.isShown());
        auto* tree = view.root()->findChild<QQuickItem*>(u"contactTree"_s);
        QTRY_VERIFY(tree->property("count").toInt() > 300);
        QMetaObject::invokeMethod(tree, "positionViewAtEnd");

        view.click(u"Search Contact"_s);
        type(view, u"jan"_s);
        session.clock->advance(200ms);
        QTRY_COMPARE(tree->property("contentY"), tree->property("originY"));

        type(view, u"x"_s);
        session.clock->advance(200ms);
        QTRY_VERIFY(view.find(u"Not found."_s));

        QTest::keySequence(view.root()->window(), QKeySequence::SelectAll);
        type(view, u"zof"_s); // Enter searches without the usual delay
        const auto chats = routerSignals(view, SIGNAL(chatRequested(QVariant)));
        const auto chosen
            = [&] { return chats->constLast().at(0).value<QVariant>().value<Interlocutor>().id; };
        press(view, Qt::Key_Return);
        QCOMPARE(chats->size(), 1);
        QCOMPARE(chosen(), u"301"_s);
        press(view, Qt::Key_Down);
        press(view, Qt::Key_Down);
        press(view, Qt::Key_Return);
        QCOMPARE(chats->size(), 2);
        QCOMPARE(chosen(), u"302"_s);

        const QAccessibleInterface* read = QAccessible::queryAccessibleInterface(tree);
        QStringList rows;
        for (int row = 0; row < read->childCount(); ++row)
            rows.append(read->child(row)->text(QAccessible::Name));
        QCOMPARE(rows, (QStringList{u"Biuro (2)"_s, u"Zofia Mazur"_s, u"Zofia Nowak"_s}));
        QCOMPARE(read->child(2)->text(QAccessible::Description), u"Do not disturb"_s);
    }

    void peopleAreFoundAndTicked()
    {
        const ContactsSession session;
        session.setList({.groups = {{.id = 1001, .name = u"Biuro"_s}},
            .contacts = {ContactsSession::person(1, u"Anna Łęcka"_s, {1001}),
                ContactsSession::person(2, u"Jan <img src=\"http://x.test/a.png\">"_s, {1001}),
                ContactsSession::person(3, u"Ewa Lecka"_s, {1001})}});
        ViewUnderTest view(viewOf(u"ContactsPanel"_s));
        view.root()->setSize({350, 600});
        QVERIFY(view.isShown());
        QTRY_VERIFY(view.find(u"Anna Łęcka"_s));
        QVERIFY(view.find(u"Jan <img src=\"http://x.test/a.png\">"_s));

        view.click(u"New Group Chat"_s);
        QTRY_VERIFY(!view.find(u"New Group Chat"_s));
        press(view, Qt::Key_Escape);
        QTRY_VERIFY(view.find(u"New Group Chat"_s));
        QTest::qWait(60); // ms; longer than the double-click interval
        view.click(u"New Group Chat"_s);
        const auto tick = [&](const QString& name) {
            auto* row = view.find(name);
            QVERIFY(row);
            row->forceActiveFocus(Qt::TabFocusReason);
            press(view, Qt::Key_Space);
        };
        const auto isAnnouncedAsTicked = [&](const QString& name) {
            const QAccessible::State state
                = QAccessible::queryAccessibleInterface(view.find(name))->state();
            return state.checkable && state.checked;
        };
        tick(u"Anna Łęcka"_s);
        QTRY_VERIFY(view.find(u"1 selected"_s));
        QVERIFY(isAnnouncedAsTicked(u"Anna Łęcka"_s));
        QVERIFY(!isAnnouncedAsTicked(u"Ewa Lecka"_s));
        view.click(u"Search Contact"_s);
        type(view, u"lecka"_s);
        session.clock->advance(200ms);
        const auto* tree = view.root()->findChild<QQuickItem*>(u"contactTree"_s);
        QTRY_COMPARE(tree->property("count").toInt(), 3); // the group and two people
        QCOMPARE(QAccessible::queryAccessibleInterface(view.root()->window()->activeFocusItem())
                     ->text(QAccessible::Description),
            u"Anna Łęcka"_s);
        tick(u"Ewa Lecka"_s);
        QTRY_VERIFY(view.find(u"2 selected"_s));
        tick(u"Anna Łęcka"_s);
        QTRY_VERIFY(view.find(u"1 selected"_s));

        const auto chats = routerSignals(view, SIGNAL(chatRequested(QVariant)));
        view.click(u"Create"_s);
        QTRY_COMPARE(chats->size(), 1);
        QCOMPARE(chats->at(0).at(0).value<QVariant>().value<Interlocutor>().id, u"3"_s);
        QTRY_COMPARE(tree->property("count").toInt(), 5); // the search is cleared
    }

    void aNewGroupOpensUnlessTheUserIsBusyElsewhere()
    {
        const ContactsSession session;
        services().registerLazySingleton<Acknowledgements, Acknowledgements>();
        services().registerLazySingleton<ServerClock, ServerClock>();
        services().registerLazySingleton<LastConversationDao, LastConversationDao>();
        services().substitute(session.database);
        services().substitute<ApiAuthorization>(std::make_shared<FakeApiAuthorization>());
        QVERIFY(await(session.client->signIn({}, {})));
        session.setList({.groups = {{.id = 1001, .name = u"Biuro"_s}},
            .contacts = {ContactsSession::person(1, u"Anna"_s, {1001}),
                ContactsSession::person(2, u"Jan"_s, {1001})}});
        ViewUnderTest view(viewOf(u"ContactsPanel"_s));
        view.root()->setSize({350, 600});
        QVERIFY(view.isShown());
        const auto chats = routerSignals(view, SIGNAL(chatRequested(QVariant)));
        size_t created = 0;
        const auto createGroup = [&] {
            QTRY_VERIFY(view.find(u"Anna"_s));
            view.rest();
            view.click(u"New Group Chat"_s);
            view.rest();
            for (const QString& name : {u"Anna"_s, u"Jan"_s}) {
                view.find(name)->forceActiveFocus(Qt::TabFocusReason);
                press(view, Qt::Key_Space);
            }
            QTRY_VERIFY(view.find(u"2 selected"_s));
            view.click(u"Create"_s);
            view.click(u"Create"_s); // ignored while the group is being created
            ++created;
            QTRY_COMPARE(session.client->sent.size(), created);
        };
        const auto confirmCreation = [&] {
            const auto number
                = std::get<CreateConferencePacket>(session.client->sent.back()).seqNumber;
            session.client->receive(QVServerConferenceCreatedMessage{number, u"1a2b"_s});
        };
        createGroup();
        confirmCreation();
        QTRY_COMPARE(chats->size(), 1);
        QTRY_VERIFY(view.find(u"New Group Chat"_s));

        createGroup();
        type(view, u"x"_s); // the user types in the meantime
        confirmCreation();
        QTRY_VERIFY(view.find(u"New Group Chat"_s));
        createGroup();
        session.router->moveTo(u"/conversations/chat/2/1"_s);
        confirmCreation();
        QTRY_VERIFY(view.find(u"New Group Chat"_s));
        QCOMPARE(chats->size(), 1);

        createGroup();
        const auto dialogs = routerSignals(view, SIGNAL(pushRequested(QString, QVariant)));
        session.advanceWithoutReplies(5s);
        QTRY_COMPARE(dialogs->size(), 1);
        QVERIFY(view.find(u"2 selected"_s)); // kept for another attempt
    }

    void aPersonIsAddedByNumber()
    {
        const ContactsSession session;
        ViewUnderTest view(viewOf(u"AddContactDialog"_s));
        QVERIFY(view.isShown());
        const auto submit = [&](const QString& number) {
            type(view, number);
            press(view, Qt::Key_Return);
            press(view, Qt::Key_Return); // ignored
            session.clock->advance(400ms);
        };
        session.edits->answer = ContactAlreadyInListFailure();
        submit(u"6x7"_s);
        QTRY_VERIFY(view.find(u"The contact already exists"_s));
        session.edits->answer = PublicProfileNotFoundFailure();
        submit(u"8"_s);
        QTRY_VERIFY(view.find(u"Failed to add user"_s));
        session.edits->answer = {};
        submit(u"9"_s);
        QTRY_VERIFY(view.find(u"User successfully added"_s));
        QVERIFY(!view.find(u"Add"_s));
        QCOMPARE(session.edits->made, (QStringList{u"add 67"_s, u"add 678"_s, u"add 6789"_s}));
    }

    void aNameIsChangedOnceItIsLongEnough()
    {
        const ContactsSession session;
        const Interlocutor zofia{u"3"_s, InterlocutorType::user};
        ViewUnderTest view(viewOf(u"RenameContactDialog"_s),
            {{u"interlocutor"_s, QVariant::fromValue(zofia)}, {u"currentName"_s, u"Zofia"_s}});
        QVERIFY(view.isShown());
        press(view, Qt::Key_Return); // ignored, since the name is unchanged
        QTest::keySequence(view.root()->window(), QKeySequence::SelectAll);
        type(view, u" Zo"_s);
        press(view, Qt::Key_Return);
        type(view, u"s"_s);
        session.edits->answer = UnknownContactFailure();
        press(view, Qt::Key_Return);
        session.clock->advance(400ms);
        QTRY_VERIFY(view.find(u"Failed to change the name"_s));
        QCOMPARE(session.edits->made, QStringList{u"call 3  Zos"_s});
    }

    void theDialogClosesAfterTheRemoval()
    {
        const ContactsSession session;
        ViewUnderTest view(viewOf(u"RemoveContactDialog"_s),
            {{u"contactId"_s, u"3"_s}, {u"name"_s, u"Zofia Mazur"_s}});
        QVERIFY(view.isShown());
        const auto closings = routerSignals(view, SIGNAL(closeRequested(QQuickItem*)));
        session.edits->answer = UnknownContactFailure();
        view.click(u"Yes, remove"_s);
        session.clock->advance(1s);
        QTRY_VERIFY(view.find(u"Failed to remove user"_s));
        session.edits->answer = {};
        view.click(u"Yes, remove"_s);
        session.clock->advance(1s);
        QVERIFY(closings->isEmpty());
        session.clock->advance(1s);
        QTRY_COMPARE(closings->size(), 1);
    }

    void anInvitationIsAnsweredOnce()
    {
        const ContactsSession session;
        const ContactInvitation invitation{u"n1"_s, {u"5"_s, InterlocutorType::user}};
        session.invitations->give({invitation});
        ViewUnderTest view(viewOf(u"ContactInvitationDialog"_s),
            {{u"invitation"_s, QVariant::fromValue(invitation)}});
        QVERIFY(view.isShown());
        QVERIFY(view.find(u"5"_s)); // the number, since the name isn't known
        session.invitations->answer = InvitationAcceptFailure();
        view.click(u"Approve"_s);
        view.click(u"Delete"_s);
        session.clock->advance(1s);
        QTRY_VERIFY(view.find(u"Failed to approve invitation"_s));
        session.invitations->answer = {};
        view.click(u"Approve"_s);
        QTRY_VERIFY(!view.find(u"Failed to approve invitation"_s));
        session.clock->advance(1s);
        QCOMPARE(session.invitations->answers, (QStringList{u"accept n1"_s, u"accept n1"_s}));

        const auto closings = routerSignals(view, SIGNAL(closeRequested(QQuickItem*)));
        session.invitations->give({}); // the user has answered on another device
        QCOMPARE(closings->size(), 1);
    }

    void strangersCanBeAddedOrTheirInvitationApproved()
    {
        const ContactsSession session;
        session.setList({});
        const Interlocutor stranger{u"5"_s, InterlocutorType::user};
        session.profiles->profile = PublicProfile{.id = u"5"_s};
        ViewUnderTest view(
            viewOf(u"UserProfilePage"_s), {{u"interlocutor"_s, QVariant::fromValue(stranger)}});
        view.root()->setSize({900, 600});
        QVERIFY(view.isShown());
        QTRY_VERIFY(view.find(u"Add to contacts"_s));
        view.click(u"Add to contacts"_s);
        session.clock->advance(1s);
        QCOMPARE(session.edits->made, QStringList{u"add 5"_s});

        session.invitations->give({{u"n1"_s, stranger}});
        QTRY_VERIFY(view.find(u"Approve invitation"_s));
        QTRY_VERIFY(!view.find(u"Add to contacts"_s));
        const auto dialogs = routerSignals(view, SIGNAL(pushRequested(QString, QVariant)));
        session.invitations->answer = InvitationAcceptFailure();
        view.click(u"Approve invitation"_s);
        QTRY_COMPARE(dialogs->size(), 1);
        session.invitations->give({{u"n1"_s, stranger}, {u"n2"_s, {u"6"_s}}});
        QCOMPARE(dialogs->size(), 1); // only one dialog for each failure
    }

    void anOutdatedProfileReplyIsIgnored()
    {
        const ContactsSession session;
        session.setList({});
        const auto first = session.profiles->slow.emplace();
        session.profiles->profile = PublicProfile{.label = u"Anna Nowak"_s};
        UserProfileCubit cubit;
        cubit.start({u"5"_s, InterlocutorType::user});
        session.setList({.contacts = {ContactsSession::person(5, u"Ania"_s, {3})}});
        QCOMPARE(cubit.state().displayName(), u"Anna Nowak"_s);
        first.completeOnce(PublicProfile{.label = u"Anna Lis"_s}); // the older reply
        QCOMPARE(cubit.state().displayName(), u"Anna Nowak"_s);
    }

    void aProfileIsShownAfterASuccessfulRetry()
    {
        const ContactsSession session;
        session.setList({});
        ViewUnderTest view(viewOf(u"UserProfilePage"_s),
            {{u"interlocutor"_s,
                QVariant::fromValue(Interlocutor{u"5"_s, InterlocutorType::user})}});
        view.root()->setSize({900, 600});
        QVERIFY(view.isShown());
        QTRY_VERIFY(view.find(u"Something went wrong, try again."_s));
        session.profiles->profile = PublicProfile{.id = u"5"_s, .label = u"Anna Nowak"_s};
        session.setList({.contacts = {ContactsSession::person(5, u"Ania"_s, {3})}});
        QTRY_VERIFY(view.find(u"Anna Nowak"_s));
        QTRY_VERIFY(!view.find(u"Something went wrong, try again."_s));
    }

    void aProfileShowsKnownValues()
    {
        const ContactsSession session;
        session.setList({.groups = {{.id = 1001, .name = u"Firma"_s},
                             {.id = 1002, .name = u"Biuro"_s, .parentId = 1001}},
            .contacts = {ContactsSession::person(5, u"Ania"_s, {3, 1002})}});
        ViewUnderTest view(viewOf(u"UserProfilePage"_s),
            {{u"interlocutor"_s,
                QVariant::fromValue(Interlocutor{u"5"_s, InterlocutorType::user})}});
        view.root()->setSize({900, 600});
        QVERIFY(view.isShown());
        QTRY_VERIFY(view.find(u"Something went wrong, try again."_s));

        session.profiles->profile = PublicProfile{.id = u"5"_s,
            .firstName = u"🏆 Anna"_s,
            .label = u"✅ 🏆 Anna Nowak "_s,
            .email = u"a?cc=b@c.test"_s,
            .phone = u"600 100 2003"_s,
            .website = u"javascript:alert(1)"_s};
        view.click(u"Refresh"_s);
        QTRY_VERIFY(view.find(u"Anna Nowak"_s));
        QVERIFY(view.find(u"Anna"_s));
        QVERIFY(view.find(u"Firma / Biuro"_s));
        QVERIFY(view.find(u"600 100 200 3"_s));
        view.rest();
        view.click(u"javascript:alert(1)"_s);
        view.click(u"a?cc=b@c.test"_s);
        QCOMPARE(session.pages->opened, QList{QUrl(u"mailto:a%3Fcc%3Db@c.test"_s)});

        const auto dialogs
            = routerSignals(view, SIGNAL(pushWithValuesRequested(QString, QVariant, QVariant)));
        QTRY_VERIFY(view.find(u"Remove contact"_s));
        view.click(u"Remove contact"_s);
        QCOMPARE(dialogs->size(), 1);
    }
};

QTEST_MAIN(ContactViewsTest)
#include "contact_views_test.moc"
