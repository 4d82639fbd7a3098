#include "await.h"
#include "core/messaging/socket/web_socket_session.h"
#include "fakes/open_keyring.h"
#include "fakes/stored_messages.h"
#include "feature/authentication/infrastructure/stored_credentials.h"
#include "feature/conversations/domain/message_repository.h"
#include "local_backend.h"

#include <QElapsedTimer>
#include <QRandomGenerator>
#include <QTest>
#include <QThreadPool>

#include <sys/resource.h>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// A contact who keeps sending texts.
class Writer {
public:
    explicit Writer(const LocalBackend& backend)
    {
        QSslConfiguration tls = QSslConfiguration::defaultConfiguration();
        tls.addCaCertificates(QSslCertificate::fromPath(backend.certificateFile()));
        m_session = std::make_shared<WebSocketSession>(
            ServerAddress{u"127.0.0.1"_s, backend.messagingPort()}, tls,
            std::make_shared<SystemClock>());
        m_packets = m_session->incomingPackets.subscribe(
            [this](const ServerPacket& packet) { receive(packet); });
        m_session->holdPackets(false);
        QObject::connect(&m_timer, &QTimer::timeout, &m_timer, [this] { write(); });
    }

    void start()
    {
        QTRY_COMPARE(m_session->socketStates.value(), QVSocketSessionState::ready);
        m_session->sendOnSocketSession(LoginRequest{
            .userId = {SignInIdentityType::numerical, u"67890"_s}, .password = u"orvo"_s});
        QTRY_VERIFY(m_timer.isActive());
    }
    void stop()
    {
        m_timer.stop();
        QTRY_COMPARE(acknowledged, written);
    }

    quint32 written = 0;
    quint32 acknowledged = 0; // by the server

private:
    void receive(const ServerPacket& packet)
    {
        if (std::holds_alternative<QVAccessTokenMessage>(packet))
            m_timer.start(20ms);
        if (std::holds_alternative<QVServerAcknowledgeMessage>(packet))
            ++acknowledged;
    }
    void write()
    {
        // Sometimes many texts are sent at once.
        const quint32 count = written % 50 == 0 ? 20 : 1;
        for (quint32 i = 0; i < count; ++i) {
            m_session->sendOnSocketSession(
                CliTextGenericPacket{.receiver = {SignInIdentityType::numerical, u"12345"_s},
                    .seqNumber = written,
                    .text = QString::number(written)});
            ++written;
        }
    }

    std::shared_ptr<WebSocketSession> m_session;
    Subscription m_packets;
    QTimer m_timer;
};

