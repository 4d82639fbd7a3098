/*
 * Signs users in again and again and checks what becomes of their database files, the password and
 * the last message id. A sign-in here is a call of open, which builds new UserDatabases over the
 * same folder and key store, so only files and stored secrets carry over. Opening compares the
 * newest stored message with the saved id, so tests that store a message and sign in again save
 * its id by hand. The last two tests keep one database open and move a fake clock to trigger the
 * saving of ids and the removal of old messages.
 */
#include "await.h"
#include "core/database/session/last_message_id_saver.h"
#include "core/database/session/newest_message.h"
#include "core/database/session/session_database.h"
#include "core/database/tables/message_tables.h"
#include "fakes/fake_clock.h"
#include "fakes/memory_stores.h"
#include "fakes/settle.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/infrastructure/chats/read_mark_rows.h"
#include "feature/conversations/infrastructure/clear_older_messages.h"

#include <QTemporaryDir>
#include <QTest>
#include <QThreadPool>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static constexpr quint32 userNumber = 12345;
// Ends with userNumber, so the two must be changed together.
static const auto lastMessageIdKey = u"last_message_id_12345"_s;
static const Interlocutor anna{.id = u"100"_s, .type = InterlocutorType::user};

static IncomingChatMessage message(const QString& id, bool isRead = false)
{
    return {{.interlocutor = anna,
                .text = u"Hello"_s,
                .conversationId = u"c1"_s,
                .messageId = id,
                .timestamp = QDateTime::currentDateTime()},
        anna.id, isRead};
}

class SessionDatabaseTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        // Replacing the pointer deletes the previous test's folder, which is why cleanup waits
        // until the files are closed.
        m_folder = std::make_unique<QTemporaryDir>();
        m_keys = std::make_shared<MemoryKeyStore>();
    }

    void cleanup() { QThreadPool::globalInstance()->waitForDone(); } // its threads close the files

    void eachUserHasAHiddenFileWithTheSamePassword()
    {
        open();
        const QString password = m_keys->secrets.value(u"database_password"_s);
        QCOMPARE(password.size(), 128);
        // Without quotes the password can stand inside a quoted SQL string as it is.
        QVERIFY(!password.contains(u'\'') && !password.contains(u'"'));
        // The second user gets a separate file, but the password that is already stored is used
        // again and not replaced.
        open(7);
        QVERIFY(QFile::exists(m_folder->filePath(u".qv_db_12345.sqlite"_s)));
        QVERIFY(QFile::exists(m_folder->filePath(u".qv_db_7.sqlite"_s)));
        QCOMPARE(m_keys->secrets.value(u"database_password"_s), password);
    }

    void aDatabaseThatIsOpenedEarlyIsOnlyForItsUser()
    {
        const QString file = m_folder->filePath(u".qv_db_12345.sqlite"_s);
        databases()->openEarly(userNumber);
        QVERIFY(!QFile::exists(file)); // not created, because the sign-in may fail
        await(std::make_shared<MessageRepository>(open())->storeArrivedMessages({message(u"a"_s)}));
        // Matches the newest stored message. Without it the next sign-in would be refused, as in
        // the row "none used" below.
        m_keys->secrets.insert(lastMessageIdKey, u"a"_s);

        const auto newest = [](const std::shared_ptr<LocalDatabase>& database) {
            return await(database->read(readNewestStoredMessageId));
        };
        const auto userDatabases = databases();
        userDatabases->openEarly(userNumber);
        // The database opened early belongs to another user, so user 7 must get an own, empty one.
        QCOMPARE(newest(await(userDatabases->openForSession(7))), std::nullopt);
        // Opening early, closing and opening early again must leave the file usable: the session
        // still finds message a.
        userDatabases->openEarly(userNumber);
        userDatabases->closeUnused();
        userDatabases->openEarly(userNumber);
        QCOMPARE(newest(await(userDatabases->openForSession(userNumber))), u"a"_s);
    }

    void aFileInTheCacheFolderMovesToTheDataFolder()
    {
        await(std::make_shared<MessageRepository>(open())->storeArrivedMessages({message(u"a"_s)}));
        m_keys->secrets.insert(lastMessageIdKey, u"a"_s);
        // The pool's threads close the file, and it should be closed before it is moved.
        QThreadPool::globalInstance()->waitForDone();
        const QString name = u".qv_db_12345.sqlite"_s;
        QVERIFY(QDir(m_folder->path()).mkdir(u"cache"_s));
        QVERIFY(QFile::rename(m_folder->filePath(name), m_folder->filePath(u"cache/"_s + name)));
        // The saved id also guards this step: if a new, empty file were created instead, the
        // sign-in would fail because message a is missing.
        QCOMPARE(await(isIncomingMessageRead(open(), u"a"_s)), false);
        QVERIFY(!QFile::exists(m_folder->filePath(u"cache/"_s + name)));
    }

    void noFileIsCreatedIfItsPasswordCantBeStored()
    {
        m_keys->lasting = false;
        // Both sign-ins still get a database, though the password isn't kept.
        for (int signIn = 0; signIn < 2; ++signIn)
            QVERIFY(open());
        // The files' names begin with a dot, so they are listed only with QDir::Hidden.
        QVERIFY(QDir(m_folder->path()).entryList(QDir::Files | QDir::Hidden).isEmpty());
    }

    void aNewSignInIsNeededIfMessagesAreMissing_data()
    {
        // The newest id in the file and the id in the key store. An empty text means that there is
        // none.
        QTest::addColumn<QString>("stored");
        QTest::addColumn<QString>("usedInLogin");
        QTest::addColumn<bool>("isEnough");
        QTest::newRow("both missing") << QString() << QString() << true;
        QTest::newRow("the same") << u"abc"_s << u"abc"_s << true;
        QTest::newRow("newer") << u"abd"_s << u"abc"_s << true;
        // Ids are compared as text, where 9 comes after 10 because the first characters decide.
        QTest::newRow("newer as text") << u"9"_s << u"10"_s << true;
        QTest::newRow("older") << u"abb"_s << u"abc"_s << false;
        QTest::newRow("none stored") << QString() << u"abc"_s << false;
        QTest::newRow("none used") << u"abc"_s << QString() << false;
    }

    void aNewSignInIsNeededIfMessagesAreMissing()
    {
        QFETCH(QString, stored);
        QFETCH(QString, usedInLogin);
        QFETCH(bool, isEnough);
        {
            const auto database = open();
            if (!stored.isEmpty())
                await(std::make_shared<MessageRepository>(database)->storeArrivedMessages(
                    {message(stored)}));
            // A draft exists only on this device, so it shows whether a refused sign-in costs the
            // user any data.
            await(database->write([](SqlConnection& connection) {
                MessageDraftEntityTable::insert(connection,
                    MessageDraftEntityCompanion{.message = u"unsent"_s, .interlocutor = anna});
            }));
            // Messages from the history may be newer than texts that the server hasn't sent yet.
            auto old = message(u"fff"_s);
            // The id fff sorts after all ids in the table. If this message counted, the row
            // "older" would pass, since fff is beyond abc, and the gap would go unnoticed.
            old.sequenceNumber = -1;
            await(storeHistoryMessages(database, {old}, {}));
            await(database->close());
        }
        if (!usedInLogin.isEmpty())
            m_keys->secrets.insert(lastMessageIdKey, usedInLogin);

        // The first attempt must fail and name the newest stored id, which is then also the saved
        // one. That lets the next attempt succeed with the same file.
        if (!isEnough) {
            try {
                open();
                QFAIL("The server may have left out texts");
            } catch (const DatabaseSynchronizationError& error) {
                QCOMPARE(error.newestMessageId.value_or(QString()), stored);
            }
            QCOMPARE(m_keys->secrets.value(lastMessageIdKey), stored);
        }
        const auto counts = await(open()->read([](SqlConnection& connection) {
            return std::vector{IncomingMessageEntityTable::select(connection).size(),
                MessageDraftEntityTable::select(connection).size()};
        }));
        // The history message is always there, and the stored one joins it unless the row has
        // none. The draft remains in both cases.
        QCOMPARE(counts, (std::vector<size_t>{stored.isEmpty() ? 1u : 2u, 1u}));
    }

    void aDamagedFileIsReplacedAtTheNextSignIn()
    {
        std::vector<IncomingChatMessage> many;
        // Makes the file long enough to have pages beyond the 60 that stay intact.
        for (int i = 0; i < 2000; ++i)
            many.push_back(message(QString::number(i)));
        const auto database = open();
        await(storeHistoryMessages(database, many, {}));
        await(database->close());

        QFile file(m_folder->filePath(u".qv_db_12345.sqlite"_s));
        QVERIFY(file.open(QFile::ReadWrite));
        // Keeps the first pages with the tables' names, so that the file still opens.
        for (qint64 page = 60; page * 4096 < file.size(); ++page) {
            file.seek(page * 4096 + 100);
            file.write("damage");
        }
        file.close();

        // Opening still works; the damage only shows when the messages are read. That error has to
        // be remembered for the next sign-in, which gets a file that accepts all messages again.
        const auto damaged = open();
        QVERIFY_THROWS_EXCEPTION(
            DatabaseError, await(loadStoredMessages(damaged, many[0].interlocutor)));
        await(damaged->close());
        await(storeHistoryMessages(open(), many, {}));
    }

    void aLockedKeyStoreFailsTheSignInAndKeepsTheFile()
    {
        await(std::make_shared<MessageRepository>(open())->storeArrivedMessages({message(u"a"_s)}));
        m_keys->secrets.insert(lastMessageIdKey, u"a"_s);
        m_keys->failing = true;
        // An unreadable password must not be treated as a missing one, or the file would be
        // replaced and message a lost.
        QVERIFY_THROWS_EXCEPTION(DatabaseError, open());
        m_keys->failing = false;
        QCOMPARE(await(isIncomingMessageRead(open(), u"a"_s)), false);
    }

    void aLockedKeyringDoesntPreventTheNextSignIn()
    {
        // Both sign-ins use the same object, unlike with open. The second one can do without the
        // key store, whereas new UserDatabases fail in the test above.
        const auto session = databases();
        const auto first = await(session->openForSession(userNumber));
        await(std::make_shared<MessageRepository>(first)->storeArrivedMessages({message(u"a"_s)}));
        await(first->close());
        m_keys->failing = true;
        const auto second = await(session->openForSession(userNumber));
        QCOMPARE(await(isIncomingMessageRead(second, u"a"_s)), false);
    }

    void theLastMessageIdIsSavedWhileTextsArriveAndAtTheEnd()
    {
        const auto database = open();
        const auto clock = std::make_shared<FakeClock>();
        const auto messages = std::make_shared<MessageRepository>(database);
        const auto passwords = std::make_shared<DatabasePasswordStore>(m_keys);
        const QString password = **await(passwords->readDatabasePassword());
        auto saver = std::make_unique<LastMessageIdSaver>(
            userNumber, *database, std::make_shared<LastMessageIdStore>(m_keys), passwords, clock);
        // The checks after 0, 400 and 800 ms find no id, and after 1200 ms the newest one is
        // saved. So an arriving text doesn't start the wait over, or a steady flow of texts could
        // put off the saving forever.
        for (const QString& id : {u"a1"_s, u"a2"_s, u"a3"_s}) {
            QVERIFY(!m_keys->secrets.contains(lastMessageIdKey));
            await(messages->storeArrivedMessages({message(id)}));
            // The saver should know of the message before the clock moves, or its wait would begin
            // too late.
            settle(*database);
            clock->advance(400ms);
        }
        QCOMPARE(m_keys->secrets.value(lastMessageIdKey), u"a3"_s);

        m_keys->secrets.clear(); // the keyring has been reset
        m_keys->failing = true; // the keyring is locked; saving an id must not open it
        // The number of reads must stay the same even while saving fails.
        const int reads = m_keys->reads;
        await(messages->storeArrivedMessages({message(u"a31"_s)}));
        settle(*database);
        clock->advance(1s);
        QCOMPARE(m_keys->reads, reads);
        m_keys->failing = false;
        // The failed attempt is repeated later. It also restores the password that the reset
        // removed, without which the file couldn't be opened at the next sign-in.
        clock->advance(1min);
        QCOMPARE(m_keys->secrets.value(lastMessageIdKey), u"a31"_s);
        QCOMPARE(m_keys->secrets.value(u"database_password"_s), password);

        await(messages->storeArrivedMessages({message(u"a4"_s)}));
        settle(*database);
        // The clock hasn't moved since a4 arrived, so it is the saver's destructor that saves the
        // id.
        saver.reset();
        QCOMPARE(m_keys->secrets.value(lastMessageIdKey), u"a4"_s);
    }

    void oldMessagesAreRemovedOnceADay()
    {
        const auto database = open();
        const auto clock = std::make_shared<FakeClock>();
        const auto messages = std::make_shared<MessageRepository>(database);
        // Of these, a1 and a4 will be removed. The others stay for different reasons: a2 is
        // unread, the read marker below refers to a3, and a5 is the newest.
        for (const auto& stored : {message(u"a1"_s, true), message(u"a2"_s, false),
                 message(u"a3"_s, true), message(u"a4"_s, true), message(u"a5"_s, true)})
            await(messages->storeArrivedMessages({stored}));
        await(database->write([](SqlConnection& connection) {
            storeReadMarker(connection, {u"12345"_s, anna, u"a3"_s, {}});
        }));
        const Interlocutor group{.id = u"a"_s, .type = InterlocutorType::conference};
        for (const QString& id : {u"b1"_s, u"b2"_s}) {
            SentChatMessage sent{{.interlocutor = group, .messageId = id}};
            sent.timestamp = QDateTime::currentDateTime();
            // Each sent message has one attachment, so the count at the end shows whether the
            // attachment of the removed b1 went with it.
            sent.attachments = {{.content = u"https://example.com"_s, .kind = PeekType::link}};
            await(messages->storeSentMessage(sent));
        }

        // Kept in a variable, because the removal depends on the subscription while the clock
        // advances.
        const auto subscription = ClearOlderMessagesUseCase{messages, clock}();
        const auto kept = [&](const Interlocutor& interlocutor) {
            QStringList ids;
            for (const auto& found : await(loadStoredMessages(database, interlocutor)))
                ids.append(chatMessage(found).messageId);
            return ids;
        };
        // One second short of a day nothing may be missing yet.
        clock->advance(24h - 1s);
        QCOMPARE(kept(anna).size(), 5);
        clock->advance(1s);
        QCOMPARE(kept(anna), (QStringList{u"a2"_s, u"a3"_s, u"a5"_s}));
        QCOMPARE(kept(group), QStringList{u"b2"_s});
        QCOMPARE(await(database->read([](SqlConnection& connection) {
            return AttachmentEntityTable::select(connection).size();
        })),
            1u);
    }

private:
    // Nothing is remembered between two calls except what is in m_folder and m_keys.
    std::shared_ptr<LocalDatabase> open(quint32 number = userNumber) const
    {
        return await(databases()->openForSession(number));
    }

    std::shared_ptr<UserDatabases> databases() const
    {
        // The cache folder is only named here. The test that needs it creates it.
        return std::make_shared<UserDatabases>(
            std::make_shared<KnownFolders>(
                KnownFolders{.support = m_folder->path(), .cache = m_folder->filePath(u"cache"_s)}),
            std::make_shared<LastMessageIdStore>(m_keys),
            std::make_shared<DatabasePasswordStore>(m_keys));
    }

    std::unique_ptr<QTemporaryDir> m_folder;
    // Stands in for the system's keyring. Tests look into its secrets and make it fail or forget.
    std::shared_ptr<MemoryKeyStore> m_keys;
};

QTEST_GUILESS_MAIN(SessionDatabaseTest)
#include "session_database_test.moc"
