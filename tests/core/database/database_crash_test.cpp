#include "await.h"
#include "core/database/local_database.h"
#include "core/database/schema.h"
#include "core/database/tables/message_tables.h"
#include "full_disk.h"

#include <QCoreApplication>
#include <QProcess>
#include <QRandomGenerator>
#include <QTemporaryDir>
#include <QTest>
#include <QThreadPool>

#include <csignal>

using namespace Qt::StringLiterals;

static const auto password = u"a password of this test"_s;

static Task<> storeMessage(std::shared_ptr<LocalDatabase> database, int number, QString text)
{
    return database->write([=](SqlConnection& connection) {
        IncomingMessageEntityTable::insert(connection,
            IncomingMessageEntityCompanion{
                .message = text,
                .sequenceNumber = number,
                .sender = u"100"_s,
                .conversationId = u"c1"_s,
                .messageId = QString::number(number),
                .timestamp = QDateTime::currentDateTime(),
            });
    });
}

static qint64 storedMessages(const std::shared_ptr<LocalDatabase>& database)
{
    return await(database->read([](SqlConnection& connection) {
        return *connection.first<qint64>("SELECT count(*) FROM incoming_message_entity");
    }));
}

static constexpr int writesAtOnce = 20;

static Task<> storeAndReport(std::shared_ptr<LocalDatabase> database, int number)
{
    co_await storeMessage(database, number, u"Hello"_s);
    std::ignore = ::write(1, ".", 1);
}

// Runs in its own process. Stores messages and prints a character for each committed one.
[[noreturn]] static void writeUntilKilled(const QString& path)
{
    const auto database = await(LocalDatabase::open(path, password));
    for (auto number = int(storedMessages(database));; number += writesAtOnce) {
        for (int i = 1; i < writesAtOnce; ++i)
            std::ignore = storeAndReport(database, number + i - 1);
        await(storeAndReport(database, number + writesAtOnce - 1));
    }
}

// Runs in its own process, too. Returns while its messages are still being stored.
static void writeAndQuit(const QString& path)
{
    const auto database = await(LocalDatabase::open(path, password));
    for (int number = 0; number < 100; ++number)
        std::ignore = storeMessage(database, number, u"Hello"_s);
}

// Older versions created files with small pages and a rollback journal. This process ends in the
// middle of a transaction on such a file.
[[noreturn]] static void dieWhileWritingAnOldFile(const QString& path, const QByteArray& journal)
{
    SqlConnection old(path, password, 1024);
    bringToCurrentSchema(old);
    old.execute("PRAGMA journal_mode = " + journal);
    old.execute("INSERT INTO recent_emoji_entity SELECT 1, value, 'kept', '', 0, 0 FROM (WITH "
                "RECURSIVE numbers(value) AS (SELECT 1 UNION ALL SELECT value + 1 FROM numbers "
                "WHERE value < 1000) SELECT value FROM numbers)");
    old.execute("PRAGMA cache_size = 10"); // so that the file is changed before the commit
    old.execute("BEGIN");
    old.execute("UPDATE recent_emoji_entity SET name = 'never committed'");
    std::raise(SIGKILL);
    std::abort();
}

template <class Action>
static std::optional<DatabaseError::Kind> failureOf(Action action)
{
    try {
        action();
        return std::nullopt;
    } catch (const DatabaseError& error) {
        return error.kind;
    }
}

class DatabaseCrashTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_folder = std::make_unique<QTemporaryDir>(); }
    void cleanup() { QThreadPool::globalInstance()->waitForDone(); } // its threads close the files

    void killingTheProgramLosesNoCommittedMessage()
    {
        const QString path = m_folder->filePath(u"user.sqlite"_s);
        qint64 committed = 0;
        for (int round = 0; round < 8; ++round) {
            QProcess program;
            program.start(QCoreApplication::applicationFilePath(), {u"--write"_s, path});
            if (round < 3) {
                QTest::qWait(100 * (round + 1)); // ends while the file is being created
            } else {
                QVERIFY(program.waitForReadyRead());
                QTest::qWait(QRandomGenerator::global()->bounded(500));
            }
            program.kill();
            QVERIFY(program.waitForFinished());
            committed += program.readAllStandardOutput().size();

            const auto database = await(LocalDatabase::open(path, password));
            const qint64 stored = storedMessages(database);
            // The program may have been killed after the last commits, but before it printed them.
            QVERIFY2(stored >= committed && stored <= committed + writesAtOnce,
                qPrintable(u"%1 stored, %2 committed"_s.arg(stored).arg(committed)));
            committed = stored;
            QCOMPARE(await(database->read([](SqlConnection& connection) {
                return *connection.first<QString>("PRAGMA integrity_check");
            })),
                u"ok"_s);
            await(database->close());
        }
        QVERIFY(committed > 0);
    }

    void pendingChangesAreStoredBeforeTheProgramEnds()
    {
        const QString path = m_folder->filePath(u"user.sqlite"_s);
        QProcess program;
        auto environment = QProcessEnvironment::systemEnvironment();
        environment.insert(u"ASAN_OPTIONS"_s, u"detect_leaks=0"_s); // unfinished coroutines leak
        program.setProcessEnvironment(environment);
        program.start(QCoreApplication::applicationFilePath(), {u"--quit"_s, path});
        QVERIFY(program.waitForFinished());
        QCOMPARE(storedMessages(await(LocalDatabase::open(path, password))), 100);
    }

    void anOldFileIsRestoredToItsLastCommit_data()
    {
        QTest::addColumn<QString>("journal");
        QTest::newRow("rollback journal") << u"DELETE"_s;
        QTest::newRow("write-ahead log") << u"WAL"_s;
    }

    void anOldFileIsRestoredToItsLastCommit()
    {
        QFETCH(QString, journal);
        const QString path = m_folder->filePath(u"user.sqlite"_s);
        QProcess program;
        program.start(QCoreApplication::applicationFilePath(), {u"--old"_s, path, journal});
        QVERIFY(program.waitForFinished());
        QVERIFY(QFile::exists(path + (journal == u"WAL" ? u"-wal"_s : u"-journal"_s)));
        const auto database = await(LocalDatabase::open(path, password));
        QCOMPARE(await(database->read([](SqlConnection& connection) {
            return *connection.first<qint64>(
                "SELECT count(*) FROM recent_emoji_entity WHERE name = 'kept'");
        })),
            1000);
    }

    void aFullDiskIsAnErrorAndLosesNothing()
    {
        const QString path = m_folder->filePath(u"user.sqlite"_s);
        const auto database = await(LocalDatabase::open(path, password));

        int committed = 0;
        std::optional<DatabaseError::Kind> failure;
        {
            const FullDisk full(1'000'000);
            while (!failure && committed < 1000) {
                failure = failureOf([&] {
                    await(storeMessage(database, committed, QString(5000, u'x')));
                    ++committed;
                });
            }
        }
        QCOMPARE(failure, DatabaseError::Kind::unavailable);
        QVERIFY(committed > 0);
        await(storeMessage(database, committed, u"There is room again"_s));
        await(database->close());

        {
            const FullDisk full(0);
            failure = failureOf([&] { await(LocalDatabase::open(path, password)); });
        }
        QCOMPARE(failure, DatabaseError::Kind::unavailable);
        QCOMPARE(storedMessages(await(LocalDatabase::open(path, password))), committed + 1);
    }

    void waitingChangesAreStoredBeforeLaterOnes()
    {
        const auto database
            = await(LocalDatabase::open(m_folder->filePath(u"user.sqlite"_s), password));
        const auto storeWhenPossible = [&](int number) {
            return database->writeWhenPossible([number](SqlConnection& connection) {
                connection.execute("INSERT INTO recent_emoji_entity SELECT 1, ?, COUNT(*), '', 0, "
                                   "0 FROM recent_emoji_entity",
                    QString::number(number));
            });
        };
        const auto stored = [&] {
            return await(database->read([](SqlConnection& connection) {
                QStringList found;
                auto rows = connection.query(
                    "SELECT name || asset_path FROM recent_emoji_entity ORDER BY name");
                while (rows.next())
                    found.append(rows.value<QString>(0));
                return found;
            }));
        };
        std::vector<Task<bool>> changes;
        {
            const FullDisk full(0);
            changes.push_back(storeWhenPossible(7));
            QVERIFY(failureOf([&] { await(storeMessage(database, 1, u"Hello"_s)); }));
            changes.push_back(storeWhenPossible(8));
            QCOMPARE(stored(), QStringList());
            QVERIFY(!database->isWritable.value());
        }
        QTRY_VERIFY(database->isWritable.value()); // without a new write()
        {
            const FullDisk full(0);
            changes.push_back(storeWhenPossible(6));
            QCOMPARE(stored().size(), 2);
        }
        changes.push_back(storeWhenPossible(5));
        for (Task<bool>& change : changes)
            QVERIFY(await(std::move(change)));
        QCOMPARE(stored(), (QStringList{u"07"_s, u"18"_s, u"26"_s, u"35"_s}));

        const FullDisk full(0);
        Task<bool> late = storeWhenPossible(4);
        await(database->close());
        QVERIFY(!await(std::move(late)));
    }

private:
    std::unique_ptr<QTemporaryDir> m_folder;
};

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    if (argc == 3 && argv[1] == QByteArray("--write"))
        writeUntilKilled(QString::fromLocal8Bit(argv[2]));
    if (argc == 4 && argv[1] == QByteArray("--old"))
        dieWhileWritingAnOldFile(QString::fromLocal8Bit(argv[2]), argv[3]);
    if (argc == 3 && argv[1] == QByteArray("--quit")) {
        writeAndQuit(QString::fromLocal8Bit(argv[2]));
        return 0;
    }
    DatabaseCrashTest test;
    return QTest::qExec(&test, argc, argv);
}
#include "database_crash_test.moc"
