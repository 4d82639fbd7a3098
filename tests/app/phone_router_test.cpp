#include "app/router/app_router.h"
#include "app/router/open_interlocutor.h"
#include "app/router/route_table.h"
#include "fakes/fake_qv_client.h"

#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;

static const bool isPhone = qputenv("QT_QUICK_CONTROLS_MOBILE", "1");

// Tests the router's differences on phones.
class PhoneRouterTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_client->set(QVAuthState::authenticated); }

    void backClosesOnePageAtATime()
    {
        m_router.go(u"/conversations/contacts"_s);
        m_router.openChat(m_jan);
        m_router.push(u"userProfile"_s, {{u"id"_s, 5}, {u"type"_s, 1}});
        m_router.push(u"addContactDialog"_s);
        for (const auto& path :
            {u"/conversations/add-contact-dialog"_s, u"/conversations/user-profile/5/1"_s,
                u"/conversations/chat/5/1"_s, u"/conversations/contacts"_s, u"/conversations"_s,
                u"/app-exit-confirmation-dialog"_s, u"/conversations"_s}) {
            QVERIFY2(shows(path), qPrintable(path));
            m_router.back();
        }
    }

    void aCallOpensOverAFormWithChanges()
    {
        const QString call = u"/conversations/chat/5/1/video-conference"_s;
        m_router.push(u"editProfile"_s);
        const QString form = u"/my-profile/change-password/edit-profile"_s;
        QVERIFY(shows(form));
        const auto* pages = m_router.signedInPages();
        const auto key = pages->index(pages->rowCount() - 1, 0)
                             .data(RoutedPagesModel::ItemRole)
                             .value<RoutedPage>()
                             .key;
        m_router.setChanged(key, true);
        m_router.go(call);
        QVERIFY(shows(call));
        m_router.back();
        QVERIFY(shows(form));

        m_router.setChanged(key, false);
        m_router.go(call);
        QVERIFY(shows(call));
        m_router.back();
        QVERIFY(shows(u"/conversations/chat/5/1"_s));
    }

    void goingBackAlwaysEndsAtTheConversations_data()
    {
        QTest::addColumn<QString>("location");
        QTest::addColumn<int>("steps");
        QTest::newRow("a page beside them") << u"/my-profile"_s << 1;
        QTest::newRow("a page of a page") << u"/user-settings/open-source-licenses"_s << 2;
        QTest::newRow("no page") << u"/register"_s << 1;
    }

    void goingBackAlwaysEndsAtTheConversations()
    {
        QFETCH(QString, location);
        QFETCH(int, steps);
        m_router.go(location);
        QVERIFY(shows(location));
        for (int i = 0; i < steps; ++i)
            m_router.back();
        QVERIFY(shows(u"/conversations"_s));
    }

    void signedOutUsersCanEndTheProgram()
    {
        m_client->set(QVAuthState::signedOut);
        QVERIFY(shows(u"/sign-in"_s));
        m_router.back();
        QVERIFY(shows(u"/app-exit-confirmation-dialog"_s));
        QVERIFY(!m_router.state().hasSignedInArea);
        m_router.back();
        m_router.push(u"forgotPassword"_s);
        QVERIFY(shows(u"/forgot-password"_s));
        m_router.back();
        QVERIFY(shows(u"/sign-in"_s));
        m_router.go(u"/register"_s); // only exists on desktops
        QVERIFY(shows(u"/sign-in"_s));
    }

    // The page's view has already been destroyed, because two other pages covered it.
    void aClosedPageIsReported()
    {
        m_router.go(u"/conversations/search"_s);
        QVERIFY(shows(u"/conversations/search"_s));
        const QSignalSpy closed(&m_router, &AppRouter::pageClosed);
        m_router.openChat(m_jan);
        m_router.push(u"userProfile"_s, {{u"id"_s, 5}, {u"type"_s, 1}});
        QVERIFY(shows(u"/conversations/user-profile/5/1"_s));
        QTRY_COMPARE(m_router.signedInPages()->rowCount(), 2);
        QVERIFY(closed.isEmpty());
        m_router.openConversationsPage();
        QVERIFY(shows(u"/conversations"_s));
        QCOMPARE(closed.count(QList<QVariant>{u"conversationsSearch"_s}), 1);
    }

    void aCoveredChatIsNotRead()
    {
        RoutedInterlocutor open;
        open.follow(u"/conversations/chat/5/1"_s, true);
        QCOMPARE(open.chat.value(), m_jan);
        open.follow(u"/conversations/chat/5/1/chat-members-dialog"_s, true);
        QVERIFY(!open.chat.value());
        QCOMPARE(open.chatOrProfile.value(), m_jan);
    }

private:
    bool shows(const QString& path)
    {
        QCoreApplication::processEvents();
        return m_router.state().path == path;
    }

    const Interlocutor m_jan{u"5"_s, InterlocutorType::user};
    std::shared_ptr<FakeQVClient> m_client = std::make_shared<FakeQVClient>();
    AppRouter m_router{
        routeTable(true), m_client, [] { return false; }, std::make_shared<RouterLocationHolder>()};
};

QTEST_GUILESS_MAIN(PhoneRouterTest)
#include "phone_router_test.moc"
