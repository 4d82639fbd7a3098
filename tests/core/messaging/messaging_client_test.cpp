#include "core/messaging/messaging_client.h"

#include "await.h"
#include "core/database/session/session_database.h"
#include "core/di/feature_registration.h"
#include "core/messaging/auto_reconnect_service.h"
#include "core/messaging/session_authorization.h"
#include "core/messaging/session_failures.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_reconnection.h"
#include "fakes/fake_socket_sessions.h"
#include "fakes/memory_stores.h"

#include <QTest>

using namespace std::chrono_literals;
using namespace Qt::StringLiterals;

namespace {

const SignInCredentials credentials{{SignInIdentityType::numerical, u"12345"_s}, u"secret"_s};

Task<std::optional<QString>> newestMessageId()
{
    co_return u"1b"_s;
}

// A service of the signed-in user.
struct UserService {
    quint32 userNumber;
    std::shared_ptr<QVClient> client;
};

} // namespace

class MessagingClientTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_clock = std::make_shared<FakeClock>();
        m_sessions = std::make_shared<FakeSocketSessionFactory>();
        m_container = std::make_unique<ServiceContainer>();
        m_users = {};
        m_openScope = [this](RegistrationHelper helper, quint32 userNumber) -> Task<> {
            helper.registerLazySingleton<UserService>([=, this](ServiceContainer&) {
                return std::make_shared<UserService>(UserService{userNumber, m_client});
            });
            co_return;
        };
        const auto identity = std::make_shared<InstallationIdentityStore>(
            std::make_shared<MemoryKeyStore>(),
            std::make_shared<PackageInformation>(
                PackageInformation{.version = u"1.4.0"_s, .buildNumber = u"57"_s}),
            std::make_shared<DeviceInfoSource>(DeviceInfoSource{u"machine"_s, u"Linux"_s, 6, 1}));
        const auto scope = std::make_shared<AuthenticatedScope>(
            *m_container, [this](RegistrationHelper helper, quint32 userNumber) -> Task<> {
                co_await m_openScope(helper, userNumber);
                m_users.registerFor(helper, userNumber);
            });
        m_client = std::make_shared<MessagingClient>(m_sessions, identity, scope, m_clock);
    }

    // Lets pending tasks end.
    void cleanup()
    {
        std::ignore = m_client->signOut();
        m_clock->advance(1min);
    }

    void theTokenCompletesTheSignIn()
    {
        auto signIn = m_client->signIn(credentials, {.lastMessageId = u"1a"_s});
        QCOMPARE(m_client->connectionState.value(), QVConnectionState::connecting);
        QVERIFY(session().sent.empty());
        session().accept();
        QCOMPARE(m_client->connectionState.value(), QVConnectionState::connected);

        const auto request = std::get<LoginRequest>(session().sent.at(0));
        QCOMPARE(request.userId.id, u"12345"_s);
        QCOMPARE(request.userAgent, u"QV-Virdan/1.4.0.57 (OS;Linux;6.1)"_s);
        QCOMPARE(request.installationId.size(), 32);
        QCOMPARE(request.uid.size(), 32);
        QCOMPARE(request.lastMessageId, 0x1A);

        const QDateTime serverTime = m_clock->now().addSecs(-3600);
        session().receive(QVLoginOkMessage{12345, serverTime});
        QCOMPARE(m_client->loginTime.value(), serverTime);
        QCOMPARE(m_client->serverAhead.value(), -1h);
        QCOMPARE(m_client->authState.value(), QVAuthState::initial);
        QVERIFY(!m_container->hasAuthenticatedScope());
        session().receive(QVAccessTokenMessage{u"T1"_s});
        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
        QCOMPARE(m_client->accessToken.value(), u"T1"_s);
        QCOMPARE(m_container->resolve<UserService>()->userNumber, 12345);
        QCOMPARE(await(std::move(signIn)).value().number, 12345);
    }

    void failedSignInsCloseTheConnection_data()
    {
        using Step = std::function<void(MessagingClientTest&)>;
        QTest::addColumn<Step>("step");
        QTest::addColumn<QString>("failure");

        const auto add = [](const char* name, const QString& failure, Step step) {
            QTest::newRow(name) << step << failure;
        };
        add("a server that can't be reached", u"interrupted"_s,
            [](auto& test) { test.session().drop(); });
        add("a handshake that never ends", u"interrupted"_s,
            [](auto& test) { test.m_clock->advance(30s); });
        add("a silent server", u"interrupted"_s, [](auto& test) {
            test.session().accept();
            test.m_clock->advance(30s);
        });
        add("a lost connection", u"interrupted"_s, [](auto& test) {
            test.session().accept();
            test.session().drop();
        });
        add("a late token", u"interrupted"_s, [](auto& test) {
            test.session().accept();
            test.session().receive(QVLoginOkMessage{12345});
            test.m_clock->advance(5s);
            test.session().receive(QVAccessTokenMessage{u"T1"_s});
        });
        add("a refusal", u"refused 9 12345 sms"_s, [](auto& test) {
            test.session().accept();
            test.session().receive(QVLoginFailedGenericMessage{
                QVLoginFailureReason::loginFailedReasonNeedVerification, 12345, u"sms"_s});
        });
        add("a short refusal", u"refused 1 0 "_s, [](auto& test) {
            test.session().accept();
            test.session().receive(
                QVLoginFailureMessage{QVLoginFailureReason::loginFailedReasonPassword});
        });
        add("an emptied database", u"emptied"_s,
            [](auto& test) { test.failScope([] { throw DatabaseSynchronizationError(); }); });
        add("a full disk", u"no disk"_s, [](auto& test) {
            test.failScope([] { throw DatabaseError(DatabaseError::Kind::unavailable, {}); });
        });
        add("a locked keyring", u"no keyring"_s, [](auto& test) {
            test.failScope([] { throw DatabaseError(DatabaseError::Kind::noKeyStorage, {}); });
        });
        add("a fault of the program", u"not started"_s,
            [](auto& test) { test.failScope([] { throw std::runtime_error("fault"); }); });
        add("a sign-out", u"interrupted"_s,
            [](auto& test) { std::ignore = test.m_client->signOut(); });
    }

    void failedSignInsCloseTheConnection()
    {
        QFETCH(std::function<void(MessagingClientTest&)>, step);
        QFETCH(QString, failure);

        auto signIn = m_client->signIn(credentials, {});
        step(*this);
        QVERIFY(signIn.await_ready());
        QCOMPARE(describe(await(std::move(signIn)).error()), failure);
        QVERIFY(session().isClosed);
        QCOMPARE(m_client->connectionState.value(), QVConnectionState::disconnected);
        QVERIFY(m_client->authState.value() != QVAuthState::authenticated);
        QVERIFY(!m_client->signedInUser.value());
        QVERIFY(!m_container->hasAuthenticatedScope());
    }

    void missedTextsExtendTheTimeoutForTheToken()
    {
        auto signIn = m_client->signIn(credentials, {});
        session().accept();
        session().receive(QVLoginOkMessage{12345});
        for (int i = 0; i < 10; ++i) {
            m_clock->advance(4s);
            session().receive(QVServerTextMessage());
        }
        session().receive(QVAccessTokenMessage{u"T1"_s});
        QVERIFY(await(std::move(signIn)));
    }

    void noConnectionWithoutAServerOrAValidRequest()
    {
        m_sessions->address.reset();
        QCOMPARE(describe(await(m_client->signIn(credentials, {})).error()), u"interrupted"_s);
        m_sessions->address = ServerAddress{u"server.test"_s, 443};
        QCOMPARE(
            describe(await(m_client->signIn(credentials, {u"xyz"_s})).error()), u"not started"_s);
        const SignInCredentials unwritable{
            {SignInIdentityType::alphanumerical, u"łukasz@firma.pl"_s}, u"secret"_s};
        QCOMPARE(describe(await(m_client->signIn(unwritable, {})).error()), u"refused 1 0 "_s);
        QVERIFY(m_sessions->sessions.empty());
    }

    void servicesOfTheFormerUserAreDeleted()
    {
        signInAs(12345);
        const std::weak_ptr<UserService> former = m_container->resolve<UserService>();
        const auto signOut = m_client->signOut();
        QCOMPARE(m_client->authState.value(), QVAuthState::signedOut);
        QVERIFY(!former.expired()); // the user's views may still exist
        m_clock->advance(0s);
        QVERIFY(signOut.await_ready());
        QVERIFY(former.expired());
        QVERIFY(!m_client->accessToken.value());

        signInAs(67890);
        QCOMPARE(m_container->resolve<UserService>()->userNumber, 67890);
        signInAs(11111); // without a sign-out
        QCOMPARE(m_container->resolve<UserService>()->userNumber, 11111);
    }

    // The sign-in times out while the scope is being opened.
    void aScopeOpenedTooLateIsDropped()
    {
        const Promise<bool> opened;
        m_openScope = [opened](RegistrationHelper, quint32) -> Task<> { co_await opened; };
        auto signIn = m_client->signIn(credentials, {});
        session().accept();
        session().receive(QVLoginOkMessage{12345});
        session().receive(QVAccessTokenMessage{u"T1"_s});
        m_clock->advance(30s);
        QVERIFY(signIn.await_ready());
        opened.completeOnce(true);
        QVERIFY(!m_container->hasAuthenticatedScope());
        QVERIFY(m_client->authState.value() != QVAuthState::authenticated);
    }

    void packetsAreHeldForTheirHandlersAndPublishedOnce()
    {
        QList<QPair<int, quint32>> seen;
        const auto handler = [&](int place) {
            return [&seen, place](ServiceContainer& services) {
                return services.resolve<UserService>()->client->incomingPackets.subscribe(
                    [&seen, place](const ServerPacket& packet) {
                        if (const auto* entry = std::get_if<QVArchiveEntryMessage>(&packet))
                            seen.append({place, entry->seqNumber});
                    });
            };
        };
        m_users.handlers = {{SessionStep::notices, handler(9)}, {SessionStep::people, handler(2)}};
        std::ignore = m_client->signIn(credentials, {});
        session().accept();
        session().receive(QVLoginOkMessage{12345});
        session().receive(QVArchiveEntryMessage{1, 1});
        QVERIFY(seen.isEmpty());
        session().receive(QVAccessTokenMessage{u"T1"_s});
        session().receive(QVArchiveEntryMessage{1, 2});
        QCOMPARE(seen, (QList<QPair<int, quint32>>{{2, 1}, {9, 1}, {2, 2}, {9, 2}}));
    }

    // Sequence numbers are valid for one connection, so listeners must know to which one a packet
    // belongs.
    void packetsArriveWithTheNumberOfTheirConnection()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        std::vector<std::pair<int, quint32>> seen;
        const Subscription packets
            = m_client->incomingPackets.subscribe([&](const ServerPacket& packet) {
                  if (const auto* text = std::get_if<QVServerTextMessage>(&packet))
                      seen.emplace_back(m_client->live.number.value(), text->seqNumber);
              });
        const int first = m_client->live.number.value();
        session().receive(QVServerTextMessage{.seqNumber = 1});
        session().drop();
        QVERIFY(m_client->live.number.value() != first);

        session().accept();
        session().receive(QVLoginOkMessage{12345});
        session().receive(QVServerTextMessage{.seqNumber = 2});
        QVERIFY(!m_client->sendClientPacket(CliAckGenericPacket()));
        QCOMPARE(session().sent.size(), 1); // the login
        QCOMPARE(seen.size(), 1);
        session().receive(QVAccessTokenMessage{u"T2"_s});
        QVERIFY(m_client->sendClientPacket(CliAckGenericPacket()));
        QCOMPARE(seen,
            (std::vector<std::pair<int, quint32>>{{first, 1}, {m_client->live.number.value(), 2}}));
    }

    // When one state changes, its listeners already find the right value of `live`.
    void statesAreConsistentAtEveryChange()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        QStringList disagreements;
        const auto compare = [&] {
            const bool isLive = m_client->connectionState.value() == QVConnectionState::connected
                && m_client->authState.value() == QVAuthState::authenticated;
            if (isLive != m_client->live.isConnected())
                disagreements += QString::number(m_client->live.number.value());
        };
        const Subscription states{
            m_client->connectionState.subscribe([=](QVConnectionState) { compare(); }),
            m_client->authState.subscribe([=](QVAuthState) { compare(); })};
        session().drop();
        session().accept();
        session().receive(QVLoginOkMessage{12345});
        session().receive(QVAccessTokenMessage{u"T2"_s});
        QVERIFY(m_client->live.isConnected());
        std::ignore = m_client->signOut();
        QVERIFY(!m_client->live.isConnected());
        QCOMPARE(disagreements, QStringList());
    }

    void waitsBeforeItReconnectsAfterShortConnections()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        for (int i = 0; i < 2; ++i) {
            session().drop();
            logIn(12345);
        }
        QCOMPARE(m_sessions->sessions.size(), 3);
        session().drop();
        m_clock->advance(9s);
        QCOMPARE(m_sessions->sessions.size(), 3);
        m_clock->advance(1s);
        logIn(12345);
        m_clock->advance(10s);
        session().drop();
        QCOMPARE(m_sessions->sessions.size(), 5);
    }

    void waitsBeforeItReconnectsAfterTooMuchData()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        session().sentTooMuch = true;
        session().drop();
        m_clock->advance(9s);
        QCOMPARE(m_sessions->sessions.size(), 1);
        m_clock->advance(1s);
        QCOMPARE(m_sessions->sessions.size(), 2);
    }

    void aThrowingListenerStillGetsLaterPackets()
    {
        static int failures;
        failures = 0;
        const auto former = std::exchange(
            unhandledErrorHandler, [](std::exception_ptr, std::source_location) { ++failures; });
        signInAs(12345);
        int seen = 0;
        const Subscription failing = m_client->incomingPackets.subscribe([&](const ServerPacket&) {
            ++seen;
            throw std::runtime_error("disk full");
        });
        session().receive(QVPongMessage());
        session().receive(QVPongMessage());
        unhandledErrorHandler = former;
        QCOMPARE(seen, 2);
        QCOMPARE(failures, 2);
    }

    void reconnectsUntilTheLoginSucceeds()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        const auto scope = m_container->resolve<UserService>();
        const auto authorization = std::make_shared<SessionAuthorization>(m_client, m_clock);
        QCOMPARE(await(authorization->accessToken()), u"T1"_s);

        session().drop();
        QCOMPARE(m_sessions->sessions.size(), 2);
        QCOMPARE(m_client->authState.value(), QVAuthState::unknown);
        auto waiting = authorization->accessToken();
        session().drop(); // no network yet
        m_clock->advance(10s);
        QCOMPARE(m_sessions->sessions.size(), 3);
        session().accept(); // a login without a reply
        m_clock->advance(30s);
        QVERIFY(!waiting.await_ready());
        m_clock->advance(10s);
        QCOMPARE(m_sessions->sessions.size(), 4);
        logIn(12345, u"T2"_s);

        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
        QCOMPARE(await(std::move(waiting)), u"T2"_s);
        QCOMPARE(m_container->resolve<UserService>(), scope);
        QVERIFY(forcedSignOut->reasons.empty());

        session().timeOutPing();
        QCOMPARE(m_sessions->sessions.size(), 5);
        logIn(12345, u"T3"_s);
        m_network->state.set(false);
        QCOMPARE(m_sessions->sessions.size(), 6);
        session().drop();
        m_network->changed.publish({}); // ends the pause
        QCOMPARE(m_sessions->sessions.size(), 7);
        logIn(12345, u"T4"_s);
        m_network->changed.publish({});
        QCOMPARE(m_client->pingPongState.value(), QVPingPongState::pingSent);
    }

    // An HTTP request got no reply. The messaging connection may be lost, too, without having been
    // closed.
    void aMissingPongShowsThatTheConnectionIsLost()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        const auto authorization = std::make_shared<SessionAuthorization>(m_client, m_clock);
        const auto answer = [this] { session().answerPing(); };

        auto isLost = authorization->isConnectionLost(u"T1"_s);
        QCOMPARE(m_client->pingPongState.value(), QVPingPongState::pingSent);
        answer();
        QVERIFY(!await(std::move(isLost)));

        isLost = authorization->isConnectionLost(u"T1"_s);
        session().timeOutPing();
        QCOMPARE(m_sessions->sessions.size(), 2);
        QVERIFY(await(std::move(isLost)));
    }

    void aRefusedReconnectionSignsOut()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        session().drop();
        session().accept();
        session().receive(
            QVLoginFailedGenericMessage{QVLoginFailureReason::loginFailedReasonBlocked, 12345, {}});
        QCOMPARE(forcedSignOut->reasons.size(), 1);
        QCOMPARE(describe(forcedSignOut->reasons.at(0)), u"refused 4 12345 "_s);
        m_clock->advance(1h);
        QCOMPARE(m_sessions->sessions.size(), 2);
    }

    // It is unknown which password changes have reached the server.
    void newPasswordsAreTriedBeforeTheOldOne()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        for (const QString& password : {u"newer"_s, u"newest"_s, u"newest"_s})
            m_client->expectPassword(password);
        session().drop();
        for (const QString& password : {u"newest"_s, u"newer"_s, u"secret"_s}) {
            QCOMPARE(m_client->authState.value(), QVAuthState::unknown);
            session().accept();
            QCOMPARE(std::get<LoginRequest>(session().sent.back()).password, password);
            session().receive(QVLoginFailedGenericMessage{
                QVLoginFailureReason::loginFailedReasonPassword, 12345, {}});
        }
        QCOMPARE(m_sessions->sessions.size(), 4);
        QCOMPARE(forcedSignOut->reasons.size(), 1);
    }

    void anAcceptedNewPasswordIsKept()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        QStringList confirmed;
        const Subscription changes = m_client->confirmedPasswords.subscribe(
            [&](const PasswordChange& change) { confirmed += {change.former, change.password}; });
        m_client->expectPassword(u"newer"_s);
        for (int i = 0; i < 2; ++i) {
            session().drop();
            logIn(12345);
            const auto request = std::get<LoginRequest>(session().sent.at(0));
            QCOMPARE(request.password, u"newer"_s);
            QCOMPARE(request.lastMessageId, 0x1B);
        }
        QCOMPARE(confirmed, (QStringList{u"secret"_s, u"newer"_s}));
    }

    void aReconnectionAsAnotherUserFails()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        session().drop();
        logIn(67890, u"T2"_s);
        QCOMPARE(forcedSignOut->reasons.size(), 1);
        QVERIFY(m_client->authState.value() != QVAuthState::authenticated);
        QVERIFY(m_client->accessToken.value() != u"T2"_s);
    }

    void aSecondLoginDoesNotChangeTheUser()
    {
        signInAs(12345);
        const auto service = m_container->resolve<UserService>();
        session().receive(QVLoginOkMessage{67890});
        session().receive(QVAccessTokenMessage{u"T2"_s});
        QCOMPARE(m_container->resolve<UserService>(), service);
        QCOMPARE(m_client->signedInUser.value(), SignedInUser{12345});
        QCOMPARE(m_client->accessToken.value(), u"T1"_s);
        session().receive(QVLoginOkMessage{12345});
        session().receive(QVAccessTokenMessage{u"T3"_s});
        QCOMPARE(m_client->accessToken.value(), u"T3"_s);
    }

    void aRefusalDuringTheSessionSignsOutToo()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        const QVLoginFailedGenericMessage refusal{
            QVLoginFailureReason::loginFailedReasonBlocked, 12345, {}};
        session().receive(refusal);
        QCOMPARE(m_sessions->sessions.size(), 2);
        QVERIFY(m_sessions->sessions.front()->isClosed);
        QVERIFY(forcedSignOut->reasons.empty());
        session().accept();
        session().receive(refusal);
        QCOMPARE(forcedSignOut->reasons.size(), 1);
        QVERIFY(session().isClosed);
    }

    void doesNotReconnectAfterASignOut()
    {
        const auto [watch, forcedSignOut] = signInAndWatch();
        session().drop();
        session().drop();
        std::ignore = m_client->signOut();
        m_network->state.set(false);
        m_clock->advance(1h);
        QCOMPARE(m_sessions->sessions.size(), 2);
        QCOMPARE(m_client->authState.value(), QVAuthState::signedOut);
    }

    void theSignOutStopsTheSessionsRequests()
    {
        const auto authorization = std::make_shared<SessionAuthorization>(m_client, m_clock);
        m_users.handlers = {{SessionStep::upkeep,
            [authorization](ServiceContainer&) { return authorization->beginSession(); }}};
        signInAs(12345);
        const std::stop_token first = authorization->session();
        session().drop();
        QVERIFY(!first.stop_requested());
        std::ignore = m_client->signOut();
        m_clock->advance(0s);
        QVERIFY(first.stop_requested());
        signInAs(67890);
        QVERIFY(!authorization->session().stop_requested());
    }

    // The reconnection of the former user may still be waiting for its next attempt.
    void theNextUserIsReconnectedToo()
    {
        auto watch = signInAndWatch().first;
        session().drop();
        session().drop();
        watch = {};
        std::ignore = m_client->signOut();
        m_clock->advance(1s);

        signInAs(67890);
        watch = m_service->startAutoReconnect(newestMessageId);
        session().drop();
        QCOMPARE(m_sessions->sessions.size(), 4);
        logIn(67890, u"T2"_s);
        m_clock->advance(1min);
        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
        QCOMPARE(m_sessions->sessions.size(), 4);
    }

