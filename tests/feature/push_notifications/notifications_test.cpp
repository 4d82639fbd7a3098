#include "app/router/open_interlocutor.h"
#include "core/messaging/protocol/hex_id.h"
#include "fakes/chat_session.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/fake_push_messaging.h"
#include "fakes/notification_server.h"
#include "fakes/user_pictures.h"
#include "feature/push_notifications/domain/call_notification_handler.h"
#include "feature/push_notifications/domain/notification_handlers.h"
#include "feature/push_notifications/domain/push_notification_handler.h"

#include <QBuffer>
#include <QElapsedTimer>
#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

const Interlocutor anna{u"111"_s, InterlocutorType::user};
const QString annasChat = u"/conversations/chat/111/1"_s;
const Interlocutor team{u"1a2b"_s, InterlocutorType::conference};

// Returns a different picture URL for each user. Only Anna's picture has a known version.
class PicturesForAll : public NumbersAsNames {
public:
    InterlocutorAvatarUrls avatarUrlsOf(const QString& userId) const override
    {
        return {.smallAddress = u"http://pictures.test/"_s + userId};
    }
    Subscription followAvatar(const Interlocutor& interlocutor,
        std::function<void(const AvatarRecord&)> listener) override
    {
        if (interlocutor == anna)
            listener({.version = 1});
        return {};
    }
};

HttpReply redPicture()
{
    QImage picture(60, 60, QImage::Format_RGB32);
    picture.fill(Qt::red);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    picture.save(&buffer, "PNG");
    return {.status = 200, .body = bytes};
}

ContactList contactsOf(const std::vector<std::pair<Interlocutor, QString>>& names)
{
    ContactList list;
    for (const auto& [interlocutor, name] : names) {
        const bool isGroup = interlocutor.isConference();
        const auto id
            = isGroup ? ContactAttributeKind::conferenceId : ContactAttributeKind::qvNumber;
        list.contacts.push_back({
            .kind = isGroup ? ContactKind::conference : ContactKind::user,
            .attributes = {{id, 1, interlocutor.id}, {ContactAttributeKind::showName, 2, name}},
        });
    }
    return list;
}

} // namespace

// A taskbar that shows numbers on its icons.
class TaskbarNumbers : public QObject {
    Q_OBJECT

public:
    explicit TaskbarNumbers(std::function<void(int)> listener)
        : m_listener(std::move(listener))
    {
        QDBusConnection::sessionBus().connect({}, {}, u"com.canonical.Unity.LauncherEntry"_s,
            u"Update"_s, this, SLOT(update(QString, QVariantMap)));
    }

private Q_SLOTS:
    void update(const QString& program, const QVariantMap& values)
    {
        if (program == u"application://orvo.desktop")
            m_listener(values[u"count-visible"_s].toBool() ? values[u"count"_s].toInt() : 0);
    }

private:
    std::function<void(int)> m_listener;
};

class NotificationsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        QGuiApplication::setDesktopFileName(u"orvo"_s);
        m_desktop.start();
        m_window->attachWindow(&m_mainWindow);
    }

    void init()
    {
        m_http->reply = redPicture();
        m_client->set(SignedInUser{12345});
        m_client->setLoginTime(m_clock->now());
        m_contacts->setBook(std::make_shared<const ContactBook>(
            contactsOf({{anna, u"Anna & Co"_s}}), std::vector<Contact>()));
        m_lifecycle->follow(Qt::ApplicationInactive);
        m_router->moveTo(u"/conversations"_s);
        m_toasts = std::make_shared<ToastNotificationService>(m_preferences);
        m_notifications = std::make_shared<SystemNotificationService>(
            m_toasts, std::make_shared<PicturesForAll>(), m_pictures, m_clock);
        m_session = {
            MessageNotificationHandler{m_client, m_tracker, m_contacts, m_open, m_notifications}(),
            ClearNotificationsHandler{m_client, m_tracker, m_lifecycle, m_open, m_notifications}(),
            NotificationTapHandler{m_window, m_links, m_notifications}(),
        };
    }

    void cleanup()
    {
        m_session.clear();
        QTRY_COMPARE(m_desktop.texts(), QStringList());
    }

    void toastsHavePicturesAndTextsAsTyped()
    {
        write(anna, u"1 < 2 & <b>x</b> (https://a.example/b"_s);
        QTRY_COMPARE(m_desktop.toasts.size(), 1);
        const ShownToast toast = m_desktop.toasts.constFirst();
        QCOMPARE(toast.title, u"Anna & Co"_s);
        // The invisible character keeps the desktop from turning the address into a link.
        QCOMPARE(toast.text, u"1 &lt; 2 &amp; &lt;b&gt;x&lt;/b&gt; (\u2060https://a.example/b"_s);
        QCOMPARE(toast.picture.size(), QSize(50, 50));
        QCOMPARE(toast.picture.pixelColor(25, 25), QColor(Qt::red));

        write({u"999"_s, InterlocutorType::user}, u"from a stranger"_s);
        QTRY_COMPARE(m_desktop.toasts.size(), 2);
        QCOMPARE(m_desktop.toasts.constLast().picture.pixelColor(25, 25), QColor(Qt::red));
    }

    void onlyNewTextsOutOfViewShowToasts()
    {
        m_lifecycle->follow(Qt::ApplicationActive);
        m_router->moveTo(annasChat);
        write(anna, u"in front"_s);
        write(team, u"elsewhere"_s);
        write(team, u"waited for the sign-in"_s, -1s);
        m_router->moveTo(annasChat + u"/image-preview"_s);
        write(anna, u"behind a picture"_s);
        QTRY_COMPARE(m_desktop.texts(), QStringList({u"elsewhere"_s, u"behind a picture"_s}));
        m_router->moveTo(annasChat);
        m_lifecycle->follow(Qt::ApplicationInactive);
        write(anna, u"now behind"_s);
        QTRY_COMPARE(m_desktop.texts(), QStringList({u"elsewhere"_s, u"now behind"_s}));
        m_lifecycle->follow(Qt::ApplicationActive);
        QTRY_COMPARE(m_desktop.texts(), QStringList());
    }

    // Qt still reports the application as active when its window is hidden.
    void textsShowToastsWhileTheWindowIsInTheTray()
    {
        m_mainWindow.show();
        m_lifecycle->follow(Qt::ApplicationActive);
        m_router->moveTo(annasChat);
        write(anna, u"in front"_s);
        m_mainWindow.hide();
        write(anna, u"in the tray"_s);
        QTRY_COMPARE(m_desktop.texts(), QStringList(u"in the tray"_s));
        m_mainWindow.show();
        QTRY_COMPARE(m_desktop.texts(), QStringList());
    }

    void toastsAreRemovedOnceTheirTextsAreRead()
    {
        for (const QString& text : {u"1"_s, u"2"_s, u"3"_s}) {
            write(anna, text);
            m_clock->advance(1s);
        }
        write(team, u"4"_s);
        QTRY_COMPARE(m_desktop.toasts.size(), 4);
        const ProtocolUserId reader{SignInIdentityType::numerical, anna.id};
        const QString secondText = hexIdText(m_lastMessage - 2);
        m_client->receive(QVServerForwardedMessageReadMessage{.messageId = secondText,
            .interlocutor = {.kind = InterlocutorAddressKind::unifiedId, .userId = reader}});
        QTRY_COMPARE(m_desktop.texts(), QStringList({u"3"_s, u"4"_s}));
        m_lifecycle->follow(Qt::ApplicationActive);
    }

    void textsThatAreReadBeforeTheirPictureArrivesShowNoToast()
    {
        const auto slow = std::make_shared<SlowTransport>();
        m_notifications = std::make_shared<SystemNotificationService>(
            std::make_shared<ToastNotificationService>(m_preferences),
            std::make_shared<PicturesForAll>(), userPictures(slow, m_slowFolder.path()), m_clock);
        m_session = {
            MessageNotificationHandler{m_client, m_tracker, m_contacts, m_open, m_notifications}(),
            ClearNotificationsHandler{m_client, m_tracker, m_lifecycle, m_open, m_notifications}()};
        const int before = m_desktop.requests;
        write(anna, u"read soon"_s);
        write(team, u"shown without a picture"_s);
        QTest::qWait(50);
        m_notifications->removeTexts(anna);
        QCOMPARE(m_desktop.requests, before);
        m_clock->advance(3s);
        QTRY_COMPARE(m_desktop.texts(), QStringList(u"shown without a picture"_s));
        QVERIFY(m_desktop.toasts.constFirst().picture.isNull());

        write(anna, u"never shown"_s);
        m_session.clear(); // signed out
        m_clock->advance(3s);
        QTRY_COMPARE(m_desktop.texts(), QStringList());
        QCOMPARE(m_desktop.requests, before + 1);
        slow->reply.completeOnce(std::nullopt);
    }

    void onlyTheNewestOfManyTextsShowToasts()
    {
        const int before = m_desktop.requests;
        for (int i = 1; i <= 500; ++i) {
            write(team, QString::number(i));
            m_clock->advance(2ms);
            if (i % 10 == 0)
                QTest::qWait(1);
        }
        m_clock->advance(1s);
        QTRY_COMPARE(m_desktop.texts(), QStringList({u"498"_s, u"499"_s, u"500"_s}));
        QVERIFY2(m_desktop.requests - before < 20, "the desktop gets too much to do");
        for (int i = 1; i <= 6; ++i) {
            m_clock->advance(100ms);
            write(team, u"slower"_s);
        }
        QTRY_COMPARE(m_desktop.toasts.size(), 9);
    }

    void clicksOpenConversations()
    {
        QList<QUrl> opened;
        const Subscription links
            = m_links->watchDeepLinks([&](const QUrl& link) { opened.append(link); });
        write(anna, u"hej"_s);
        write(team, u"hej"_s);
        m_notifications->show(CallNotificationData{
            .event = CallEvent::end, .meetingId = u"m"_s, .interlocutor = anna, .name = u"Anna"_s});
        QTRY_COMPARE(m_desktop.toasts.size(), 3);
        m_desktop.click(u"Audio-video call ended"_s);
        m_desktop.click(u"111 to Group Chat"_s);
        m_desktop.click(u"Anna & Co to Group Chat"_s);
        m_desktop.click(u"Anna & Co"_s);
        const QString address = u"orvo://open/conversations/chat/"_s;
        QTRY_COMPARE(
            opened, QList<QUrl>({QUrl(address + u"1a2b/2"_s), QUrl(address + u"111/1"_s)}));
    }

    void unansweredCallsLeaveOneToast()
    {
        const auto meetings = std::make_shared<KnownMeetings>(std::make_shared<SystemClock>());
        m_session.push_back(
            CallNotificationHandler{meetings, m_contacts, m_lifecycle, m_notifications}());
        const KnownMeeting call{.meetingId = u"m1"_s, .interlocutor = anna};
        const KnownMeeting groupCall{.meetingId = u"m2"_s, .interlocutor = team};
        meetings->apply(CallStartedSignal{call});
        meetings->apply(CallStartedSignal{groupCall});
        QTRY_COMPARE(m_desktop.texts(), QStringList({u"Anna &amp; Co"_s, u"Group Chat"_s}));
        QCOMPARE(m_desktop.toasts.constFirst().title, u"Incoming audio-video call"_s);
        QVERIFY(m_desktop.toasts.constLast().picture.isNull());

        meetings->apply(CallAnsweredSignal{u"m2"_s});
        meetings->apply(CallEndedSignal{u"m1"_s});
        const auto isOnlyTheEndShown = [this] {
            return m_desktop.toasts.size() == 1
                && m_desktop.toasts.constFirst().title == u"Audio-video call ended";
        };
        QTRY_VERIFY(isOnlyTheEndShown());
        QCOMPARE(m_desktop.texts(), QStringList(u"Anna &amp; Co"_s));

        m_lifecycle->follow(Qt::ApplicationActive);
        meetings->apply(CallEndedSignal{u"m2"_s});
        QTRY_COMPARE(m_desktop.texts(), QStringList());

        // Nobody answers the next call, whose caller has hung up once.
        const auto ringing = [this] {
            return std::ranges::count(
                m_desktop.toasts, u"Incoming audio-video call"_s, &ShownToast::title);
        };
        m_lifecycle->follow(Qt::ApplicationInactive);
        meetings->apply(CallStartedSignal{call});
        QTRY_COMPARE(ringing(), 1);
        m_clock->advance(20s);
        meetings->apply(CallEndedSignal{u"m1"_s});
        QTRY_COMPARE(ringing(), 0);
        meetings->apply(CallStartedSignal{call});
        QTRY_COMPARE(ringing(), 1);
        m_clock->advance(20s);
        QTest::qWait(50);
        QCOMPARE(ringing(), 1);
        m_clock->advance(20s);
        QTRY_COMPARE(ringing(), 0);
    }

    void titles()
    {
        const QString hundred(100, u'x');
        const QString cut = QString(98, u'x') + u"..."_s;
        const struct {
            MessageNotificationData data;
            QString title;
        } cases[]{
            {{.interlocutor = anna, .sender = u"111"_s}, u"111"_s},
            {{.interlocutor = anna, .sender = u"111"_s, .senderName = hundred}, hundred},
            {{.interlocutor = anna, .sender = u"111"_s, .senderName = hundred + u'x'}, cut},
            {{.interlocutor = team, .sender = u"111"_s}, u"111 to Group Chat"_s},
            {{.interlocutor = team,
                 .sender = u"111"_s,
                 .senderName = u"Anna %2"_s,
                 .conferenceName = u"Team"_s},
                u"Anna %2 to Team"_s},
        };
        for (const auto& [data, title] : cases)
            QCOMPARE(toastFor(data).title, title);
    }

    void pushMessagesSetTheNumberOnTheTaskbar()
    {
        QList<int> numbers;
        const TaskbarNumbers taskbar([&](int number) { numbers.append(number); });
        const auto push = std::make_shared<FakePushMessaging>();
        const Subscription handler
            = PushNotificationHandler{push, std::make_shared<AppBadgeService>()}();
        PushMessage read{{u"type"_s, u"message_read"_s}, {u"mid"_s, u"1"_s},
            {u"user_qvid"_s, u"12345"_s}, {u"badge_count"_s, u"7"_s}};
        push->receive(read);
        read.remove(u"badge_count"_s);
        push->receive(read);
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"no mid"_s));
        push->receive({{u"type"_s, u"message_read"_s}, {u"badge_count"_s, u"8"_s}});
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"an unknown type"_s));
        push->receive({{u"type"_s, u"other"_s}, {u"badge_count"_s, u"9"_s}});
        read[u"badge_count"_s] = u"0"_s;
        push->receive(read);
        QTRY_COMPARE(numbers, QList<int>({7, 0}));
    }

    void toastsReturnWithANewNotificationServer()
    {
        m_desktop.stop();
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"shows no notifications"_s));
        write(anna, u"nobody shows this"_s);
        write(anna, u"nor this"_s);
        QTest::qWait(200);
        m_desktop.capabilities = {u"body"_s};
        m_desktop.start();
        write(anna, u"a & b"_s);
        QTRY_COMPARE(m_desktop.texts(), QStringList(u"a & b"_s));
    }

    void theNextStartRemovesTheToastsOfAKilledProgram()
    {
        const auto startAgain = [](const QMap<QString, QVariant>& left) {
            const auto preferences = std::make_shared<MemoryPreferencesStore>();
            preferences->values = left;
            await(std::make_shared<ToastNotificationService>(preferences)->removeStaleToasts());
            return preferences->values;
        };
        write(anna, u"left"_s);
        write(team, u"left too"_s);
        QTRY_COMPARE(m_desktop.toasts.size(), 2);
        QTRY_COMPARE(storedToasts(), 2);
        const QMap<QString, QVariant> left = m_preferences->values;
        QVERIFY(startAgain(left).isEmpty());
        QTRY_COMPARE(m_desktop.texts(), QStringList());
        QTRY_VERIFY(m_preferences->values.isEmpty());

        m_desktop.stop();
        m_desktop.start();
        write(anna, u"of another server"_s);
        QTRY_COMPARE(m_desktop.toasts.size(), 1);
        startAgain(left);
        write(anna, u"after that"_s);
        QTRY_COMPARE(m_desktop.texts(), QStringList({u"of another server"_s, u"after that"_s}));
    }

    void aServerThatNeverRepliesBlocksNothing()
    {
        m_desktop.stop();
        m_desktop.isSilent = true;
        m_desktop.start();
        bool isGivenUp = false;
        QElapsedTimer time;
        time.start();
        deliver(m_toasts->show({}), this,
            [&](const std::optional<quint32>& toast) { isGivenUp = !toast; });
        for (int i = 0; i < 10; ++i)
            write(anna, u"waits"_s);
        QTRY_COMPARE(m_desktop.unanswered, 1);
        write(anna, u"waits too"_s);
        m_session.clear(); // signed out
        QVERIFY2(time.elapsed() < 20'000, "something waits for the server"); // D-Bus waits 25 s
        QVERIFY(!isGivenUp);

        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"shows no notifications"_s));
        m_desktop.stop();
        QTRY_VERIFY(isGivenUp);
        m_desktop.isSilent = false;
        m_desktop.start();
    }

    // The test's clock stands still, so a toast that waited for the server would never appear.
    void storedPicturesDelayNoToast()
    {
        write(anna, u"stores it"_s);
        QTRY_COMPARE(m_desktop.toasts.size(), 1);
        m_notifications->removeAll();
        QTRY_COMPARE(m_desktop.toasts.size(), 0);
        const auto noServer = std::make_shared<SlowTransport>();
        const auto afterStart = std::make_shared<SystemNotificationService>(m_toasts,
            std::make_shared<PicturesForAll>(),
            std::make_shared<Pictures>(noServer, m_store, m_clock, m_connection), m_clock);
        afterStart->show({.interlocutor = anna, .messageId = u"1"_s, .sender = anna.id});
        QTRY_COMPARE(m_desktop.toasts.size(), 1);
        QVERIFY(!m_desktop.toasts.constFirst().picture.isNull());
        QTRY_COMPARE(storedToasts(), 1); // the desktop's reply has arrived
        afterStart->removeAll();
        QTRY_COMPARE(m_desktop.toasts.size(), 0);
    }

