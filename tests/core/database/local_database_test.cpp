/*
 * Runs the database through writes, reads, watched queries and closing, and checks what its tables
 * and converters store. Calls to write and read hand back tasks at once, and await turns a task
 * into its result or throws its error, so a test can request many changes before it looks at one.
 * Callbacks of watched queries arrive later, which is why those tests retry with QTRY_COMPARE.
 * Each test function and each data row starts with a newly opened database from init.
 */
#include "await.h"
#include "core/database/local_database.h"
#include "core/database/tables/contact_tables.h"
#include "core/database/tables/message_tables.h"
#include "fakes/settle.h"

#include <QTest>

using namespace Qt::StringLiterals;

static ContactEntityTable::Companion contact(qint64 id)
{
    return {.contactId = id};
}

// Returns the task without waiting, so that callers can line up many changes. The lambda copies
// the id because it may run after this function has returned.
static Task<> store(std::shared_ptr<LocalDatabase> database, qint64 contactId)
{
    return database->write([=](SqlConnection& connection) {
        ContactEntityTable::insert(connection, contact(contactId));
    });
}

static int countContacts(SqlConnection& connection)
{
    return int(ContactEntityTable::select(connection).size());
}

class LocalDatabaseTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_database = await(LocalDatabase::open({}, {})); }

    void aFailedChangeLeavesNothingBehind()
    {
        // The second insert repeats id 1 and fails. The first one had worked by then and must be
        // undone with it, so the count is 0 and id 1 can be stored again.
        const auto change = [](SqlConnection& connection) {
            ContactEntityTable::insert(connection, contact(1));
            ContactEntityTable::insert(connection, contact(1));
        };
        QVERIFY_THROWS_EXCEPTION(DatabaseError, await(m_database->write(change)));
        QCOMPARE(await(m_database->read(countContacts)), 0);
        await(store(m_database, 1));
        QCOMPARE(await(m_database->read(countContacts)), 1);
    }

    void aFailedChangeDoesntAffectOthersInItsTransaction()
    {
        std::vector<Task<>> changes;
        // Change 3000 asks for id 0, which the first change has taken, so 4999 of the 5000 remain.
        // None has been awaited when the count is read: a change runs even if nobody waits for it.
        for (int i = 0; i < 5000; ++i)
            changes.push_back(store(m_database, i == 3000 ? 0 : i));
        // A query sees all changes that were requested before it.
        QCOMPARE(await(m_database->read(countContacts)), 4999);
        for (int i = 0; i < 5000; ++i) {
            // The error belongs to the task of the change that caused it. Its neighbours finish
            // normally.
            if (i == 3000)
                QVERIFY_THROWS_EXCEPTION(DatabaseError, await(std::move(changes[i])));
            else
                await(std::move(changes[i]));
        }
    }

    void queriesAndChangesRunInTheOrderOfTheCalls()
    {
        std::vector<Task<>> changes;
        std::vector<Task<int>> counts;
        // Query i is requested after changes 0 to i and before change i + 1, so it must find
        // exactly i + 1 contacts, although nothing is awaited in between.
        for (int i = 0; i < 100; ++i) {
            changes.push_back(store(m_database, i));
            counts.push_back(m_database->read(countContacts));
        }
        for (int i = 0; i < 100; ++i)
            QCOMPARE(await(std::move(counts[i])), i + 1);
        // Not awaited: calling close is enough for a later read to be refused.
        const auto closed = m_database->close();
        QVERIFY_THROWS_EXCEPTION(DatabaseError, await(m_database->read(countContacts)));
    }

    void aTextIsReadAsItWasWritten_data()
    {
        QTest::addColumn<QString>("text");
        QTest::newRow("empty") << u""_s;
        // The literal knows its length, so the text has three characters and doesn't end at the
        // zero.
        QTest::newRow("a zero") << QString(u"a\0b"_s);
        QTest::newRow("beyond 16 bits") << u"😀"_s;
        // A decoder that takes a leading U+FEFF for a byte order mark would drop it and return
        // only abc.
        QTest::newRow("begins with a byte order mark") << u"\uFEFFabc"_s;
        QTest::newRow("begins with a mark of the other byte order") << u"\uFFFEabc\uFFFF"_s;
    }

    void aTextIsReadAsItWasWritten()
    {
        QFETCH(QString, text);
        // Binds the text and selects it again, which tests the conversion both ways without a
        // table.
        QCOMPARE(await(m_database->read([text](SqlConnection& connection) {
            return *connection.first<QString>("SELECT ?", text);
        })),
            text);
    }

    void aWatchedQueryRunsWhenItsTablesChange()
    {
        // Declared before the subscription, whose callback refers to it, so that it is destroyed
        // after it.
        std::vector<int> counts;
        auto subscription = m_database->watch({ContactEntityTable::name()}, countContacts)
                                .subscribe([&](int count) { counts.push_back(count); });
        // The first result comes without a change, from the query's run on the empty table.
        QTRY_COMPARE(counts, std::vector{0});
        await(store(m_database, 1));
        QTRY_COMPARE(counts, (std::vector{0, 1}));

        // This table isn't watched. If it triggered the query, a second 1 could turn up in the
        // list checked below.
        await(m_database->write([](SqlConnection& connection) {
            BotContactEntityTable::insert(connection, BotContactEntityCompanion{.contactId = 1});
        }));
        await(m_database->write(
            [](SqlConnection& connection) { ContactEntityTable::remove(connection); }));
        QTRY_COMPARE(counts, (std::vector{0, 1, 0}));

        subscription = {};
        await(store(m_database, 2));
        // The size is compared once, without retries, so a late report must get its chance to
        // arrive first.
        settle(*m_database);
        QCOMPARE(counts.size(), 3u);
    }

    void aBurstOfChangesIsReportedTogether()
    {
        std::vector<int> counts;
        const auto subscription = m_database->watch({ContactEntityTable::name()}, countContacts)
                                      .subscribe([&](int count) { counts.push_back(count); });
        std::vector<Task<>> changes;
        for (int i = 0; i < 500; ++i)
            changes.push_back(store(m_database, i));
        // back() must not be called on an empty vector, and the first report may still be on its
        // way.
        QTRY_COMPARE(counts.empty() ? 0 : counts.back(), 500);
        // 500 changes lead to fewer than five runs. The reports may skip counts in between, but
        // the last one is complete.
        QVERIFY(counts.size() < 5);
    }

    void aWatchedQueryRunsAgainAfterAnError()
    {
        int errors = 0;
        int count = -1;
        // Fails while the table is empty, so the first run reports an error. The subscription has
        // to survive it, or the stored contact would never be reported and count would stay -1.
        const auto query = [](SqlConnection& connection) {
            if (countContacts(connection) == 0)
                throw std::runtime_error("nothing there");
            return countContacts(connection);
        };
        const auto subscription = m_database->watch({ContactEntityTable::name()}, query)
                                      .subscribe([&](int found) { count = found; },
                                          [&](const std::exception_ptr&) { ++errors; });
        QTRY_COMPARE(errors, 1);
        await(store(m_database, 1));
        QTRY_COMPARE(count, 1);
    }

    void aClosedDatabaseRefusesChangesAndReportsNothing()
    {
        int results = 0;
        const auto subscription
            = m_database->watch({ContactEntityTable::name()}, countContacts).subscribe([&](int) {
                  ++results;
              });
        // Waits for the first result, so that one arriving during the closing can't be mistaken
        // for a new report.
        QTRY_COMPARE(results, 1);
        await(m_database->close());
        QVERIFY_THROWS_EXCEPTION(DatabaseError, await(store(m_database, 1)));
        QCOMPARE(results, 1);
    }

    void anInsertFillsInMissingValues()
    {
        // Stored times lose their fraction: 12:00:00.7 is read back as 12:00:00, which is before
        // the present moment but after 11:59:59.7.
        const auto before = QDateTime::currentDateTime().addSecs(-1);
        await(m_database->write([](SqlConnection& connection) {
            ContactListEntityTable::insert(
                connection, ContactListEntityTable::Companion{.contactListVersion = 7});
            ContactAttributeEntityTable::insert(connection,
                ContactAttributeEntityCompanion{
                    .contactId = 1, .type = u"ShowName"_s, .value = u""_s});
            RecentEmojiEntityTable::insert(connection,
                RecentEmojiEntityCompanion{.assetPath = u"a"_s, .name = u"b"_s, .value = u"c"_s});
        }));
        // A failed QCOMPARE returns from the lambda only, which therefore has no result.
        await(m_database->read([before](SqlConnection& connection) {
            const auto list = ContactListEntityTable::select(connection).at(0);
            QCOMPARE(list.staticId, 0);
            QVERIFY(list.createdAt > before);
            QCOMPARE(ContactAttributeEntityTable::select(connection).at(0).attributeId, 1);
            QCOMPARE(RecentEmojiEntityTable::select(connection).at(0).count, 0);
        }));
    }

    void aMissingRequiredValueRefusesTheWrite()
    {
        // Two ways to lack a value: messageId is left out, while timestamp is given but null. Both
        // are reported in one error, each with its own text.
        const auto change = [](SqlConnection& connection) {
            IncomingMessageEntityTable::insert(connection,
                IncomingMessageEntityCompanion{.message = u"Hello"_s,
                    .sequenceNumber = 1,
                    .sender = u"100"_s,
                    .conversationId = u"c1"_s,
                    .timestamp = QDateTime()});
        };
        try {
            await(m_database->write(change));
            QFAIL("The message's id and time were missing");
        } catch (const DatabaseError& error) {
            QCOMPARE(error.what(),
                "incoming_message_entity\n"
                "messageId: This value was required, but isn't present\n"
                "timestamp: This column is not nullable and doesn't have a default value. Null "
                "fields thus can't be inserted.");
        }
    }

    void convertedColumnsKeepTheirStoredForm()
    {
        // Writes the column as plain text, past the converter, so that forms which toSql doesn't
        // produce can be read too.
        const auto draftOf = [this](const QString& interlocutor) {
            return await(m_database->read([=](SqlConnection& connection) {
                connection.execute(
                    "INSERT OR REPLACE INTO message_draft_entity VALUES (1, '', ?, 1)",
                    interlocutor);
                return MessageDraftEntityTable::select(connection).at(0).interlocutor;
            }));
        };
        const Interlocutor anna{.id = u"42"_s, .type = InterlocutorType::user};
        // The type is stored as a number, so renumbering InterlocutorType would change the meaning
        // of existing rows.
        QCOMPARE(
            std::get<QString>(SqlType<Interlocutor>::toSql(anna)), u"{\"id\":\"42\",\"type\":1}"_s);
        QCOMPARE(draftOf(u"{\"id\":\"42\",\"type\":1}"_s), anna);
        try {
            draftOf(u"{\"id\":\"42\",\"type\":3}"_s);
            QFAIL("There is no such type");
        } catch (const DatabaseError& error) {
            QCOMPARE(error.what(), "Unknown InterlocutorType for 3");
        }
        // PeekType is stored by name, and the case of the letters counts.
        QCOMPARE(SqlType<PeekType>::fromSql(u"image"_s), PeekType::image);
        QVERIFY_THROWS_EXCEPTION(DatabaseError, SqlType<PeekType>::fromSql(u"Image"_s));
    }

private:
    std::shared_ptr<LocalDatabase> m_database;
};

QTEST_GUILESS_MAIN(LocalDatabaseTest)
#include "local_database_test.moc"
