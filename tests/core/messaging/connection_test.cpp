#include "await.h"
#include "core/api/api_http_client.h"
#include "core/api/register_api.h"
#include "core/di/feature_registration.h"
#include "core/di/registration_helper.h"
#include "core/messaging/auto_reconnect_service.h"
#include "core/messaging/installation_identity.h"
#include "core/messaging/register_messaging.h"
#include "core/messaging/socket/socket_session.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_reconnection.h"
#include "fakes/memory_stores.h"
#include "fakes/slow_line.h"
#include "local_backend.h"
#include "local_backend/certificate.h"

#include <QCryptographicHash>
#include <QSslServer>
#include <QTest>

using namespace std::chrono_literals;
using namespace Qt::StringLiterals;

// Tests the registered services together with the local back end.
class ConnectionTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { start(m_backend.certificateFile()); }

    void cleanup()
    {
        if (m_client->authState.value() != QVAuthState::signedOut)
            await(m_client->signOut());
    }

    void signsIn()
    {
        const ApiResult<SignedInUser> user = signIn(u"12345"_s);
        QCOMPARE(user.value().number, 12345);
        QCOMPARE(m_client->authState.value(), QVAuthState::authenticated);
        QVERIFY(m_client->accessToken.value());
        // At the first login only the last message id is missing.
        QCOMPARE(loginFields(), (QList<int>{1, 2, 4, 7, 8, 26, 27, 29, 34, 35}));
    }

    void reportsTheReasonOfARefusal()
    {
        const ApiResult<SignedInUser> user = signIn(u"20009"_s);
        QVERIFY(!user);
        const auto* refusal = user.error().as<LoginRefused>();
        QVERIFY(refusal);
        QCOMPARE(refusal->reason, QVLoginFailureReason::loginFailedReasonNeedVerification);
        QCOMPARE(refusal->qvNumber, 20009);
        QCOMPARE(refusal->additionalData, u"sms"_s);
    }

    void trustsNoOtherCertificate()
    {
        start({});
        const ApiResult<SignedInUser> user = signIn(u"12345"_s);
        QVERIFY(!user);
        QVERIFY(user.error().as<SignInInterrupted>());
        QVERIFY(loginFields().isEmpty()); // the password wasn't sent
    }

    void trustsTheTestCertificateOnlyInTests()
    {
        for (const Environment environment : {Environment::prod, Environment::rc}) {
            start(m_backend.certificateFile(), std::make_shared<SystemClock>(), environment);
            const auto sessions = m_container->resolve<SocketSessionFactory>();
            // Without TLS this request would succeed.
            QVERIFY(!await(sessions->resolveServerAddress(u"12345"_s, [] { return true; })));
            QVERIFY(m_backend.received().isEmpty());

            const auto session = sessions->openSession({u"127.0.0.1"_s, m_backend.messagingPort()});
            bool wasReady = false;
            const Subscription states
                = session->socketStates.subscribe([&](QVSocketSessionState state) {
                      wasReady |= state == QVSocketSessionState::ready;
                  });
            QTRY_COMPARE(session->socketStates.value(), QVSocketSessionState::closed);
            QVERIFY(!wasReady);
        }
    }

    void anUnreachableServerClosesTheSession()
    {
        const auto session = m_container->resolve<SocketSessionFactory>()->openSession(
            {u"127.0.0.1"_s, 1}); // no program listens on this port
        QCOMPARE(session->socketStates.value(), QVSocketSessionState::connecting);
        QTRY_COMPARE(session->socketStates.value(), QVSocketSessionState::closed);
    }

    void packetsAfterADamagedOneAreRead()
    {
        QVERIFY(signIn(u"12345"_s));
        std::vector<quint32> numbers;
        const Subscription packets
            = m_client->incomingPackets.subscribe([&](const ServerPacket& packet) {
                  if (const auto* entry = std::get_if<QVArchiveEntryMessage>(&packet))
                      numbers.push_back(entry->seqNumber);
              });
        const QString entry = u"A0000000040000000801380"_s;
        const QString unknownAck = u"8700000004000000080A1000"_s;
        const QString cut = u"A0000000FF00000008"_s;
        m_backend.control("send", {{u"hex"_s, entry + u'1' + unknownAck + entry + u'2' + cut}});
        m_backend.control("send", {{u"hex"_s, entry + u'3'}});
        QTRY_COMPARE(numbers, (std::vector<quint32>{1, 2, 3}));
    }

    void aLongPacketReportsArrivalsBeforeItIsComplete()
    {
        const SlowLine line(m_backend, 20'000);
        const auto session = m_container->resolve<SocketSessionFactory>()->openSession(
            {u"127.0.0.1"_s, line.messagingPort()});
        QTRY_COMPARE(session->socketStates.value(), QVSocketSessionState::ready);
        session->holdPackets(false);
        QTest::qWait(1000);

        int arrivals = 0;
        bool isReceived = false;
        const Subscription listening{
            session->arrivals.subscribe([&](std::monostate) { arrivals += int(!isReceived); }),
            session->incomingPackets.subscribe([&](const ServerPacket&) { isReceived = true; })};
        const QString length = u"409C0000"_s; // 40,000
        m_backend.control("send", {{u"hex"_s, u"FF000000"_s + length + u"00"_s.repeated(40'000)}});
        QTRY_VERIFY(isReceived);
        QVERIFY(arrivals >= 2);
    }

    // The server sends endless data that never becomes a message.
    void aServerCannotFillTheMemory_data()
    {
        QTest::addColumn<bool>("isAccepted");
        QTest::addColumn<QByteArray>("flood");
        QTest::newRow("with a header") << false << QByteArray(1'000'000, 'a');
        QTest::newRow("with pings")
            << true << (QByteArray::fromHex("897D") + QByteArray(125, 'a')).repeated(8000);
    }

    void aServerCannotFillTheMemory()
    {
        QFETCH(bool, isAccepted);
        QFETCH(QByteArray, flood);
        static constexpr qint64 maxSent = 100'000'000;

        qint64 sent = 0;
        QSslServer server;
        server.setSslConfiguration(
            certificateIn(QFileInfo(m_backend.certificateFile()).absolutePath()));
        connect(&server, &QSslServer::pendingConnectionAvailable, &server, [&] {
            auto* socket = qobject_cast<QSslSocket*>(server.nextPendingConnection());
            const auto write = [=, &sent] {
                while (socket->bytesToWrite() + socket->encryptedBytesToWrite() < 1'000'000
                    && sent < maxSent)
                    sent += socket->write(flood);
            };
            connect(socket, &QSslSocket::readyRead, socket, [=] {
                const QByteArray request = socket->readAll();
                disconnect(socket, &QSslSocket::readyRead, nullptr, nullptr);
                socket->setReadBufferSize(1); // doesn't read the client's pongs
                const qsizetype key = request.indexOf("Sec-WebSocket-Key: ") + 19;
                const QByteArray accepted = QCryptographicHash::hash(
                    request.mid(key, 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11",
                    QCryptographicHash::Sha1);
                if (isAccepted)
                    socket->write("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\n"
                                  "Connection: Upgrade\r\nSec-WebSocket-Accept: "
                        + accepted.toBase64() + "\r\n\r\n");
                write();
                connect(socket, &QSslSocket::encryptedBytesWritten, socket, write);
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        const auto session = m_container->resolve<SocketSessionFactory>()->openSession(
            {u"127.0.0.1"_s, server.serverPort()});
        if (isAccepted)
            QTRY_VERIFY(session->hasSentTooMuch());
        else
            QTest::qWait(1000);
        QVERIFY(sent > 0 && sent < maxSent);
    }

    void aClosedSessionIgnoresPackets()
    {
        const auto session = m_container->resolve<SocketSessionFactory>()->openSession(
            {u"127.0.0.1"_s, m_backend.messagingPort()});
        QTRY_COMPARE(session->socketStates.value(), QVSocketSessionState::ready);
        session->closeSession();
        QCOMPARE(session->socketStates.value(), QVSocketSessionState::closed);
        session->sendOnSocketSession(PingPacket());
    }

    void theLastPacketIsSentBeforeTheSignOut()
    {
        QVERIFY(signIn(u"12345"_s));
        std::ignore = m_backend.received();
        m_client->sendClientPacket(StatusChangePacket{.status = QVUserStatus::statusNotAvail});
        await(m_client->signOut());
        QJsonArray received;
        QVERIFY(waitUntil([&] {
            received = m_backend.received();
            return !received.isEmpty();
        }));
    }

    // Requests sent before and after the loss of the connection only take longer.
    void requestsSurviveALostConnection()
    {
        const auto clock = std::make_shared<FakeClock>();
        start(m_backend.certificateFile(), clock);
        QVERIFY(signIn(u"12345"_s));
        const QString token = *m_client->accessToken.value();
        const Subscription watch = m_container->resolve<AutoReconnectService>()->startAutoReconnect(
            []() -> Task<std::optional<QString>> { co_return std::nullopt; });
        const auto ask = [&](const QString& thing) {
            return apiHttpClient(*m_container, u"service"_s, ApiHeader::authorization)
                .send({.method = "GET", .path = {thing}}, ignoreResult);
        };
        m_backend.control("requests", {{u"path"_s, u"/early"_s}, {u"delay"_s, 60'000}});
        std::ignore = m_backend.received();
        auto early = ask(u"early"_s);
        QVERIFY(waitUntil([&] { return !m_backend.received().isEmpty(); }));
        m_backend.stop();
        QTRY_COMPARE((clock->advance(0s), m_client->authState.value()), QVAuthState::unknown);

        auto late = ask(u"late"_s);
        for (int seconds = 0; seconds < 30; ++seconds) {
            clock->advance(1s);
            QTest::qWait(1);
        }
        QVERIFY(!early.await_ready());
        QVERIFY(!late.await_ready());
        m_backend.start();
        for (const char* path : {"/early", "/late"}) {
            m_backend.control("requests",
                {{u"path"_s, QLatin1StringView(path)}, {u"status"_s, 200},
                    {u"body"_s, QJsonObject{{u"result"_s, QJsonObject()}}}});
        }
        QTRY_VERIFY((clock->advance(1s), early.await_ready() && late.await_ready()));
        QVERIFY(await(std::move(early)));
        QVERIFY(await(std::move(late)));
        QVERIFY(m_client->accessToken.value() != token);
        QCOMPARE(m_backend.received().last()[u"headers"][u"authorization"].toString(),
            u"IMToken "_s + *m_client->accessToken.value());
        std::ignore = m_client->signOut();
        clock->advance(1min);
    }

private:
    void start(const QString& trustedCertificate,
        std::shared_ptr<Clock> clock = std::make_shared<SystemClock>(),
        Environment environment = Environment::test)
    {
        qputenv("ORVO_TEST_CA", trustedCertificate.toUtf8());
        std::ignore = m_backend.received();
        m_container = std::make_unique<ServiceContainer>();
        RegistrationHelper helper(*m_container, environment);
        helper.registerLazySingleton<Clock>([=](ServiceContainer&) { return clock; });
        helper.registerLazySingleton<SecureKeyStore, MemoryKeyStore>();
        helper.registerLazySingleton<PackageInformation>();
        helper.registerLazySingleton<DeviceInfoSource>([](ServiceContainer&) {
            return std::make_shared<DeviceInfoSource>(DeviceInfoSource{.machineId = u"1"_s});
        });
        helper.registerLazySingleton<AuthenticatedScopeInitialiser>([](ServiceContainer&) {
            return std::make_shared<AuthenticatedScopeInitialiser>(
                [](RegistrationHelper user, quint32 number) -> Task<> {
                    UserRegistrations().registerFor(user, number);
                    co_return;
                });
        });
        helper.registerLazySingleton<NetworkReachabilityChecker, FakeNetwork>();
        helper.registerLazySingleton<ForcedSignOut, FakeForcedSignOut>();
        helper.registerConstant(u"discoveryHost"_s, m_backend.address());
        helper.registerConstant(u"ownHosts"_s, QStringList());
        helper.registerConstant(u"service"_s, u"http://"_s + m_backend.address());
        registerApi(helper);
        UserRegistrations users;
        FeatureRegistration feature(helper, users);
        registerMessaging(feature);
        m_client = m_container->resolve<QVClient>();
    }

    ApiResult<SignedInUser> signIn(const QString& number)
    {
        return await(m_client->signIn({{SignInIdentityType::numerical, number}, u"orvo"_s}, {}));
    }

    // The numbers of the fields in the first login that the server received.
    QList<int> loginFields()
    {
        QByteArray login;
        for (const QJsonValue& received : m_backend.received()) {
            const QByteArray message = QByteArray::fromHex(received[u"hex"].toString().toLatin1());
            if (login.isEmpty() && message.startsWith('\x83'))
                login = message.mid(8);
        }
        QList<int> fields;
        qsizetype at = 0;
        const auto varint = [&] {
            quint64 value = 0;
            for (int shift = 0; at < login.size(); shift += 7) {
                const auto byte = static_cast<uchar>(login[at++]);
                value |= quint64(byte & 0x7F) << shift;
                if (!(byte & 0x80))
                    break;
            }
            return value;
        };
        while (at < login.size()) {
            const quint64 tag = varint();
            fields.append(int(tag >> 3));
            switch (tag & 7) {
            case 0:
                varint();
                break;
            case 1:
                at += 8;
                break;
            case 2:
                at += varint();
                break;
            default:
                at += 4;
            }
        }
        return fields;
    }

    LocalBackend m_backend;
    std::unique_ptr<ServiceContainer> m_container;
    std::shared_ptr<QVClient> m_client;
};

QTEST_GUILESS_MAIN(ConnectionTest)
#include "connection_test.moc"