private:
    qsizetype storedToasts() const
    {
        return m_preferences->values[u"shown_toasts"_s].toMap()[u"toasts"_s].toList().size();
    }

    // Replies when the test completes `reply`.
    class SlowTransport : public HttpTransport {
    public:
        Task<std::optional<HttpReply>> send(HttpRequest /*request*/) override
        {
            co_return co_await Promise(reply);
        }
        const Promise<std::optional<HttpReply>> reply;
    };

    void write(const Interlocutor& chat, const QString& text, std::chrono::seconds after = 1s)
    {
        const ProtocolUserId sender{
            SignInIdentityType::numerical, chat.isConference() ? anna.id : chat.id};
        const QDateTime time = m_client->loginTime.value().addDuration(after);
        if (chat.isConference()) {
            m_client->receive(QVServerConferenceTextMessage{.sender = sender,
                .timestamp = time,
                .conferenceId = 0x1a2b,
                .text = text,
                .messageId = ++m_lastMessage});
        } else {
            m_client->receive(QVServerTextMessage{
                .sender = sender, .timestamp = time, .text = text, .messageId = ++m_lastMessage});
        }
    }

    QWindow m_mainWindow;
    NotificationServer m_desktop;
    const std::shared_ptr<MemoryPreferencesStore> m_preferences
        = std::make_shared<MemoryPreferencesStore>();
    QTemporaryDir m_folder;
    QTemporaryDir m_slowFolder;
    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    const std::shared_ptr<FakeHttpTransport> m_http = std::make_shared<FakeHttpTransport>();
    const std::shared_ptr<FakeQVClient> m_client = std::make_shared<FakeQVClient>();
    const std::shared_ptr<MessageAckTracker> m_tracker = std::make_shared<MessageAckTracker>(
        m_client, std::make_shared<Acknowledgements>(m_client));
    const std::shared_ptr<ContactDirectory> m_contacts = std::make_shared<ContactDirectory>();
    const std::shared_ptr<DesktopWindowService> m_window = std::make_shared<DesktopWindowService>();
    const std::shared_ptr<AppLifecycleHolder> m_lifecycle
        = std::make_shared<AppLifecycleHolder>(m_window);
    const std::shared_ptr<RouterLocationHolder> m_router = std::make_shared<RouterLocationHolder>();
    const std::shared_ptr<RoutedInterlocutor> m_open = std::make_shared<RoutedInterlocutor>();
    const Subscription m_tracking = TrackOpenInterlocutorUseCase{
        m_router, m_lifecycle, std::make_shared<FilePickerService>(), m_open}();
    const std::shared_ptr<DeepLinkHolder> m_links = std::make_shared<DeepLinkHolder>();
    const std::shared_ptr<UserCache> m_store = userCache(m_folder.path());
    const std::shared_ptr<LiveConnection> m_connection
        = std::make_shared<LiveConnection>(m_client->live);
    const std::shared_ptr<Pictures> m_pictures
        = std::make_shared<Pictures>(m_http, m_store, m_clock, m_connection);
    std::shared_ptr<ToastNotificationService> m_toasts;
    std::shared_ptr<SystemNotificationService> m_notifications;
    std::vector<Subscription> m_session;
    quint64 m_lastMessage = 0x100;
};

QTEST_MAIN(NotificationsTest)
#include "notifications_test.moc"
