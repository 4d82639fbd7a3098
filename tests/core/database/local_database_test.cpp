#include "await.h"
#include "core/database/local_database.h"
#include "core/database/tables/conversation_tables.h"
#include "core/database/tables/message_tables.h"

#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;

static IncomingMessageEntityCompanion message(const QString& id, const QString& text = u"Hello"_s)
{
    return {.message = text,
        .sequenceNumber = 1,
        .sender = u"100"_s,
        .conversationId = u"c1"_s,
        .messageId = id,
        .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000)};
}

static Task<int> store(std::shared_ptr<LocalDatabase> database, IncomingMessageEntityCompanion row)
{
    return database->write([row](SqlConnection& connection) {
        return IncomingMessageEntityTable::insert(connection, row);
    });
}

static std::vector<IncomingMessageEntityData> storedMessages(SqlConnection& connection)
{
    return IncomingMessageEntityTable::select(connection, "ORDER BY message_id");
}

class LocalDatabaseTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void whatIsWrittenIsReadAgainAfterReopening()
    {
        const QString path = m_folder.filePath(u"kept.sqlite"_s);
        auto database = await(LocalDatabase::open(path, u"secret"_s));
        QCOMPARE(await(store(database, message(u"a1"_s))), 1);
        await(database->close());

        database = await(LocalDatabase::open(path, u"secret"_s));
        const auto rows = await(database->read(storedMessages));
        QCOMPARE(rows.size(), 1u);
        QCOMPARE(rows[0].message, u"Hello"_s);
        QCOMPARE(rows[0].conferenceId, std::nullopt);
        QVERIFY(!rows[0].isRead);
    }

private:
    QTemporaryDir m_folder;
};

QTEST_GUILESS_MAIN(LocalDatabaseTest)
#include "local_database_test.moc"
