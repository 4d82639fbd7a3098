#include "await.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/infrastructure/chats/read_mark_rows.h"
#include "first_of.h"

#include <QRandomGenerator>

using namespace Qt::StringLiterals;

static const Interlocutor anna{.id = u"100"_s, .type = InterlocutorType::user};
static const Interlocutor jan{.id = u"101"_s, .type = InterlocutorType::user};
static const Interlocutor group{.id = u"1a2b"_s, .type = InterlocutorType::conference};

static QDateTime time(qint64 seconds)
{
    return QDateTime::fromSecsSinceEpoch(seconds);
}

static ChatMessage content(const Interlocutor& interlocutor, const QString& id, int second = 1000)
{
    return {.interlocutor = interlocutor,
        .text = u"Text of "_s + id,
        .conversationId = u"c"_s + interlocutor.id,
        .messageId = id,
        .timestamp = time(second)};
}

// Reference for the order and the unread count: a simple but slow query that reads every message.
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

class LastConversationDaoTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_database = await(LocalDatabase::open({}, {}));
        m_messages = std::make_shared<MessageRepository>(m_database, u"12345"_s);
        m_conversations = std::make_shared<LastConversationDao>(m_database);
    }

    void entriesAreSortedByTheirNewestMessage()
    {
        const LastConversation quiet{u"c1"_s, jan, time(900)}; // without a stored message
        await(m_messages->storeArrivedMessages(
            {IncomingChatMessage{content(anna, u"a2"_s, 1000), u"100"_s}}));
        await(m_messages->storeSentMessage({content(group, u"a3"_s, 800)}));
        await(m_messages->storeArrivedMessages(
            {IncomingChatMessage{content(anna, u"a1"_s, 500), u"100"_s}}));
        await(m_conversations->reconcile({}, {quiet, {u"c3"_s, group, time(700)}}));
        const ConversationPreview annas{u"100"_s, u"Text of a2"_s};
        const ConversationPreview own{std::nullopt, u"Text of a3"_s};
        QCOMPARE(*firstOf(m_conversations->watchLastConversationsQuery()),
            (std::vector<ListedConversation>{{u"c100"_s, anna, 1000, 1000, true, annas, u"a2"_s},
                {u"c1"_s, jan, 900}, {u"c1a2b"_s, group, 800, 800, false, own, u"a3"_s}}));
        QCOMPARE(await(m_conversations->readPreviews({group, jan, anna})),
            (std::vector<std::optional<ConversationPreview>>{own, std::nullopt, annas}));
    }

    void theNewestOfSeveralMessagesInOneSecondIsFirst()
    {
        const auto receive = [this](const Interlocutor& from, const QString& id) {
            await(m_messages->storeArrivedMessages(
                {IncomingChatMessage{content(from, id, 1000), from.id}}));
            return firstOf(m_conversations->watchLastConversationsQuery())->front().interlocutor;
        };
        await(m_conversations->reconcile(
            {}, {{u"c1"_s, jan, time(1000)}, {u"c100"_s, anna, time(1000)}}));
        for (const auto& [from, id] : {std::pair(jan, u"a1"_s), {anna, u"a2"_s}, {jan, u"a3"_s}})
            QCOMPARE(receive(from, id), from);
    }

    void theServersListReplacesAllButNewerChanges()
    {
        const auto entry = [](const QString& id, int second) {
            return LastConversation{u"c"_s + id, {id, InterlocutorType::user}, time(second)};
        };
        const LastConversation silentGroup{u"c9"_s, group, time(1)};
        const LastConversationList before{entry(u"gone"_s, 10), entry(u"answered"_s, 11),
            entry(u"removed"_s, 12), entry(u"kept"_s, 13), entry(u"half"_s, 14), silentGroup};
        await(m_conversations->reconcile({}, before));
        await(m_messages->storeArrivedMessages({IncomingChatMessage{
            content({u"gone"_s, InterlocutorType::user}, u"a1"_s, 5), u"gone"_s}}));
        await(m_conversations->beginRemoval({u"half"_s, InterlocutorType::user}));
        const auto storedBefore = await(m_conversations->readLocalLastConversations());

        // These changes happen before the server replies with its list.
        await(m_messages->storeSentMessage(
            {content({u"answered"_s, InterlocutorType::user}, u"a2"_s, 20)}));
        await(m_messages->storeArrivedMessages({IncomingChatMessage{
            content({u"begun"_s, InterlocutorType::user}, u"a3"_s, 21), u"begun"_s}}));
        remove({u"removed"_s, InterlocutorType::user});
        await(m_conversations->reconcile(
            storedBefore, {entry(u"removed"_s, 12), entry(u"kept"_s, 5), entry(u"new"_s, 30)}));

        QStringList ids;
        for (const auto& conversation : *firstOf(m_conversations->watchLastConversationsQuery()))
            ids.append(conversation.interlocutor.id);
        QCOMPARE(ids,
            (QStringList{u"new"_s, u"begun"_s, u"answered"_s, u"half"_s, u"kept"_s, group.id}));
        QCOMPARE(await(loadStoredMessages(m_database, {u"gone"_s})).size(), 0u);
    }

    void aNewMessageCancelsTheRemovalOfAConversation()
    {
        await(m_messages->storeArrivedMessages(
            {IncomingChatMessage{content(anna, u"a1"_s, 10), u"100"_s}}));
        QVERIFY(!await(m_conversations->isBeingRemoved(anna)));
        await(m_conversations->beginRemoval(anna));
        QVERIFY(await(m_conversations->isBeingRemoved(anna)));
        await(m_messages->storeArrivedMessages(
            {IncomingChatMessage{content(anna, u"a2"_s, 11), u"100"_s}}));
        QVERIFY(!await(m_conversations->isBeingRemoved(anna)));
    }

    void aTextThatArrivesDuringARemovalStays()
    {
        ChatMessage first = content(anna, u"a1"_s, 10);
        ChatMessage next = content(anna, u"a2"_s, 11);
        first.sequenceNumber = 1;
        next.sequenceNumber = 2;
        next.attachments = {{.content = u"https://drive.example/offer.pdf"_s}};
        await(m_messages->storeArrivedMessages({IncomingChatMessage{first, anna.id}}));
        const QString newestKnownId = await(m_conversations->beginRemoval(anna));
        await(m_messages->storeArrivedMessages({IncomingChatMessage{next, anna.id}}));
        await(m_database->write([](SqlConnection& connection) {
            storeReadMarker(connection, {anna.id, anna, u"a2"_s, {}});
        }));
        // Messages from the history don't count as new, so this one is deleted.
        await(storeHistoryMessages(m_database, {{content(anna, u"a3"_s, 10), anna.id, true}}, {}));
        await(m_conversations->deleteConversationLocally(anna, newestKnownId));

        // The server may have removed the conversation from its list after sending the text.
        const auto known = await(m_conversations->readLocalLastConversations());
        await(m_conversations->reconcile(known, {}));
        const auto stored = await(loadStoredMessages(m_database, anna));
        QCOMPARE(stored, (std::vector<StoredChatMessage>{IncomingChatMessage{next, anna.id}}));
        QCOMPARE(firstOf(m_conversations->watchLastConversationsQuery())->size(), 1u);
        remove(anna);
        QCOMPARE(firstOf(m_conversations->watchLastConversationsQuery())->size(), 0u);
    }

    void changesUpdateTheWatchedList()
    {
        ListedConversations followed;
        const auto list = m_conversations->watchLastConversationsQuery().subscribe(
            [&](const ListedConversations& found) { followed = found; });
        const auto isUpToDate = [&] {
            const auto whole = std::make_shared<LastConversationDao>(m_database);
            const auto fresh = firstOf(whole->watchLastConversationsQuery());
            return waitUntil([&] { return followed && *followed == *fresh; });
        };
        const auto receive = [&](const Interlocutor& from, const QString& id, int second) {
            await(m_messages->storeArrivedMessages(
                {IncomingChatMessage{content(from, id, second), from.id}}));
        };
        for (int i = 0; i < 60; ++i)
            receive({QString::number(1000 + i), InterlocutorType::user}, u"a%1"_s.arg(i), 10 + i);
        QVERIFY(isUpToDate());
        receive(anna, u"b1"_s, 200);
        receive({u"1003"_s, InterlocutorType::user}, u"b2"_s, 201);
        QVERIFY(isUpToDate());
        await(m_database->write([](SqlConnection& connection) {
            markMessagesRead(connection, {u"1003"_s, InterlocutorType::user}, u"b2"_s);
        }));
        await(m_messages->storeSentMessage({content(group, u"b3"_s, 202)}));
        remove(anna);
        QVERIFY(isUpToDate());
        QCOMPARE(followed->size(), 61u);
        QCOMPARE(followed->front().interlocutor, group);
        QVERIFY(!followed->at(1).isUnread);
    }

    void theListMatchesTheReferenceQueries()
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
        await(m_conversations->reconcile({}, conversations));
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
        await(storeHistoryMessages(m_database, received, sent));

        const auto plainOrder = await(m_database->read([](SqlConnection& connection) {
            QStringList order;
            auto rows = connection.query(
                "SELECT conversation_id FROM last_conversation_entity AS lce ORDER BY "
                "MAX(lce.last_message_time, coalesce("
                + QByteArray(newestOf).replace("%1", "timestamp") + ", 0)) DESC");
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
        int unread = 0;
        for (const auto& conversation : *firstOf(m_conversations->watchLastConversationsQuery())) {
            order.append(conversation.conversationId);
            unread += int(conversation.isUnread);
        }
        QVERIFY2(order == plainOrder, qPrintable(u"seed %1"_s.arg(seed)));
        QCOMPARE(unread, plainCount);
        QVERIFY(plainCount > 0);
    }

private:
    void remove(const Interlocutor& interlocutor) const
    {
        await(m_conversations->deleteConversationLocally(
            interlocutor, await(m_conversations->beginRemoval(interlocutor))));
    }

    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageRepository> m_messages;
    std::shared_ptr<LastConversationDao> m_conversations;
};

QTEST_GUILESS_MAIN(LastConversationDaoTest)
#include "last_conversation_dao_test.moc"