// The program must store every incoming text once, although it is killed, disconnected, and loses
// its disk space and files. ORVO_TEST_SECONDS sets a longer duration.
class SurvivalTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        for (const char* folder : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME"})
            qunsetenv(folder);
        qputenv("HOME", m_home.path().toLocal8Bit());
        qputenv("XDG_RUNTIME_DIR", m_home.path().toLocal8Bit());
        qputenv("ORVO_TEST_BACKEND", m_backend.address().toLocal8Bit());
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toLocal8Bit());
        m_program.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        // Inherited by the program, so that a write to a full disk fails instead of killing the
        // program.
        std::signal(SIGXFSZ, SIG_IGN);

        m_keyring.secrets[u"qv_credentials"_s]
            = storedCredentialsToJson({{SignInIdentityType::numerical, u"12345"_s}, u"orvo"_s})
                  .toUtf8();
        QVERIFY(QDir(m_home.path()).mkpath(u".config/orvo-test"_s));
        QFile preferences(m_home.filePath(u".config/orvo-test/preferences.json"_s));
        QVERIFY(preferences.open(QFile::WriteOnly));
        preferences.write(R"({"qv_auto_sign_in": true, "qv_remember_me": true})");
    }

    void theProgramSignsInOnceTheNetworkIsBack()
    {
        m_backend.stop();
        QByteArray log;
        const QObject reader;
        connect(&m_program, &QProcess::readyReadStandardError, &reader, [&] {
            const QByteArray lines = m_program.readAllStandardError();
            std::fputs(lines.constData(), stderr);
            log += lines;
        });
        m_program.setProcessChannelMode(QProcess::SeparateChannels);
        m_program.start(QStringLiteral(ORVO_PROGRAM), {});
        // The sign-in page is open, and another attempt has failed.
        QVERIFY(
            QTest::qWaitFor([&] { return log.count("Couldn't create a session") == 2; }, 60'000));
        m_backend.start();
        const auto isOfUser = [](const QJsonValue& received) {
            return received[u"headers"][u"authorization"].toString().startsWith(u"IMToken ");
        };
        QVERIFY(waitUntil([&] { return std::ranges::any_of(m_backend.received(), isOfUser); }));
        stop();
        m_program.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    }

    void everyTextIsStoredOnce()
    {
        const quint32 seed = QRandomGenerator::global()->generate();
        qInfo("seed %u", seed);
        m_random.seed(seed);
        Writer jan(m_backend);
        jan.start();
        start();
        const QList<std::function<void()>> faults{[this] { kill(); }, [this] { cut(); },
            [this] { fillDisk(); }, [this] { deleteFolder(); }, [this] { restoreCopy(); }};
        QElapsedTimer time;
        time.start();
        const qint64 duration = 1000LL * qEnvironmentVariableIntValue("ORVO_TEST_SECONDS");
        for (int round = 0; round < faults.size() || time.elapsed() < duration; ++round) {
            QTest::qWait(m_random.bounded(3000));
            faults[round < faults.size() ? round : m_random.bounded(faults.size())]();
            if (QTest::currentTestFailed())
                return;
        }
        jan.stop();
        qInfo("%u texts", jan.written);

        QStringList expected;
        for (quint32 i = 0; i < jan.written; ++i)
            expected.append(QString::number(i));
        QTRY_COMPARE_WITH_TIMEOUT(storedTexts().size(), expected.size(), 60'000);
        stop();
        QCOMPARE(storedTexts(), expected);
    }

    void cleanupTestCase() { stop(); }

private:
    void start()
    {
        std::ignore = m_backend.received();
        m_program.start(QStringLiteral(ORVO_PROGRAM), {});
    }
    void stop()
    {
        m_program.kill();
        m_program.waitForFinished();
    }
    void kill()
    {
        QVERIFY(m_program.waitForStarted());
        stop();
        start();
    }
    // A sign-in on a full disk would fail, and only the user could repeat it.
    void waitForSignIn()
    {
        const auto isAcknowledgement = [](const QJsonValue& received) {
            return received[u"hex"].toString().startsWith(u"86"_s);
        };
        QVERIFY(waitUntil(
            [&] { return std::ranges::any_of(m_backend.received(), isAcknowledgement); }));
    }
    void cut()
    {
        waitForSignIn();
        m_backend.control("cut", {{u"number"_s, 12345}});
    }

    void fillDisk()
    {
        waitForSignIn();
        limitFiles(0);
        QTest::qWait(1000);
        limitFiles(RLIM_INFINITY);
        if (m_random.bounded(2) == 0)
            kill();
        else
            m_backend.control("cut", {{u"number"_s, 12345}});
    }
    void limitFiles(rlim_t size) const
    {
        const rlimit limit{.rlim_cur = size, .rlim_max = RLIM_INFINITY};
        prlimit(pid_t(m_program.processId()), RLIMIT_FSIZE, &limit, nullptr);
    }

    void deleteFolder()
    {
        waitForSignIn();
        std::ignore = QDir(folder()).removeRecursively(); // may fail while the program writes
        QTRY_VERIFY(QFile::exists(databasePath()));
    }

    // Copies the database at the first call, and restores the copy at later calls.
    void restoreCopy()
    {
        stop();
        const QString copy = m_home.filePath(u"copy"_s);
        const bool hasCopy = QFile::exists(copy);
        const QString& from = hasCopy ? copy : databasePath();
        const QString& to = hasCopy ? databasePath() : copy;
        for (const QString& suffix : {u"-wal"_s, u""_s}) {
            QFile::remove(to + suffix);
            QFile::copy(from + suffix, to + suffix);
        }
        start();
    }

    QString folder() const { return m_home.filePath(u".local/share/orvo-test"_s); }
    QString databasePath() const { return folder() + u"/.qv_db_12345.sqlite"_s; }

    // Returns no texts while the program has locked the file.
    QStringList storedTexts() const
    try {
        const auto password = QString::fromUtf8(m_keyring.secrets[u"database_password"_s]);
        const auto database = await(LocalDatabase::open(databasePath(), password));
        QStringList texts;
        for (const auto& message :
            await(loadStoredMessages(database, {u"67890"_s, InterlocutorType::user})))
            texts.append(chatMessage(message).text);
        await(database->close());
        return texts;
    } catch (const DatabaseError&) {
        return {};
    }

    const QTemporaryDir m_home;
    OpenKeyring m_keyring;
    LocalBackend m_backend;
    QProcess m_program;
    QRandomGenerator m_random;
};

QTEST_GUILESS_MAIN(SurvivalTest)
#include "survival_test.moc"
