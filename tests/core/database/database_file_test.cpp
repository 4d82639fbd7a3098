#include "await.h"
#include "core/database/local_database.h"
#include "core/database/schema.h"
#include "core/database/session/newest_message.h"
#include "core/database/tables/chat_tables.h"
#include "core/database/tables/contact_tables.h"
#include "core/database/tables/conversation_tables.h"
#include "core/database/tables/message_tables.h"

#include <QDirIterator>
#include <QTemporaryDir>
#include <QTest>
#include <QThreadPool>

#include <sys/stat.h>

using namespace Qt::StringLiterals;

static const auto password = u"a password of this test"_s;
static constexpr int defaultPageSize = 1024;

static Task<> addDraft(
    std::shared_ptr<LocalDatabase> database, QString text, QString interlocutor = u"7"_s)
{
    return database->write([=](SqlConnection& connection) {
        MessageDraftEntityTable::insert(connection,
            MessageDraftEntityCompanion{
                .message = text, .interlocutor = Interlocutor{.id = interlocutor}},
            OnConflict::replace);
    });
}

static QStringList drafts(const std::shared_ptr<LocalDatabase>& database)
{
    return await(database->read([](SqlConnection& connection) {
        QStringList texts;
        for (const auto& draft : MessageDraftEntityTable::select(connection))
            texts.append(draft.message);
        return texts;
    }));
}

// A table's columns and keys, in an order that doesn't depend on when a column was added.
static QByteArrayList definitionsOf(SqlConnection& connection, const QByteArray& table)
{
    const auto statement = connection.first<QString>(
        "SELECT sql FROM sqlite_master WHERE name = ?", QString::fromLatin1(table));
    QByteArrayList definitions;
    for (const QByteArray& part : statement->toUtf8().replace('(', "").replace(')', "").split(','))
        definitions.append(part.trimmed());
    std::ranges::sort(definitions);
    return definitions;
}

static qint64 versionOf(const std::shared_ptr<LocalDatabase>& database)
{
    return await(database->read([](SqlConnection& connection) {
        return *connection.first<qint64>("PRAGMA user_version");
    }));
}

class DatabaseFileTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_folder = std::make_unique<QTemporaryDir>();
        m_path = m_folder->filePath(u"user.sqlite"_s);
    }

    void cleanup() { QThreadPool::globalInstance()->waitForDone(); } // its threads close the files

    void nothingCanBeReadWithoutTheKey()
    {
        const auto database = open();
        await(addDraft(database, u"Meet me at the harbour"_s));
        QDirIterator files(m_folder->path(), QDir::Files);
        int count = 0;
        for (; files.hasNext(); ++count) {
            QFile file(files.next());
            QVERIFY(file.open(QFile::ReadOnly));
            const QByteArray bytes = file.readAll();
            QVERIFY(!bytes.startsWith("SQLite format 3"));
            for (const QByteArray secret : {"harbour", "message_draft", "password"})
                QVERIFY2(!bytes.contains(secret), qPrintable(file.fileName()));
        }
        QVERIFY(count >= 2); // the file and its log
    }

    void aFileThatCannotBeDecryptedIsReplaced_data()
    {
        QTest::addColumn<bool>("isWrongKey");
        QTest::newRow("another key") << true;
        QTest::newRow("not a database") << false;
    }

    void aFileThatCannotBeDecryptedIsReplaced()
    {
        QFETCH(bool, isWrongKey);
        if (isWrongKey) {
            const auto old = await(LocalDatabase::open(m_path, u"another password"_s));
            await(addDraft(old, u"lost"_s));
            await(old->close());
        } else {
            QFile file(m_path);
            QVERIFY(file.open(QFile::WriteOnly));
            file.write(QByteArray(5000, 'x'));
        }
        QCOMPARE(drafts(open()), QStringList());
        await(addDraft(open(), u"new"_s));
        QCOMPARE(drafts(open()), QStringList(u"new"_s));
    }

    void aDeletedFileIsCreatedAgain_data()
    {
        QTest::addColumn<QString>("deleted");
        QTest::newRow("all") << u"folder"_s;
        QTest::newRow("the database") << u"folder/user.sqlite"_s;
        QTest::newRow("its log") << u"folder/user.sqlite-wal"_s;
    }

    void aDeletedFileIsCreatedAgain()
    {
        QFETCH(QString, deleted);
        m_path = m_folder->filePath(u"folder/user.sqlite"_s);
        const auto database = open();
        await(addDraft(database, u"first"_s));
        QVERIFY(QFileInfo(m_folder->filePath(deleted)).isDir()
                ? QDir(m_folder->filePath(deleted)).removeRecursively()
                : QFile::remove(m_folder->filePath(deleted)));
        await(addDraft(database, u"second"_s, u"8"_s));
        QCOMPARE(drafts(database), (QStringList{u"first"_s, u"second"_s}));

        // Opens copies of the files, in the state in which a crash at this moment would leave them.
        const QString copy = m_folder->filePath(u"copy.sqlite"_s);
        QVERIFY(QFile::copy(m_path, copy) && QFile::copy(m_path + u"-wal"_s, copy + u"-wal"_s));
        QCOMPARE(drafts(await(LocalDatabase::open(copy, password))),
            (QStringList{u"first"_s, u"second"_s}));
    }

    void aDamagedFileIsRestoredFromItsReadableRows_data()
    {
        QTest::addColumn<bool>("isReadFirst");
        QTest::newRow("read first") << true;
        QTest::newRow("changed first") << false;
    }

    void aDamagedFileIsRestoredFromItsReadableRows()
    {
        QFETCH(bool, isReadFirst);
        const auto database = open();
        await(database->write([](SqlConnection& connection) {
            ContactListEntityTable::insert(
                connection, ContactListEntityData{.contactListVersion = 7});
            WholeHistoryEntityTable::insert(
                connection, WholeHistoryEntityData{.interlocutor = {.id = u"7"_s}});
            for (int i = 0; i < 3000; ++i) {
                MessageDraftEntityTable::insert(connection,
                    MessageDraftEntityCompanion{.message = QString(500, u'x'),
                        .interlocutor = Interlocutor{.id = QString::number(i)}});
            }
        }));
        await(database->close());
        QFile file(m_path);
        QVERIFY(file.open(QFile::ReadWrite) && file.seek(file.size() / 2));
        file.write(QByteArray(50'000, 'x'));
        file.close();

        const auto damaged = open();
        if (isReadFirst)
            QVERIFY_THROWS_EXCEPTION(DatabaseError, drafts(damaged));
        await(damaged->write([](SqlConnection& connection) {
            return MessageDraftEntityTable::select(connection).size();
        }));
        await(addDraft(damaged, u"new"_s));
        const QStringList kept = drafts(damaged);
        QVERIFY(kept.size() > 500 && kept.contains(u"new"_s));
        // The contact list and the histories are marked as incomplete, so they are fetched again.
        await(damaged->read([](SqlConnection& connection) {
            QCOMPARE(ContactListEntityTable::select(connection).size(), 0u);
            QCOMPARE(WholeHistoryEntityTable::select(connection).size(), 0u);
        }));
        await(damaged->close());
        QCOMPARE(drafts(open()), kept);
    }

    void aDeletedFolderIsNoticedWithoutAChange()
    {
        m_path = m_folder->filePath(u"folder/user.sqlite"_s);
        const auto database = open();
        await(addDraft(database, u"kept"_s));
        const QString folder = m_folder->filePath(u"folder"_s);
        QVERIFY(QDir(folder).removeRecursively());
        QTRY_VERIFY(QFile::exists(m_path));
        QVERIFY(database->isWritable.value());

        // Nothing can be stored while there is a file in place of the folder.
        QVERIFY(QFile(m_folder->filePath(u"obstacle"_s)).open(QFile::WriteOnly));
        QVERIFY(QDir().rename(folder, m_folder->filePath(u"elsewhere"_s)));
        QVERIFY(QFile::rename(m_folder->filePath(u"obstacle"_s), folder));
        QVERIFY_THROWS_EXCEPTION(DatabaseError, await(addDraft(database, u"refused"_s)));
        QVERIFY(!database->isWritable.value());
        QVERIFY(QFile::remove(folder));
        await(addDraft(database, u"later"_s, u"8"_s));
        QVERIFY(database->isWritable.value());
        QCOMPARE(drafts(database), (QStringList{u"kept"_s, u"later"_s}));
    }

    void aFileIsMovedFromItsFormerPathWithItsData()
    {
        const QString former = m_folder->filePath(u"former.sqlite"_s);
        await(addDraft(await(LocalDatabase::open(former, password)), u"kept"_s));
        m_path = m_folder->filePath(u"data/user.sqlite"_s);
        QCOMPARE(
            drafts(await(LocalDatabase::open(m_path, password, former))), QStringList(u"kept"_s));
        QVERIFY(!QFile::exists(former) && !QFile::exists(former + u"-wal"_s));
    }

    void onlyTheUserCanAccessTheFiles()
    {
        const mode_t before = umask(0);
        m_path = m_folder->filePath(u"folder/user.sqlite"_s);
        await(addDraft(open(), u"mine"_s));
        umask(before);
        const auto otherUsers = QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther
            | QFile::WriteOther | QFile::ExeGroup | QFile::ExeOther;
        QVERIFY(!(QFile::permissions(m_folder->filePath(u"folder"_s)) & otherUsers));
        QDirIterator files(m_folder->filePath(u"folder"_s), QDir::Files);
        QVERIFY(files.hasNext());
        while (files.hasNext())
            QVERIFY2(
                !(QFile::permissions(files.next()) & otherUsers), qPrintable(files.filePath()));
    }

    void aLockedFileIsKept()
    {
        await(addDraft(open(), u"kept"_s));
        {
            SqlConnection other(m_path, password, 4096);
            other.execute("PRAGMA locking_mode = EXCLUSIVE");
            other.execute("BEGIN EXCLUSIVE");
            try {
                addDraftNow(u"never"_s);
                QFAIL("The file was locked");
            } catch (const DatabaseError& error) {
                QCOMPARE(error.kind, DatabaseError::Kind::unavailable);
            }
            other.execute("ROLLBACK");
        }
        QCOMPARE(drafts(open()), QStringList(u"kept"_s));
    }

    // Files of version 22 have the library's default page size.
    void aFileOfVersion22GetsTheColumnIsAdmin()
    {
        {
            SqlConnection old(m_path, password, defaultPageSize);
            old.execute(
                "CREATE TABLE conference_member_entity (created_at INTEGER NOT NULL, user_id "
                "INTEGER NOT NULL, conference_id TEXT NOT NULL, UNIQUE (conference_id, "
                "user_id))");
            old.execute("INSERT INTO conference_member_entity VALUES (1, 100, 'c1')");
            old.execute("PRAGMA user_version = 22");
        }
        const auto database = open();
        const auto members = await(database->read([](SqlConnection& connection) {
            return ConferenceMemberEntityTable::select(connection);
        }));
        QCOMPARE(members.size(), 1u);
        QCOMPARE(members[0].userId, 100);
        QCOMPARE(members[0].isAdmin, false);
        QCOMPARE(versionOf(database), schemaVersion);
    }

    void newTablesAreFilledFromStoredMessages()
    {
        const auto newest = [](SqlConnection& connection) {
            QStringList found;
            auto rows = connection.query("SELECT interlocutor_id || ' ' || type || ' ' || "
                                         "message_id || ' ' || is_unread FROM "
                                         "newest_message_entity ORDER BY interlocutor_id");
            while (rows.next())
                found.append(rows.value<QString>(0));
            return found;
        };
        const QStringList expected{u"100 p2p b2 1"_s, u"c1 conference b3 0"_s};
        {
            const auto database = open();
            QCOMPARE(await(database->write([&](SqlConnection& connection) {
                IncomingMessageEntityCompanion received{.message = u"Hej"_s,
                    .sequenceNumber = -1,
                    .sender = u"100"_s,
                    .conversationId = u"c"_s,
                    .messageId = u"b2"_s,
                    .timestamp = QDateTime::currentDateTime()};
                IncomingMessageEntityTable::insert(connection, received, OnConflict::ignore);
                received.messageId = u"b1"_s;
                received.sequenceNumber = 7;
                IncomingMessageEntityTable::insert(connection, received, OnConflict::replace);
                SentMessageEntityTable::insert(connection,
                    SentMessageEntityCompanion{.message = u"Hej"_s,
                        .sequenceNumber = 8,
                        .conferenceId = u"c1"_s,
                        .conversationId = u"c"_s,
                        .messageId = u"b3"_s,
                        .timestamp = QDateTime::currentDateTime()});
                return newest(connection);
            })),
                expected);
            await(database->write([](SqlConnection& connection) {
                connection.execute("DROP TABLE newest_message_entity");
                connection.execute("DROP TABLE last_received_message_entity");
            }));
            await(database->close());
        }
        const auto database = open();
        QCOMPARE(await(database->read(newest)), expected);
        QCOMPARE(await(database->read(readNewestStoredMessageId)), u"b1"_s);
        const auto afterReading = await(database->write([&](SqlConnection& connection) {
            connection.execute("UPDATE incoming_message_entity SET is_read = 1");
            return newest(connection);
        }));
        QCOMPARE(afterReading, (QStringList{u"100 p2p b2 0"_s, u"c1 conference b3 0"_s}));
    }

    // Users have files with the tables of stored_tables.sql.
    void storedFilesGetTheSameTablesAsNewOnes()
    {
        QFile statements(u":/stored_tables.sql"_s);
        QVERIFY(statements.open(QFile::ReadOnly));
        SqlConnection stored(m_path, password, 4096);
        while (!statements.atEnd())
            stored.execute(statements.readLine());
        bool isComplete = true;
        for (const TableSchema* table : allTables()) {
            if (stored.hasTable(table->name))
                continue;
            isComplete = false;
            qInfo().noquote() << table->createStatement;
        }
        QVERIFY2(isComplete, "Add the lines above to tests/core/database/stored_tables.sql");

        bringToCurrentSchema(stored);
        SqlConnection created({}, {}, {});
        bringToCurrentSchema(created);
        for (const TableSchema* table : allTables()) {
            QVERIFY2(definitionsOf(stored, table->name) == definitionsOf(created, table->name),
                table->name
                    + " has changed, but not in the files that users have. Raise schemaVersion and "
                      "add a step to bringToCurrentSchema(), such as addMissingColumn(). Leave "
                      "stored_tables.sql as it is.");
        }
    }

    void aFileOfALaterVersionIsLeftAlone()
    {
        {
            SqlConnection later(m_path, password, 4096);
            bringToCurrentSchema(later);
            later.execute("ALTER TABLE message_draft_entity ADD COLUMN mood TEXT");
            later.execute("PRAGMA user_version = " + QByteArray::number(schemaVersion + 1));
        }
        await(addDraft(open(), u"still works"_s));
        QCOMPARE(drafts(open()), QStringList(u"still works"_s));
        QCOMPARE(versionOf(open()), schemaVersion + 1);
    }

    // An upgrade of the library may change its defaults.
    void theFileOpensWhenTheLibrarysDefaultsHaveChanged()
    {
        await(addDraft(open(), u"kept"_s));
        SqlConnection library({}, {}, {});
        library.execute("PRAGMA cipher_default_kdf_iter = 256000");
        library.execute("PRAGMA cipher_default_page_size = 8192");
        library.execute("PRAGMA cipher_default_use_hmac = OFF");
        const QStringList found = drafts(open());
        await(addDraft(open(), u"new"_s));
        library.execute("PRAGMA cipher_default_kdf_iter = 64000");
        library.execute("PRAGMA cipher_default_page_size = 1024");
        library.execute("PRAGMA cipher_default_use_hmac = ON");
        QCOMPARE(found, QStringList(u"kept"_s));
        QCOMPARE(drafts(open()), QStringList(u"new"_s));
    }

private:
    std::shared_ptr<LocalDatabase> open() const
    {
        return await(LocalDatabase::open(m_path, password));
    }
    void addDraftNow(const QString& text) const { await(addDraft(open(), text)); }

    std::unique_ptr<QTemporaryDir> m_folder;
    QString m_path;
};

QTEST_GUILESS_MAIN(DatabaseFileTest)
#include "database_file_test.moc"
