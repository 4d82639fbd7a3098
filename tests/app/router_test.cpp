#include "app/router/app_router.h"
#include "app/router/route_table.h"
#include "app/router/sign_in_redirect.h"
#include "fakes/fake_qv_client.h"

#include <QTest>

using namespace Qt::StringLiterals;

class RouterTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void signInDecidesWhatIsShown_data()
    {
        QTest::addColumn<QVAuthState>("state");
        QTest::addColumn<bool>("autoSignIn");
        QTest::addColumn<QStringList>("shown");

        // The pages that are shown for the paths in requestedPaths().
        const QStringList requested = requestedPaths();
        QTest::newRow("starting") << QVAuthState::initial << false << requested;
        QTest::newRow("reconnecting") << QVAuthState::unknown << false << requested;
        QTest::newRow("signed in") << QVAuthState::authenticated << false
                                   << QStringList{u"/conversations"_s, u"/scheme-choice"_s,
                                          u"/conversations"_s, requested[3]};
        QTest::newRow("signed out")
            << QVAuthState::signedOut << true
            << QStringList{u"/sign-in"_s, requested[1], requested[2], u"/sign-in"_s};
        QTest::newRow("session lost")
            << QVAuthState::unauthenticated << false
            << QStringList{requested[0], requested[1], requested[2], u"/sign-in"_s};
        QTest::newRow("session coming back") << QVAuthState::unauthenticated << true << requested;
    }

    void signInDecidesWhatIsShown()
    {
        QFETCH(QVAuthState, state);
        QFETCH(bool, autoSignIn);
        QFETCH(QStringList, shown);
        for (qsizetype i = 0; i < shown.size(); ++i) {
            const QString page = signInRedirect(requestedPaths()[i], state, autoSignIn)
                                     .value_or(requestedPaths()[i]);
            QCOMPARE(page, shown[i]);
            QVERIFY(!signInRedirect(page, state, autoSignIn)); // is never redirected again
        }
    }

    void viewsGetTheValuesOfTheirLocation_data()
    {
        QTest::addColumn<QString>("location");
        QTest::addColumn<std::optional<QVariantMap>>("inputs");

        const auto user = QVariant::fromValue(Interlocutor{u"77"_s, InterlocutorType::user});
        const auto group = QVariant::fromValue(Interlocutor{u"77"_s, InterlocutorType::conference});
        const auto row = [](const char* name, const QString& location,
                             const std::optional<QVariantMap>& inputs) {
            QTest::newRow(name) << location << inputs;
        };
        const auto chat = [](QVariantMap inputs) {
            for (const auto& [name, view] : {std::pair(u"header"_s, u"Contacts/ChatHeader"_s),
                     {u"attachments"_s, u"Attachments/MessageAttachments"_s},
                     {u"callBanner"_s, u"Calls/CallInProgressBanner"_s},
                     {u"callButton"_s, u"Calls/StartCallAction"_s}})
                inputs.insert(name, QUrl(u"qrc:/qt/qml/Orvo/"_s + view + u".qml"_s));
            return inputs;
        };
        row("group chat", u"/conversations/chat/77/2"_s, chat({{u"interlocutor"_s, group}}));
        row("chat of no type", u"/conversations/chat/77/3"_s, {});
        row("chat of a type in words", u"/conversations/chat/77/x"_s, {});
        row("half a message", u"/conversations/chat/77/1?messageId=1a"_s,
            chat({{u"interlocutor"_s, user}}));
        row("chat at a message", u"/conversations/chat/77/1?messageId=1a&conversationId=2b"_s,
            chat({{u"interlocutor"_s, user}, {u"messageId"_s, u"1a"_s},
                {u"conversationId"_s, u"2b"_s}}));
        row("profile", u"/conversations/user-profile/77/2"_s,
            QVariantMap{{u"interlocutor"_s, user}});
        row("members of a chat", u"/conversations/chat/77/2/chat-members-dialog"_s,
            QVariantMap{{u"interlocutor"_s, group}});
    }

    void viewsGetTheValuesOfTheirLocation()
    {
        QFETCH(QString, location);
        QFETCH(std::optional<QVariantMap>, inputs);
        const auto routes = routeTable(false);
        const auto matches = matchRoutes(routes, location);
        QVERIFY(!matches.empty());
        QCOMPARE(matches.back().route->inputs(matches.back().state), inputs);
    }

    void developerPagesNeedADeveloperBuild()
    {
        QVERIFY(matchRoutes(routeTable(false), u"/dev-menu"_s).empty());
        QVERIFY(!matchRoutes(routeTable(true), u"/dev-menu"_s).empty());
    }

    void pagesFollowTheSession()
    {
        QVERIFY(shows(u"/"_s));
        m_client->set(QVAuthState::signedOut);
        QVERIFY(shows(u"/sign-in"_s));
        QVERIFY(!m_router.state().hasSignedInArea);

        m_client->set(QVAuthState::authenticated);
        QVERIFY(shows(u"/conversations"_s));
        m_router.go(u"/scheme-choice"_s); // hides the signed-in area, but keeps it
        QVERIFY(shows(u"/scheme-choice"_s));
        QVERIFY(m_router.state().hasSignedInArea && !m_router.state().showsSignedInArea);
        m_router.push(u"myProfile"_s);
        m_router.push(u"changePassword"_s);
        QVERIFY(shows(u"/my-profile/change-password"_s));
        QCOMPARE(m_router.dialogs()->rowCount(), 1);

        m_client->set(QVAuthState::signedOut);
        QVERIFY(shows(u"/sign-in"_s));
        QCOMPARE(m_router.dialogs()->rowCount(), 0);
        QCOMPARE(m_router.homePages()->rowCount(), 0);
        QVERIFY(!m_router.state().hasSignedInArea);
    }

    void viewsGetTheAttachedProperties()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.push(u"renameConferenceDialog"_s, {{u"id"_s, 77}, {u"type"_s, 2}},
            {{u"currentName"_s, u"Sales"_s}});
        QVERIFY(shows(u"/conversations/chat/77/2/rename-conference-dialog"_s));
        const auto group = Interlocutor{u"77"_s, InterlocutorType::conference};
        const QVariant dialog
            = m_router.dialogs()->data(m_router.dialogs()->index(0, 0), RoutedPagesModel::ItemRole);
        const QVariantMap expected{
            {u"currentName"_s, u"Sales"_s}, {u"interlocutor"_s, QVariant::fromValue(group)}};
        QCOMPARE(dialog.value<RoutedPage>().inputs, expected);
    }

    void linksOnlyShowPages()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/my-profile"_s);
        for (const auto state : {QVAuthState::authenticated, QVAuthState::unknown}) {
            m_client->set(state);
            for (const auto& path : {u"/sign-in"_s, u"/register"_s, u"/forgot-password/"_s, u"/"_s,
                     u"/my-profile/removeOrganizationDialog"_s,
                     u"/conversations/remove-user-contact-processing-dialog/5"_s,
                     u"/conversations/chat/5/1/video-conference"_s}) {
                m_router.openLink(path);
                QVERIFY2(shows(u"/my-profile"_s), qPrintable(path));
            }
        }
        m_router.openLink(u"/conversations/chat/5/1"_s);
        QVERIFY(shows(u"/conversations/chat/5/1"_s));

        m_client->set(QVAuthState::signedOut);
        m_router.openLink(u"/register"_s);
        QVERIFY(shows(u"/register"_s));
    }

    void dialogsOpenOverTheCurrentPage()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/my-profile"_s);
        m_router.go(u"/conversations/add-contact-dialog"_s);
        m_router.push(u"addContactDialog"_s); // pressed twice
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
        QCOMPARE(m_router.dialogs()->rowCount(), 1);
        m_router.push(u"changeDescription"_s);
        QVERIFY(shows(u"/conversations/change-description-dialog"_s));
        QCOMPARE(m_router.dialogs()->rowCount(), 2);
        m_router.go(u"/my-profile/avatar-crop"_s);
        QVERIFY(shows(u"/my-profile/avatar-crop"_s));
        QCOMPARE(m_router.dialogs()->rowCount(), 1);
        m_router.close(topmost(m_router.dialogs()));
        QVERIFY(shows(u"/my-profile"_s));
        m_router.close(topmost(m_router.homePages()));
        QVERIFY(shows(u"/my-profile"_s));
    }

    void aChatOpensOverWhatIsShown()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/conversations"_s);
        const auto group = [](int id) {
            return Interlocutor{QString::number(id), InterlocutorType::conference};
        };
        m_router.openChat(group(15), {}, u"m1"_s);
        QVERIFY(shows(u"/conversations/chat/15/2"_s));
        for (int id = 16; id < 30; ++id)
            m_router.openChat(group(id));
        QVERIFY(shows(u"/conversations/chat/29/2"_s));
        QCOMPARE(m_router.homePages()->rowCount(), 3); // only the lowest page and the topmost two

        m_router.push(u"videoConference"_s, {{u"id"_s, 29}, {u"type"_s, 2}});
        QVERIFY(shows(u"/conversations/chat/29/2/video-conference"_s));
        QVERIFY(m_router.state().hasHome && !m_router.state().showsSignedInArea);
        m_router.close(topmost(m_router.rootPages()));
        m_router.close(topmost(m_router.homePages()));
        QVERIFY(shows(u"/conversations/chat/28/2"_s));
    }

    void openPagesAreToldThatTheyAreOpenedAgain()
    {
        m_client->set(QVAuthState::authenticated);
        QList<int> opened;
        const QObject listener;
        connect(
            &m_router, &AppRouter::openedAgain, &listener, [&](int key) { opened.append(key); });
        const Interlocutor jan{u"5"_s, InterlocutorType::user};
        m_router.openLink(u"/conversations/chat/5/1"_s);
        QVERIFY(shows(u"/conversations/chat/5/1"_s));
        const int chat = topmost(m_router.homePages());
        QCOMPARE(opened, QList<int>());
        m_router.openChat(jan);
        QVERIFY(shows(u"/conversations/chat/5/1"_s));
        m_router.openChat({u"6"_s, InterlocutorType::user});
        m_router.push(u"addContactDialog"_s);
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
        m_router.openLink(u"/conversations/chat/5/1"_s); // like a click on a notification
        QVERIFY(shows(u"/conversations/chat/5/1"_s));
        QCOMPARE(opened, (QList{chat, chat}));
        QCOMPARE(topmost(m_router.homePages()), chat);
        m_router.openChat(jan, u"c"_s, u"m"_s);
        QVERIFY(shows(u"/conversations/chat/5/1"_s));
        QCOMPARE(opened.size(), 2);
    }

    void unrequestedDialogsDoNotChangeTheLocation()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/conversations/chat/5/1"_s);
        m_router.push(u"contactInvitationDialog"_s);
        QCoreApplication::processEvents();
        QCOMPARE(m_router.dialogs()->rowCount(), 1);
        QCOMPARE(m_location->location.value(), u"/conversations/chat/5/1"_s);
        m_router.push(u"addContactDialog"_s);
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
    }

    void aCoveredPageCanBeClosed()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/conversations/chat/5/1"_s);
        m_router.push(u"videoConference"_s, {{u"id"_s, 5}, {u"type"_s, 1}});
        m_router.push(u"addContactDialog"_s);
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
        const int call = topmost(m_router.rootPages());
        m_router.close(call);
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
        QCOMPARE(m_router.state().pagePath, u"/conversations/chat/5/1"_s);
        m_router.close(call);
        QCOMPARE(m_router.dialogs()->rowCount(), 1);
    }

    void theUserIsAskedAboutEachFormWithChanges()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/organization-info"_s);
        m_router.push(u"addContactDialog"_s);
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
        const int page = topmost(m_router.navigationBarPages());
        m_router.setChanged(page, true);
        m_router.setChanged(topmost(m_router.dialogs()), true);
        m_router.back();
        QVERIFY(shows(u"/unsaved-changes-dialog"_s));
        m_router.discardChanges();
        QVERIFY(shows(u"/organization-info"_s));

        m_router.go(u"/conversations"_s);
        QVERIFY(shows(u"/unsaved-changes-dialog"_s));
        m_router.close(topmost(m_router.dialogs()));
        QVERIFY(shows(u"/organization-info"_s));
        m_router.go(u"/conversations"_s);
        m_router.discardChanges();
        QVERIFY(shows(u"/conversations"_s));
    }

    void savingTheChangesClosesTheQuestion()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.push(u"addContactDialog"_s);
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
        const int form = topmost(m_router.dialogs());
        m_router.setChanged(form, true);
        m_router.back();
        QVERIFY(shows(u"/unsaved-changes-dialog"_s));
        m_router.setChanged(form, false);
        QVERIFY(shows(u"/conversations"_s));
    }

    void theUserIsAskedAboutAFormOverACall()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/conversations/chat/5/1/video-conference"_s);
        m_router.push(u"addContactDialog"_s);
        QVERIFY(shows(u"/conversations/add-contact-dialog"_s));
        m_router.setChanged(topmost(m_router.dialogs()), true);
        m_router.back();
        QVERIFY(shows(u"/unsaved-changes-dialog"_s));
    }

    void theUserIsAskedBeforeTheProgramEndsACall()
    {
        m_client->set(QVAuthState::authenticated);
        m_router.go(u"/organization-info"_s);
        m_router.setInCall(true);
        QVERIFY(!m_router.quit());
        QVERIFY(shows(u"/app-exit-confirmation-dialog"_s));

        m_router.setChanged(topmost(m_router.navigationBarPages()), true);
        m_router.close(topmost(m_router.dialogs()));
        QVERIFY(!m_router.quit(true));
        QVERIFY(shows(u"/unsaved-changes-dialog"_s));
    }

private:
    static QStringList requestedPaths()
    {
        return {u"/"_s, u"/register"_s, u"/set-password"_s, u"/conversations/chat/5/1"_s};
    }

    static int topmost(const QAbstractItemModel* pages)
    {
        return pages->index(pages->rowCount() - 1, 0)
            .data(RoutedPagesModel::ItemRole)
            .value<RoutedPage>()
            .key;
    }

    bool shows(const QString& path)
    {
        QCoreApplication::processEvents();
        return m_router.state().path == path && m_location->location.value() == path;
    }

    std::shared_ptr<FakeQVClient> m_client = std::make_shared<FakeQVClient>();
    std::shared_ptr<RouterLocationHolder> m_location = std::make_shared<RouterLocationHolder>();
    AppRouter m_router{routeTable(false), m_client, [] { return false; }, m_location};
};

QTEST_GUILESS_MAIN(RouterTest)
#include "router_test.moc"
