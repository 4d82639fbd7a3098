#include "fakes/stored_messages.h"
#include "feature/conversations/infrastructure/arriving_texts.h"

#include "core/database/session/newest_message.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_qv_client.h"
#include "fakes/settle.h"
#include "full_disk.h"

#include <QSemaphore>
#include <QTemporaryDir>
#include <QTest>
#include <QThreadPool>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static const Interlocutor jan{u"67890"_s, InterlocutorType::user};

static ChatMessage text(int number)
{
    return {.interlocutor = jan,
        .text = u"text %1"_s.arg(number),
        .sequenceNumber = number,
        .conversationId = u"c1"_s,
        .messageId = QString::asprintf("a%03d", number),
        .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000)};
}

class ArrivingTextsTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_folder = std::make_unique<QTemporaryDir>();
        m_database
            = await(LocalDatabase::open(m_folder->filePath(u"user.sqlite"_s), u"password"_s));
        m_messages = std::make_shared<MessageRepository>(m_database);
        m_client = std::make_shared<FakeQVClient>();
        m_clock = std::make_shared<FakeClock>();
        m_texts = std::make_shared<ArrivingTexts>(m_client,
            std::make_shared<MessageAckTracker>(
                m_client, std::make_shared<Acknowledgements>(m_client)),
            m_messages, m_clock);
        m_client->sent.clear();
    }

    void cleanup()
    {
        m_texts.reset();
        m_messages.reset();
        m_database.reset();
        QThreadPool::globalInstance()->waitForDone(); // its threads close the database files
    }

    void noTextIsAcknowledgedBeforeEarlierOnesAreStored()
    {
        receive(1, 1);
        QTRY_COMPARE(m_client->sent.size(), 1u);
        waitOnAFullDisk(2, 31);
        receive(32, 32); // the disk has space again, but earlier texts must be stored first
        m_texts->store(SentChatMessage{text(33)});
        settle(*m_database);
        QCOMPARE(newestId(), u"a001"_s);
        m_clock->advance(10s);
        QTRY_COMPARE(m_client->sent.size(), 33u);
        for (int i = 0; i < 33; ++i)
            QCOMPARE(std::get<CliAckGenericPacket>(m_client->sent[i]).seqNumber, i + 1);
        QCOMPARE(newestId(), u"a032"_s);
        QCOMPARE(await(loadStoredMessages(m_database, jan)).size(), 33u);
    }

    void afterADisconnectionTheServerResendsWaitingTexts()
    {
        waitOnAFullDisk(1, 30);
        m_client->reconnectNow();
        QCOMPARE(newestId(), std::nullopt);
        receive(1, 30);
        QTRY_COMPARE(m_client->sent.size(), 30u);
        QCOMPARE(await(loadStoredMessages(m_database, jan)).size(), 30u);
    }

    void textsOfAnEarlierConnectionAreNotAcknowledged()
    {
        QSemaphore gate;
        const auto busy = m_database->read([&](SqlConnection&) { return gate.acquire(), 0; });
        receive(7, 7);
        m_client->reconnectNow();
        receive(1, 3); // the server starts new sequence numbers
        gate.release();
        QTRY_COMPARE(m_client->sent.size(), 3u);
        for (int i = 0; i < 3; ++i)
            QCOMPARE(std::get<CliAckGenericPacket>(m_client->sent[i]).seqNumber, i + 1);
        QCOMPARE(await(loadStoredMessages(m_database, jan)).size(), 4u);
    }

    void packetsAreHeldWhileTooManyTextsWait()
    {
        receive(1, 100);
        QVERIFY(!m_client->isHeld);
        receive(101, 9000);
        QVERIFY(m_client->isHeld);
        QTRY_COMPARE(m_client->sent.size(), 9000u);
        QVERIFY(!m_client->isHeld);
    }

    void anInvalidTextDoesNotBlockOthers()
    {
        receive(1, 1);
        ChatMessage wrong = text(2);
        wrong.timestamp = {};
        m_texts->store(IncomingChatMessage{wrong, jan.id});
        receive(3, 3);
        QTRY_COMPARE(m_client->sent.size(), 2u);
        QCOMPARE(await(loadStoredMessages(m_database, jan)).size(), 2u);
    }

private:
    void receive(int first, int last) const
    {
        for (int number = first; number <= last; ++number)
            m_texts->store(IncomingChatMessage{text(number), jan.id});
    }
    void waitOnAFullDisk(int first, int last) const
    {
        const FullDisk full(0);
        receive(first, last);
        QTRY_VERIFY(!m_database->isWritable.value());
    }
    std::optional<QString> newestId() const
    {
        return await(m_database->read(readNewestStoredMessageId));
    }

    std::unique_ptr<QTemporaryDir> m_folder;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageRepository> m_messages;
    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<ArrivingTexts> m_texts;
};

QTEST_GUILESS_MAIN(ArrivingTextsTest)
#include "arriving_texts_test.moc"
