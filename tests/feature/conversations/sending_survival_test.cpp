/*
 * Runs one executable in two roles to check that texts survive a sender's troubles. Started with
 * "--write", it signs in and keeps sending numbered texts; the test role starts that writer on a
 * temporary folder, disturbs it with lost packets, a full disk, cut connections and kills, and
 * starts it again after a kill. The file "stop" then asks the writer to finish what is pending.
 * After the writer has ended, the test opens its database and compares the stored texts with what
 * the receiver gets, using the numbers to find gaps and duplicates.
 */
#include "await.h"
#include "fakes/backend_session.h"
#include "fakes/slow_line.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/infrastructure/chats/pending_text_rows.h"
#include "feature/conversations/infrastructure/chats/stored_chat_history.h"
#include "feature/conversations/infrastructure/chats/stored_pending_texts.h"
#include "feature/conversations/infrastructure/rest_conversation_history.h"
#include "feature/conversations/infrastructure/session_message_handlers.h"
#include "local_backend/device.h"

#include <QElapsedTimer>
#include <QRandomGenerator>

#include <sys/resource.h>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const Interlocutor jan{u"67890"_s, InterlocutorType::user};
static const auto password = u"a password of this test"_s;

static void registerTexts(FeatureRegistration& feature)
{
    feature.forUser([](RegistrationHelper& user) {
        user.registerLazySingleton<MessageRepository>([](ServiceContainer& services) {
            return std::make_shared<MessageRepository>(services.resolve<LocalDatabase>());
        });
        user.registerLazySingleton<MessageAckTracker>();
        user.registerLazySingleton<ArrivingTexts>();
        user.registerLazySingleton<ConversationHistoryRepository>([](ServiceContainer& services) {
            const auto service = apiHttpClient(
                services, u"conversationApiClientBaseUrl"_s, ApiHeader::authorization);
            return std::make_shared<RestConversationHistory>(12345, service, service);
        });
        user.registerLazySingleton<ChatHistory, StoredChatHistory>();
        user.registerLazySingleton<StoredPendingTexts>();
    });
    feature.inSession(SessionStep::messages,
        [](ServiceContainer& services) { return services.resolve<StoredPendingTexts>()->start(); });
    feature.inSession<ForwardedMessageHandler>(SessionStep::messages);
}

// Keeps the order in which the messages are loaded. The final comparison with the received texts
// relies on it.
static QStringList storedTexts(const std::shared_ptr<LocalDatabase>& database)
{
    QStringList texts;
    for (const auto& message : await(loadStoredMessages(database, jan)))
        texts.append(chatMessage(message).text);
    return texts;
}

