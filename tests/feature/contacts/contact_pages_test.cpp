#include "fakes/contacts_session.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QRegularExpression>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const bool isPhone = qputenv("QT_QUICK_CONTROLS_MOBILE", "1");

// Tests the contact pages of the phone layout. Finds their items by the visible texts.
class ContactPagesTest : public QObject {
    Q_OBJECT

    const Interlocutor zofia{u"5"_s, InterlocutorType::user};

    static ViewUnderTest page(const QString& name, const QVariantMap& properties = {})
    {
        return ViewUnderTest(QUrl(u"qrc:/qt/qml/Orvo/Contacts/%1.qml"_s.arg(name)), properties);
    }

    // Records the requests that the view sends to the router with `signal`.
    static std::unique_ptr<QSignalSpy> routerSignals(const ViewUnderTest& view, const char* signal)
    {
        return std::make_unique<QSignalSpy>(navigatorOf(qmlEngine(view.root())), signal);
    }

    static void clickInPopup(const ViewUnderTest& view, const QString& text)
    {
        QTRY_VERIFY(view.findInPopup(text));
        waitUntilStill(*view.root()->window());
        const QQuickItem* item = view.findInPopup(text);
        QVERIFY(item);
        const QPointF centre = item->mapToScene(item->boundingRect().center());
        QTest::mouseClick(item->window(), Qt::LeftButton, {}, centre.toPoint());
    }

private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(u"."_s)); }

    void aChatOpensWithTheChosenPerson()
    {
        const ContactsSession session;
        session.setList({.groups = {{.id = 1001, .name = u"Biuro"_s}},
            .contacts = {ContactsSession::person(1, u"Anna"_s, {1001}),
                ContactsSession::person(2, u"Jan"_s, {1001})}});
        ViewUnderTest view = page(u"NewGroupChatPage"_s);
        view.root()->setSize({360, 640});
        QVERIFY(view.isShown());
        const auto tick = [&](const QString& name) {
            QTRY_VERIFY(view.find(name));
            view.find(name)->forceActiveFocus(Qt::TabFocusReason);
            QTest::keyClick(view.root()->window(), Qt::Key_Space);
        };
        QTRY_VERIFY(view.find(u"Anna"_s));
        QCoreApplication::processEvents(); // starts the selection
        tick(u"Anna"_s);
        QTRY_VERIFY(view.find(u"1 selected"_s));
        view.click(u"Deselect all"_s);
        QTRY_VERIFY(view.find(u"0 selected"_s));

        const auto chats = routerSignals(view, SIGNAL(chatRequested(QVariant)));
        const auto closings = routerSignals(view, SIGNAL(closeRequested(QQuickItem*)));
        tick(u"Jan"_s);
        QTRY_VERIFY(view.find(u"1 selected"_s));
        QVERIFY(closings->isEmpty());
        view.click(u"Create"_s);
        QTRY_COMPARE(chats->size(), 1);
        QCOMPARE(closings->size(), 1);
        QCOMPARE(chats->at(0).at(0).value<QVariant>().value<Interlocutor>().id, u"2"_s);
    }

    void thePageClosesAfterTheLastInvitation()
    {
        const ContactsSession session;
        session.invitations->give({{u"n1"_s, zofia}, {u"n2"_s, {u"6"_s, InterlocutorType::user}}});
        ViewUnderTest view = page(u"InvitationsPage"_s);
        view.root()->setSize({360, 640});
        QVERIFY(view.isShown());
        QVERIFY(view.find(u"(2)"_s));
        const auto pages
            = routerSignals(view, SIGNAL(pushWithValuesRequested(QString, QVariant, QVariant)));
        QTRY_VERIFY(view.find(u"5"_s)->width() > 300);
        view.click(u"5"_s);
        QCOMPARE(pages->size(), 1);
        QCOMPARE(pages->at(0).at(0).toString(), u"userProfile"_s);

        session.invitations->answer = InvitationRejectFailure();
        view.click(u"Delete"_s);
        session.clock->advance(1s);
        QTRY_VERIFY(view.find(u"Failed to delete invitation"_s));
        QCOMPARE(session.invitations->answers, QStringList{u"reject n1"_s});

        const auto closings = routerSignals(view, SIGNAL(closeRequested(QQuickItem*)));
        session.invitations->give({});
        QCOMPARE(closings->size(), 1);
    }

    void aProfileOffersActionsForTheRelation()
    {
        const ContactsSession session;
        session.setList({});
        session.profiles->profile = PublicProfile{
            .id = u"5"_s, .label = u"Zofia Mazur"_s, .email = u"zofia@klient.example"_s};
        ViewUnderTest view
            = page(u"UserProfileCompactPage"_s, {{u"interlocutor"_s, QVariant::fromValue(zofia)}});
        view.root()->setSize({360, 640});
        QVERIFY(view.isShown());
        QTRY_VERIFY(view.find(u"Zofia Mazur"_s));
        const auto dialogs
            = routerSignals(view, SIGNAL(pushWithValuesRequested(QString, QVariant, QVariant)));
        QTRY_VERIFY(view.find(u"Contact options"_s));
        view.click(u"Contact options"_s);
        clickInPopup(view, u"Add to contacts"_s);
        QTRY_COMPARE(dialogs->size(), 1);
        QCOMPARE(dialogs->at(0).at(0).toString(), u"addUserContactProcessingDialog"_s);
        QTRY_VERIFY(!view.isPopupOpen());

        view.click(u"zofia@klient.example"_s);
        clickInPopup(view, u"Copy"_s);
        QCOMPARE(QGuiApplication::clipboard()->text(), u"zofia@klient.example"_s);
        QTRY_VERIFY(!view.isPopupOpen());
        view.click(u"zofia@klient.example"_s);
        clickInPopup(view, u"Send Email"_s);
        QCOMPARE(session.pages->opened, QList{QUrl(u"mailto:zofia@klient.example"_s)});
        QTRY_VERIFY(!view.isPopupOpen());

        session.invitations->give({{u"n1"_s, zofia}});
        QTRY_VERIFY(view.find(u"Approve invitation"_s));
        QVERIFY(!view.find(u"Contact options"_s));
        session.invitations->answer = InvitationAcceptFailure();
        view.click(u"Approve invitation"_s);
        session.clock->advance(1s);
        QTRY_VERIFY(view.find(u"Failed to approve invitation"_s));
    }

    void theDialogStaysOpenAfterAFailedAddition()
    {
        const ContactsSession session;
        session.edits->answer = PublicProfileNotFoundFailure();
        const ViewUnderTest refused
            = page(u"AddContactProcessingDialog"_s, {{u"contactId"_s, u"5"_s}});
        const auto closings = routerSignals(refused, SIGNAL(closeRequested(QQuickItem*)));
        session.clock->advance(400ms);
        QTRY_VERIFY(refused.find(u"Failed to add user"_s));
        QVERIFY(closings->isEmpty());

        session.edits->answer = {};
        const ViewUnderTest added
            = page(u"AddContactProcessingDialog"_s, {{u"contactId"_s, u"6"_s}});
        const auto ends = routerSignals(added, SIGNAL(closeRequested(QQuickItem*)));
        session.clock->advance(400ms);
        QTRY_COMPARE(ends->size(), 1);
        QCOMPARE(session.edits->made, (QStringList{u"add 5"_s, u"add 6"_s}));
    }
};

QTEST_MAIN(ContactPagesTest)
#include "contact_pages_test.moc"
