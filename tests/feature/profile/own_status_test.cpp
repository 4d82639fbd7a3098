#include "core/ui/avatars/interlocutor_profiles.h"
#include "fakes/signed_out_services.h"
#include "feature/profile/domain/own_presence.h"
#include "feature/profile/domain/own_profile.h"
#include "feature/profile/presentation/ai_bot_flag_cubit.h"
#include "view_under_test.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QSignalSpy>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using enum PresenceStatus;

void registerProfile(FeatureRegistration& feature);

static StatusChangePacket change(
    QVUserStatus status, const std::optional<QString>& description = std::nullopt)
{
    return {status,
        description ? StatusDescriptionFlag::descr : StatusDescriptionFlag::useLastDescription,
        description};
}

// Contains no profiles.
class EmptyDirectory : public PublicProfileRepository {
public:
    Task<ApiResult<PublicProfile>> fetchPublicProfile(
        QString /*number*/, WhenOffline /*whenOffline*/) override
    {
        co_return PublicProfileNotFoundFailure();
    }
};

// The status and description of the signed-in user, 12345.
class OwnStatusTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_services.emplace();
        m_client = m_services->client;
        registerProfile(m_services->feature);
        services().substitute<PublicProfileRepository>(std::make_shared<EmptyDirectory>());
        services().substitute(std::make_shared<ContactDirectory>());
        m_services->users.registerFor(m_services->helper, 12345);
        connectAgain();
        services().resolve<UserSession>()->start();
        m_client->sent.clear();
        m_own = services().resolve<OwnPresence>();
    }

    void cleanup()
    {
        m_own.reset();
        m_services.reset();
    }

    void aDescriptionLeavesTheStatusAsItIs()
    {
        m_own->describe(u"Back at 3"_s);
        QVERIFY(m_client->sent.empty()); // the user's status isn't known yet
        report(QVUserStatus::statusInvisible);
        QCOMPARE(sent(), change(QVUserStatus::statusInvisible, u"Back at 3"_s));
        report(QVUserStatus::statusInvisibleDescr, u"Back at 3"_s);
        m_own->describe(u"Back at 3"_s);
        QCOMPARE(m_client->sent.size(), 1u);

        // While this device is disconnected, another device makes the user visible.
        disconnect();
        m_own->describe({});
        QCOMPARE(m_own->shown.value(), (OwnStatus{unavailable, false, u""_s}));
        connectAgain();
        QCOMPARE(m_client->sent.size(), 1u);
        report(QVUserStatus::statusAvailDescr, u"Back at 3"_s);
        QCOMPARE(sent(), change(QVUserStatus::statusAvail, u""_s));
    }

    void aDescriptionIsSentLaterIfTheStatusStaysUnknown()
    {
        m_own->describe(u"Back at 3"_s);
        m_services->clock->advance(2999ms);
        QVERIFY(m_client->sent.empty());
        m_services->clock->advance(1ms);
        QCOMPARE(sent(), change(QVUserStatus::statusAvail, u"Back at 3"_s));
        report(QVUserStatus::statusDnd); // sent before the server got the description
        QCOMPARE(m_own->shown.value().description, u"Back at 3"_s);
        report(QVUserStatus::statusAvailDescr, u"Back at 3"_s);
        m_services->clock->advance(1min);
        QCOMPARE(m_client->sent.size(), 1u);
        QCOMPARE(m_own->shown.value(), (OwnStatus{available, false, u"Back at 3"_s}));
    }

    void theNewestChoiceWaitsForTheConnection()
    {
        report(QVUserStatus::statusAvailDescr, u"At work"_s);
        disconnect();
        m_own->chooseStatus(chatWithMe);
        m_own->chooseStatus(doNotDisturb);
        QVERIFY(m_client->sent.empty());
        QCOMPARE(m_own->shown.value(), (OwnStatus{unavailable, false, u"At work"_s}));

        connectAgain();
        QCOMPARE(m_client->sent.size(), 1u);
        QCOMPARE(sent(), change(QVUserStatus::statusDnd));
        report(QVUserStatus::statusAvailDescr, u"At work"_s); // the initial status
        QCOMPARE(m_own->shown.value(), (OwnStatus{doNotDisturb, true, u"At work"_s, available}));
        report(QVUserStatus::statusDndDescr, u"At work"_s);
        QCOMPARE(m_own->shown.value(), (OwnStatus{doNotDisturb, false, u"At work"_s}));

        disconnect();
        connectAgain();
        QCOMPARE(m_client->sent.size(), 1u);
    }

    void everyReplyEndsTheChange()
    {
        report(QVUserStatus::statusAvail);
        const OwnStatus before{available, false, u""_s};
        m_own->chooseStatus(available);
        QVERIFY(m_own->shown.value().isChanging);
        report(QVUserStatus::statusAvail);
        QCOMPARE(m_own->shown.value(), before);

        m_own->chooseStatus(doNotDisturb);
        report(QVUserStatus::statusAvail); // refused
        QCOMPARE(m_own->shown.value(), before);

        m_own->chooseStatus(doNotDisturb);
        m_services->clock->advance(10s);
        QVERIFY(m_own->shown.value().isChanging); // the reply may be delayed by a long text
        m_client->set(QVPingPongState::pongReceived);
        QCOMPARE(m_own->shown.value(), before);
        const size_t count = m_client->sent.size();
        disconnect(); // the connection was already dead
        connectAgain();
        QCOMPARE(m_client->sent.size(), count + 1);
        QCOMPARE(sent(), change(QVUserStatus::statusDnd));
    }

    void someAccountsMayChooseTheAssistant()
    {
        const QList<int> usual{
            int(available), int(chatWithMe), int(beRightBack), int(doNotDisturb), int(invisible)};
        QCOMPARE(AiBotFlagCubit().buildStatusChoices(), usual);
        m_client->receive(QVServerAccountSettingsMessage{{{u"ai_bot"_s, u"1"_s}}});
        const AiBotFlagCubit later;
        QVERIFY(later.state());
        QCOMPARE(later.buildStatusChoices().value(4), int(aibot));
        m_client->receive(
            QVServerAccountSettingsMessage{{{u"ai_bot"_s, u"true"_s}, {u"ai_bot"_s, u"1"_s}}});
        QVERIFY(!later.state());
    }

    void aNewStatusDoesNotReplaceTypedText()
    {
        report(QVUserStatus::statusDndDescr, u"<b>x</b>"_s);
        ViewUnderTest dialog(QUrl(u"qrc:/qt/qml/Orvo/Profile/SetDescriptionDialog.qml"_s));
        QVERIFY(dialog.isShown());
        dialog.click(u"Your description"_s);
        const QQuickItem* editor = dialog.root()->window()->activeFocusItem();
        QCOMPARE(editor->property("text"), u"<b>x</b>"_s);
        QTest::keyClick(dialog.root()->window(), Qt::Key_Exclam, Qt::ShiftModifier);
        report(QVUserStatus::statusAvailDescr, u"Elsewhere"_s);
        QCOMPARE(editor->property("text"), u"<b>x</b>!"_s);
        QVERIFY(dialog.find(u"9/255"_s));

        QSignalSpy closed(
            navigatorOf(qmlEngine(dialog.root())), SIGNAL(closeRequested(QQuickItem*)));
        dialog.click(u"Save"_s);
        QCOMPARE(closed.size(), 1);
        QCOMPARE(sent(), change(QVUserStatus::statusAvail, u"<b>x</b>!"_s));
        dialog.click(u"Clear"_s);
        QCOMPARE(sent(), change(QVUserStatus::statusAvail, u""_s));
    }

    void aPastedTextIsCutAtTheMaximumLength()
    {
        const QString before(250, u'a');
        report(QVUserStatus::statusAvailDescr, before);
        ViewUnderTest dialog(QUrl(u"qrc:/qt/qml/Orvo/Profile/SetDescriptionDialog.qml"_s));
        QVERIFY(dialog.isShown());
        dialog.click(u"Your description"_s);
        QQuickWindow* window = dialog.root()->window();
        const QQuickItem* editor = window->activeFocusItem();
        QGuiApplication::clipboard()->setText(u"bbbbbbbbbb"_s);
        QTest::keyClick(window, Qt::Key_Home, Qt::ControlModifier);
        QTest::keyClick(window, Qt::Key_V, Qt::ControlModifier);
        QCOMPARE(editor->property("text"), u"bbbbb"_s + before);
        QTest::keyClick(window, Qt::Key_Z, Qt::ControlModifier);
        QCOMPARE(editor->property("text"), before);
    }

private:
    void disconnect() const { m_client->set(QVConnectionState::disconnected); }

    void connectAgain() const
    {
        m_client->set(QVConnectionState::connected);
        m_client->set(QVAuthState::authenticated);
    }

    void report(QVUserStatus status, const QString& description = {}) const
    {
        QVServerNotifyMessage message;
        message.qvNumber = 12345;
        message.status = status;
        message.description = description;
        m_client->receive(message);
    }

    StatusChangePacket sent() const { return std::get<StatusChangePacket>(m_client->sent.back()); }

    std::optional<SignedOutServices> m_services;
    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<OwnPresence> m_own;
};

QTEST_MAIN(OwnStatusTest)
#include "own_status_test.moc"