// Some texts are long and take seconds over a slow connection.
static QString textOf(int number)
{
    // The numbers 7, 107, 207 and so on get 60,000 more characters. The text depends on nothing
    // but its number, because the test builds it again to look for it, and the number stays in
    // front of the first space for numberOf().
    return QString::number(number)
        + (number % 100 == 7 ? u" and so on"_s.repeated(6'000) : QString());
}

static int numberOf(const QString& text)
{
    return text.section(u' ', 0, 0).toInt();
}

// Runs in a separate process. Writes the texts 0, 1, 2 and so on, and continues with the next
// number after a restart. Ends when the file "stop" exists and all texts have arrived.
static int writeTexts(const QString& folder, const QString& backend)
{
    const auto database = await(LocalDatabase::open(folder + u"/user.sqlite"_s, password));
    QStringList written = storedTexts(database);
    for (const auto& unsent : await(database->read(readUnsentTexts)))
        written.append(unsent.message);
    // Unsent texts count too, otherwise their numbers would be used twice after a restart. With 0
    // to 4 stored and 5 and 6 unsent, the next number is 7; with nothing written it is 0.
    int next = 0;
    for (const QString& text : written)
        next = std::max(next, numberOf(text) + 1);
    // fillDisk() waits for this output, which shows that the database is open. Without the flush
    // it could stay in the buffer of the pipe.
    std::puts("The texts are loaded");
    std::fflush(stdout);

    ServiceContainer container;
    UserRegistrations users;
    container.substitute<LocalDatabase>(database);
    registerSession(container, users, backend,
        {{u"conversationApiClientBaseUrl"_s, u"conversations"_s}}, registerTexts);
    const SignInCredentials anna{{SignInIdentityType::numerical, u"12345"_s}, u"orvo"_s};
    if (!await(container.resolve<QVClient>()->signIn(anna, {})))
        return EXIT_FAILURE;
    const auto texts = container.resolve<StoredPendingTexts>();
    // Sends a text, then waits 0 to 199 ms. The wait runs the event loop, so that the connection
    // can work in the meantime.
    while (!QFile::exists(folder + u"/stop"_s)) {
        texts->sendTextMessage(jan, textOf(next++));
        QTest::qWait(QRandomGenerator::global()->bounded(200));
    }
    QTest::qWait(1000); // until the texts of earlier runs are loaded
    // Together with the second above, this stays below the 60 seconds that the test waits for the
    // writer, so the writer can still list its pending texts and report the failure itself.
    const bool haveArrived
        = QTest::qWaitFor([&] { return texts->pendingMessagesOf(jan).empty(); }, 50'000);
    for (const PendingText& text : texts->pendingMessagesOf(jan))
        qInfo("%d is still pending", numberOf(text.text));
    // Ends the process without running destructors, so the container and the session aren't taken
    // down first.
    std::_Exit(haveArrived ? EXIT_SUCCESS : EXIT_FAILURE);
}

// ORVO_TEST_SECONDS sets a longer duration.
class SendingSurvivalTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void everyTextArrivesOnce()
    {
        // Has to be set before the first start, because the writer gets a copy of the environment
        // when it starts.
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toUtf8());
        m_writer.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        // Inherited by the writer, so that it survives its file size limit.
        std::signal(SIGXFSZ, SIG_IGN);
        // The seed covers the choices made in this process. The writer draws its pauses from its
        // own generator.
        const quint32 seed = QRandomGenerator::global()->generate();
        qInfo("seed %u", seed);
        QRandomGenerator random(seed);
        // About every other run of the writer has a slow connection.
        const auto start
            = [&] { this->start(random.bounded(2) == 0 ? m_backend.address() : m_line.address()); };
        start();
        const auto lose = [this](const char* what, int type) {
            m_backend.control(what, {{u"type"_s, type}});
            QTest::qWait(250); // enough for a text to be sent
        };
        const QList<std::function<void()>> faults{
            [&] { lose("late", 125); },
            [&] { lose("packets", 135); }, // loses the acknowledgement of a text
            // Loses the copy of a text that the server sends as if from another device.
            [&] { lose("packets", 130); },
            [this] { fillDisk(); },
        };
        QElapsedTimer time;
        time.start();
        // Without the variable the duration is 0 and six rounds are run. With 60, rounds continue
        // until 60,000 ms have passed, but there are at least six.
        const qint64 duration = 1000LL * qEnvironmentVariableIntValue("ORVO_TEST_SECONDS");
        for (int round = 0; round < 6 || time.elapsed() < duration; ++round) {
            // The texts of an earlier run are sent after three seconds.
            QTest::qWait(random.bounded(6000));
            // Counting down to 0 inclusive gives one to three faults, and the same one may be
            // drawn repeatedly.
            for (int count = random.bounded(3); count >= 0; --count)
                faults[random.bounded(faults.size())]();
            if (random.bounded(2) == 0) {
                m_backend.control("cut", {{u"number"_s, 12345}});
            } else {
                // The writer gets no chance to clean up. It must have finished before start(), as
                // a QProcess can't start a second program while the first one runs.
                m_writer.kill();
                QVERIFY(m_writer.waitForFinished());
                start();
            }
        }
        // A writer that was started just now finds the file at its first check. It then sends no
        // new texts and just waits for the earlier ones.
        QVERIFY(QFile(m_folder.filePath(u"stop"_s)).open(QFile::WriteOnly));
        QTRY_COMPARE_WITH_TIMEOUT(m_writer.state(), QProcess::NotRunning, 60'000);
        QCOMPARE(m_writer.exitCode(), EXIT_SUCCESS);

        const auto database
            = await(LocalDatabase::open(m_folder.filePath(u"user.sqlite"_s), password));
        const QStringList stored = storedTexts(database);
        QCOMPARE(await(database->read(readUnsentTexts)).size(), 0);
        await(database->close());
        qInfo("%lld texts", qlonglong(stored.size()));
        QVERIFY(!stored.isEmpty());
        Device receiver(m_backend, 67890);
        receiver.countUntilPong<QVServerTextMessage>();
        QStringList received;
        for (const ServerPacket& packet : receiver.packets) {
            if (const auto* text = std::get_if<QVServerTextMessage>(&packet))
                received.append(text->text);
        }
        // Comparing the lists also checks the order, and that no text was received twice.
        QCOMPARE(received, stored);
        // If there are three texts, then 0, 1 and 2 must occur once each, which leaves no room for
        // a gap, a duplicate or a damaged text.
        for (int number = 0; number < stored.size(); ++number)
            QCOMPARE(stored.count(textOf(number)), 1);
    }

private:
    // The writer continues while the disk is full, but couldn't start. It stores these texts at
    // most five seconds after the disk has space again.
    void fillDisk() const
    {
        QTRY_VERIFY(m_writer.bytesAvailable() > 0);
        // Changes the limit of the running writer, not of this process. With a limit of 0, writes
        // that would extend a file fail. The hard limit stays infinite, so that the soft limit can
        // be raised again afterwards.
        const auto limitFiles = [this](rlim_t size) {
            const rlimit limit{.rlim_cur = size, .rlim_max = RLIM_INFINITY};
            prlimit(pid_t(m_writer.processId()), RLIMIT_FSIZE, &limit, nullptr);
        };
        limitFiles(0);
        QTest::qWait(1000);
        limitFiles(RLIM_INFINITY);
        QTest::qWait(6000);
    }

    void start(const QString& backend)
    {
        m_writer.start(
            QCoreApplication::applicationFilePath(), {u"--write"_s, m_folder.path(), backend});
    }

    // The order matters: the line is constructed from the backend, and the members are destroyed
    // in reverse, so a writer that still runs is killed before the backend and the folder go away.
    const QTemporaryDir m_folder;
    LocalBackend m_backend;
    const SlowLine m_line{m_backend, 20'000};
    QProcess m_writer;
};

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    // Checked before the test object is created, because that would start another backend in the
    // writer.
    if (argc == 4 && argv[1] == QByteArray("--write"))
        return writeTexts(QString::fromLocal8Bit(argv[2]), QString::fromLocal8Bit(argv[3]));
    SendingSurvivalTest test;
    return QTest::qExec(&test, argc, argv);
}
#include "sending_survival_test.moc"
