#include "fakes/chat_session.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "feature/conversations/infrastructure/chats/read_mark_rows.h"

#include <QRegularExpression>
#include <QSemaphore>
#include <QTest>

using namespace Qt::StringLiterals;

static const Interlocutor jan{u"67890"_s, InterlocutorType::user};
static const Interlocutor group{u"1a2b"_s, InterlocutorType::conference};

static IncomingChatMessage message(int number, const Interlocutor& interlocutor = jan)
{
    return {{.interlocutor = interlocutor,
                .text = u"<b>%1</b>"_s.arg(number),
                .conversationId = u"c"_s,
                .messageId = QString::number(0x1000 + number, 16),
                .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number),
                .attachments = {}},
        interlocutor == jan ? jan.id : u"5"_s};
}

class ChatHistoryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_session = std::make_unique<ChatSession>();
        m_history = services().resolve<ChatHistory>();
        fill(0, 100);
    }
    void cleanup()
    {
        m_history.reset();
        m_session.reset();
    }

    void aWindowEndsAtTheFirstGap()
    {
        // Both messages are stored without the messages around them.
        await(m_session->messages->storeArrivedMessages({message(10)}));
        await(m_session->messages->storeArrivedMessages({message(99)}));
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(80, 99)));
        QCOMPARE(await(m_history->fetchOlder(jan)), true);
        QCOMPARE(window(), (QPair(60, 99)));

        const int requests = m_session->history->requests;
        QVERIFY(await(m_history->refreshNewest(jan))); // the server sends new messages by itself
        QCOMPARE(m_session->history->requests, requests);

        while (*await(m_history->fetchOlder(jan)))
            continue;
        QCOMPARE(window(), (QPair(0, 99)));
        // Messages that were stored before keep their markup.
        QCOMPARE(chatMessage(stored().at(10)).text, u"<b>10</b>");
        QCOMPARE(chatMessage(stored().at(11)).text, u"11");
    }

    void afterAReconnectionTheNewestPageIsFetchedAgain_data()
    {
        QTest::addColumn<int>("missed");
        QTest::addColumn<int>("oldest");
        QTest::newRow("some") << 15 << 60; // the newest page overlaps the stored messages
        QTest::newRow("many") << 50 << 130;
    }

    void afterAReconnectionTheNewestPageIsFetchedAgain()
    {
        QFETCH(int, missed);
        QFETCH(int, oldest);
        QVERIFY(await(m_history->refreshNewest(jan)));
        QVERIFY(await(m_history->fetchOlder(jan)));
        m_session->disconnect();
        fill(100, missed);
        m_session->connect();
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(oldest, 99 + missed)));
    }

    void aDisconnectionWhileAPageIsStoredHidesNoGap()
    {
        QSemaphore gate;
        const auto busy
            = m_session->database->read([&](SqlConnection&) { return gate.acquire(), 0; });
        Task<ApiResult<>> newest = m_history->refreshNewest(jan);
        m_session->disconnect();
        fill(100, 50);
        m_session->connect();
        gate.release();
        QVERIFY(await(std::move(newest)));
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(130, 149)));
    }

    void aHangingRequestOfTheOldConnectionBlocksNoNewOne()
    {
        const Promise<bool> end;
        m_session->history->hanging = end;
        Task<ApiResult<>> old = m_history->refreshNewest(jan);
        m_session->disconnect();
        fill(100, 2);
        m_session->connect();
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(82, 101)));
        end.completeOnce(true);
        QVERIFY(await(std::move(old)));
    }

    void aPageThatCannotBeStoredIsFetchedAgain()
    {
        auto& wrong = std::get<IncomingChatMessage>(m_session->history->messages.last());
        const QDateTime time = std::exchange(wrong.timestamp, {});
        QTest::ignoreMessage(QtCriticalMsg, QRegularExpression(u"A page can't be stored"_s));
        Task<ApiResult<>> first = m_history->refreshNewest(jan);
        Task<ApiResult<>> second = m_history->refreshNewest(jan);
        QVERIFY(!await(std::move(first)));
        QVERIFY(!await(std::move(second)));
        QCOMPARE(m_session->history->requests, 1);
        wrong.timestamp = time;
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(80, 99)));
    }

    // The clean-up keeps single messages between deleted ones.
    void theCleanUpLeavesNoHiddenGap()
    {
        QVERIFY(await(m_history->refreshNewest(jan)));
        QVERIFY(await(m_history->fetchOlder(jan)));
        await(m_session->database->write([](SqlConnection& connection) {
            storeReadMarker(connection, {jan.id, jan, message(70).messageId, {}});
        }));
        for (const int unread : {100, 101})
            await(m_session->messages->storeArrivedMessages({message(unread)}));
        await(m_session->messages->clearOlderMessages());
        QCOMPARE(stored().size(), 3u);
        QCOMPARE(window(), (QPair(100, 101)));
        QVERIFY(await(m_history->fetchOlder(jan)));
        QCOMPARE(window(), (QPair(80, 101)));
    }

    void afterTheCleanUpTheWholeNewestPageIsStoredAgain()
    {
        QVERIFY(await(m_history->refreshNewest(jan)));
        await(m_session->messages->clearOlderMessages());
        QCOMPARE(window(), (QPair(99, 99)));
        m_session->disconnect();
        m_session->connect();
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(80, 99)));
    }

    void aRemovedConversationIsFetchedAgain()
    {
        QVERIFY(await(m_history->refreshNewest(jan)));
        const auto conversations = std::make_shared<LastConversationDao>(m_session->database);
        await(conversations->deleteConversationLocally(jan, message(99).messageId));
        m_session->history->messages.clear();
        fill(100, 2);
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(100, 101)));
    }

    void messagesRemovedOnAnotherDeviceAreRemovedHereToo_data()
    {
        QTest::addColumn<bool>("isOnline");
        QTest::addColumn<int>("newMessages");
        QTest::newRow("meanwhile offline") << false << 1;
        QTest::newRow("meanwhile online") << true << 1;
        QTest::newRow("and much was written") << false << 50;
    }

    void messagesRemovedOnAnotherDeviceAreRemovedHereToo()
    {
        QFETCH(bool, isOnline);
        QFETCH(int, newMessages);
        QVERIFY(await(m_history->refreshNewest(jan)));
        while (*await(m_history->fetchOlder(jan)))
            continue;
        if (!isOnline)
            m_session->disconnect();
        m_session->history->messages.clear();
        fill(100, newMessages);
        await(m_session->messages->storeArrivedMessages({message(100)}));
        if (isOnline)
            m_session->disconnect();
        m_session->connect();
        QVERIFY(await(m_history->refreshNewest(jan)));
        while (*await(m_history->fetchOlder(jan)))
            continue;
        QCOMPARE(stored().size(), size_t(newMessages));
        QCOMPARE(window(), (QPair(100, 99 + newMessages)));
    }

    void textsBeforeManyCallsAreFetched()
    {
        fill(100, 60);
        for (const auto& [first, end] : {std::pair(20, 80), {100, 160}}) {
            for (int i = first; i < end; ++i)
                std::get<IncomingChatMessage>(m_session->history->messages[i]).text.clear();
        }
        QVERIFY(await(m_history->refreshNewest(jan)));
        QCOMPARE(window(), (QPair(80, 99)));
        QCOMPARE(await(m_history->fetchOlder(jan)), true);
        QCOMPARE(window(), (QPair(0, 99)));
    }

    void readMarksCoverAllEarlierMessagesAndNeverMoveBack()
    {
        const auto marks = services().resolve<ReadMarks>();
        for (int i = 0; i < 4; ++i)
            await(m_session->messages->storeArrivedMessages({message(i, group)}));
        const auto unread = [this] {
            QString flags;
            for (int i = 0; i < 4; ++i)
                flags += *await(isIncomingMessageRead(m_session->database, message(i).messageId))
                    ? u'r'
                    : u'u';
            return flags;
        };
        const auto sentMarks = [this] {
            QStringList ids;
            for (const ClientPacket& packet : m_session->client->sent) {
                if (const auto* mark = std::get_if<CliMessageReadPacket>(&packet))
                    ids.append(mark->messageId);
            }
            return ids;
        };
        await(marks->markConversationRead(group, message(1).messageId));
        QCOMPARE(unread(), u"rruu");
        await(marks->markConversationRead(group, message(0).messageId));
        QCOMPARE(sentMarks(), QStringList(message(1).messageId));

        m_session->disconnect();
        await(marks->markConversationRead(group, message(2).messageId));
        QCOMPARE(unread(), u"rrru");
        QCOMPARE(sentMarks().size(), 1);
        const Subscription later = services().resolve<ReadMarks>()->sendWhenConnected();
        m_session->connect();
        QTRY_VERIFY(sentMarks().contains(message(2).messageId));

        // A sent read mark may be lost until the server has replied to a later ping.
        const auto marksAfterReconnection = [&] {
            m_session->client->sent.clear();
            m_session->disconnect();
            m_session->connect();
            m_session->settle();
            return sentMarks().size();
        };
        QVERIFY(marksAfterReconnection() > 0);
        m_session->client->set(QVPingPongState::pingSent);
        m_session->client->set(QVPingPongState::pongReceived);
        m_session->settle();
        QCOMPARE(marksAfterReconnection(), 0);
    }

private:
    void fill(int first, int count)
    {
        for (int i = first; i < first + count; ++i) {
            IncomingChatMessage plain = message(i);
            plain.text = QString::number(i);
            plain.isRead = true;
            m_session->history->messages.append(plain);
        }
    }

    std::vector<StoredChatMessage> stored() const
    {
        return await(loadStoredMessages(m_session->database, jan));
    }

    // The numbers of the oldest and the newest message in the window.
    QPair<int, int> window() const
    {
        std::optional<ChatWindow> found;
        const auto subscription = m_session->messages->watchWindow(jan).subscribe(
            [&](const ChatWindow& window) { found = window; });
        waitUntil([&] { return found.has_value(); });
        if (!found->hasHistory)
            return {-1, -1};
        const auto numberOf = [](const StoredChatMessage& message) {
            return chatMessage(message).messageId.toInt(nullptr, 16) - 0x1000;
        };
        return {numberOf(found->messages.back()), numberOf(found->messages.front())};
    }

    std::unique_ptr<ChatSession> m_session;
    std::shared_ptr<ChatHistory> m_history;
};

QTEST_GUILESS_MAIN(ChatHistoryTest)
#include "chat_history_test.moc"