private:
    FakeSocketSession& session() { return *m_sessions->sessions.back(); }

    void logIn(quint32 userNumber, const QString& token = u"T1"_s)
    {
        session().accept();
        session().receive(QVLoginOkMessage{userNumber});
        session().receive(QVAccessTokenMessage{token});
    }

    void signInAs(quint32 userNumber)
    {
        auto signIn = m_client->signIn(credentials, {});
        logIn(userNumber);
        QCOMPARE(await(std::move(signIn)).value().number, userNumber);
    }

    void failScope(std::function<void()> fail)
    {
        m_openScope = [fail](RegistrationHelper, quint32) -> Task<> {
            fail();
            co_return;
        };
        logIn(12345);
    }

    std::pair<Subscription, std::shared_ptr<FakeForcedSignOut>> signInAndWatch()
    {
        signInAs(12345);
        m_network = std::make_shared<FakeNetwork>();
        const auto forcedSignOut = std::make_shared<FakeForcedSignOut>();
        m_service = std::make_shared<AutoReconnectService>(m_client, m_network, forcedSignOut);
        return {m_service->startAutoReconnect(newestMessageId), forcedSignOut};
    }

    static QString describe(const ApiFailure& failure)
    {
        if (const auto* refused = failure.as<LoginRefused>()) {
            return QStringLiteral("refused %1 %2 %3")
                .arg(int(refused->reason))
                .arg(refused->qvNumber.value_or(0))
                .arg(refused->additionalData);
        }
        if (failure.as<SessionStartException>())
            return u"not started"_s;
        if (failure.as<FileStorageFailure>())
            return u"no disk"_s;
        if (failure.as<KeyStorageFailure>())
            return u"no keyring"_s;
        if (failure.as<DatabaseSynchronizationError>())
            return u"emptied"_s;
        return failure.as<SignInInterrupted>() ? u"interrupted"_s : u""_s;
    }

    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<FakeSocketSessionFactory> m_sessions;
    std::unique_ptr<ServiceContainer> m_container;
    AuthenticatedScopeInitialiser m_openScope;
    UserRegistrations m_users;
    std::shared_ptr<MessagingClient> m_client;
    std::shared_ptr<FakeNetwork> m_network;
    std::shared_ptr<AutoReconnectService> m_service;
};

QTEST_GUILESS_MAIN(MessagingClientTest)
#include "messaging_client_test.moc"
