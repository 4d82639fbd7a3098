#include "await.h"
#include "core/database/newest_message.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/infrastructure/read_mark_rows.h"

#include <QRandomGenerator>
#include <QTest>

using namespace Qt::StringLiterals;

static const Interlocutor anna{.id = u"100"_s, .type = InterlocutorType::user};
static const Interlocutor group{.id = u"1a2b"_s, .type = InterlocutorType::conference};

static ChatMessage content(const Interlocutor& interlocutor, const QString& id, int time = 1000)
{
    return {.interlocutor = interlocutor,
        .text = u"Text of "_s + id,
        .sequenceNumber = 5,
        .conversationId = u"c"_s + interlocutor.id,
        .messageId = id,
        .timestamp = QDateTime::fromSecsSinceEpoch(time),
        .attachments = {}};
}

static IncomingChatMessage incoming(
    const Interlocutor& interlocutor, const QString& id, bool isRead = false)
{
    return {content(interlocutor, id), u"100"_s, isRead};
}

// The meaning of the order and of the count, as a plain statement that reads every message.
static const auto newestOf = QByteArrayLiteral(R"((
    SELECT last_message.%1 FROM (
        SELECT ime.message_id, ime.timestamp, ime.is_read FROM incoming_message_entity ime
        WHERE CASE WHEN lce.type='p2p' THEN ime.sender ELSE ime.conference_id END = lce.interlocutor_id
        AND CASE WHEN lce.type='p2p' THEN ime.conference_id ELSE NULL END IS NULL
        UNION ALL
        SELECT sme.message_id, sme.timestamp, 1 FROM sent_message_entity sme
        WHERE CASE WHEN lce.type='p2p' THEN sme.receiver ELSE sme.conference_id END = lce.interlocutor_id
        AND CASE WHEN lce.type='p2p' THEN sme.conference_id ELSE NULL END IS NULL
    ) AS last_message ORDER BY message_id DESC LIMIT 1))");

template <class T>
static T firstOf(const WatchedQuery<T>& query)
{
    std::optional<T> first;
    const auto subscription
        = WatchedQuery<T>(query).subscribe([&](const T& found) { first = first.value_or(found); });
    std::ignore = QTest::qWaitFor([&] { return first.has_value(); });
    return first.value();
}

class MessageRepositoryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_database = await(LocalDatabase::open({}, {}));
        m_messages = std::make_shared<MessageRepository>(m_database, u"12345"_s);
        m_conversations = std::make_shared<LastConversationDao>(m_database);
    }

    void aConversationHoldsItsOwnMessagesInOrder()
    {
        auto first = incoming(anna, u"a1"_s);
        first.attachments
            = {{.content = u"https://example.com/cat.png"_s, .kind = PeekType::image}};
        const SentChatMessage second{content(anna, u"a2"_s)};
        const auto other = incoming(group, u"a3"_s);
        await(m_messages->storeSentMessage(second));
        await(m_messages->storeIncomingMessage(first));
        await(m_messages->storeIncomingMessage(other));

        QCOMPARE(await(m_messages->loadStoredMessages(anna)),
            (std::vector<StoredChatMessage>{first, second}));
        QCOMPARE(
            await(m_messages->loadStoredMessages(group)), (std::vector<StoredChatMessage>{other}));
    }

    void aReadMessageStaysReadWhenItComesAgain()
    {
        await(m_messages->storeIncomingMessage(incoming(anna, u"a1"_s, true)));
        await(m_messages->storeIncomingMessage(incoming(anna, u"a1"_s)));
        QCOMPARE(await(m_messages->isIncomingMessageRead(u"a1"_s)), true);
        QCOMPARE(await(m_messages->isIncomingMessageRead(u"a2"_s)), std::nullopt);
        QCOMPARE(await(m_messages->loadStoredMessages(anna)).size(), 1u);
    }

    void aMessageThatArrivesIsReadWhenTheUsersMarkCoversIt()
    {
        const auto isRead = [&](const QString& id) {
            await(m_messages->storeIncomingMessage(incoming(group, id)));
            return await(m_messages->isIncomingMessageRead(id));
        };
        await(m_database->write([](SqlConnection& connection) {
            storeReadMarker(connection, {u"12345"_s, group, u"a2"_s, {}});
            storeReadMarker(connection, {u"100"_s, group, u"a9"_s, {}});
        }));
        auto ofHistory = incoming(group, u"a3"_s, true); // the page was faster
        ofHistory.sequenceNumber = -1;
        await(m_messages->storeHistoryMessages({ofHistory}, {}));
        QCOMPARE(isRead(u"a1"_s), true);
        QCOMPARE(isRead(u"a3"_s), false);
    }

    void aSentMessageIsStoredWholeOrNotAtAll()
    {
        SentChatMessage message{content(anna, u"a1"_s)};
        message.attachments = {{.content = u"a"_s}, {.content = u"b"_s, .kind = PeekType(9)}};
        QVERIFY_THROWS_EXCEPTION(std::exception, await(m_messages->storeSentMessage(message)));
        QCOMPARE(await(m_messages->loadStoredMessages(anna)).size(), 0u);
    }

    void theConversationListIsOrderedByTheLatestMessage()
    {
        const auto time = [](int seconds) { return QDateTime::fromSecsSinceEpoch(seconds); };
        const LastConversation quiet{u"c1"_s, {.id = u"1"_s}, time(9000)}; // without a message
        const LastConversation recent{u"c2"_s, anna, time(500)};
        const LastConversation older{u"c3"_s, group, time(800)};
        await(m_messages->storeIncomingMessage(incoming(anna, u"a1"_s))); // at 1000
        await(m_messages->storeSentMessage({content(group, u"a2"_s, 300)}));
        await(m_conversations->storeLastConversations({quiet, older, recent}));
        QCOMPARE(firstOf(m_conversations->watchLastConversationsQuery()),
            (LastConversationList{recent, older, quiet}));
        QCOMPARE(firstOf(m_conversations->watchUnreadConversationsCount()), 1);

        await(m_conversations->deleteConversationLocally(anna));
        QCOMPARE(firstOf(m_conversations->watchLastConversationsQuery()),
            (LastConversationList{older, quiet}));
        QCOMPARE(firstOf(m_conversations->watchUnreadConversationsCount()), 0);
    }

    void theFastListAndCountAreThoseOfThePlainStatements()
    {
        const quint32 seed = QRandomGenerator::global()->generate();
        QRandomGenerator random(seed);
        const auto below = [&](int limit) { return int(random.bounded(limit)); };
        LastConversationList conversations;
        for (int i = 0; i < 60; ++i) {
            conversations.append(
                {QString::number(i), {QString::number(i), InterlocutorType(1 + i % 2)},
                    QDateTime::fromSecsSinceEpoch(below(1'000'000))});
        }
        await(m_conversations->storeLastConversations(conversations));
        std::vector<IncomingChatMessage> received;
        std::vector<SentChatMessage> sent;
        for (int i = 0; i < 400; ++i) {
            const Interlocutor interlocutor{
                QString::number(below(50)), InterlocutorType(1 + below(2))};
            const auto message
                = content(interlocutor, QString::number(below(1'000'000), 16), below(1'000'000));
            if (below(3) > 0)
                received.push_back({message, QString::number(below(50)), below(2) == 0});
            else
                sent.push_back({message});
            if (interlocutor.type == InterlocutorType::user && below(3) > 0 && !received.empty())
                received.back().sender = received.back().interlocutor.id;
        }
        await(m_messages->storeHistoryMessages(received, sent));

        const auto plainOrder = await(m_database->read([](SqlConnection& connection) {
            QStringList order;
            auto rows = connection.query(
                "SELECT conversation_id FROM last_conversation_entity AS lce ORDER BY "
                "MAX(lce.last_message_time, "
                + QByteArray(newestOf).replace("%1", "timestamp") + ") DESC");
            while (rows.next())
                order.append(rows.value<QString>(0));
            return order;
        }));
        const auto plainCount = await(m_database->read([](SqlConnection& connection) {
            return *connection.first<qint64>("SELECT count(*) FROM last_conversation_entity AS lce "
                                             "WHERE "
                + QByteArray(newestOf).replace("%1", "is_read") + " = 0");
        }));
        QStringList order;
        for (const auto& conversation : firstOf(m_conversations->watchLastConversationsQuery()))
            order.append(conversation.conversationId);
        QVERIFY2(order == plainOrder, qPrintable(u"seed %1"_s.arg(seed)));
        QCOMPARE(firstOf(m_conversations->watchUnreadConversationsCount()), plainCount);
        QVERIFY(plainCount > 0);
    }

private:
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageRepository> m_messages;
    std::shared_ptr<LastConversationDao> m_conversations;
};

QTEST_GUILESS_MAIN(MessageRepositoryTest)
#include "message_repository_test.moc"
