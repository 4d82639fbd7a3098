#include "fakes/chat_session.h"
#include "fakes/fake_clock.h"
#include "fakes/stored_messages.h"
#include "feature/chat/presentation/chat_messages_cubit.h"
#include "feature/conversations/domain/last_conversation_dao.h"
#include "heard_words.h"
#include "view_under_test.h"

using namespace Qt::StringLiterals;

static const Interlocutor jan{u"67890"_s, InterlocutorType::user};

static ChatMessage message(int number)
{
    return {.interlocutor = jan,
        .text = QString::number(number),
        .conversationId = u"c"_s,
        .messageId = QString::number(0x100000 + number, 16),
        .timestamp = QDateTime::fromSecsSinceEpoch(1'700'000'000 + number * 600),
        .attachments = {}};
}

// The numbers of the messages in sight, from top to bottom, and where each one ends.
struct Sight {
    QList<int> numbers;
    QHash<int, qreal> places;
};

class ChatPageTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_session = std::make_unique<ChatSession>(); }
    void cleanup()
    {
        m_page.reset();
        m_session.reset();
    }

    void scrollingUpShowsEveryMessageOnce()
    {
        static constexpr int count = 5000;
        fillHistory(count);
        open();
        QTRY_COMPARE(newestInSight(), count - 1);

        int oldest = count;
        QElapsedTimer time;
        time.start();
        for (int step = 0; oldest > 0; ++step) {
            QVERIFY2(time.elapsed() < 120'000, qPrintable(QString::number(oldest)));
            if (step == 200)
                await(m_session->messages->clearOlderMessages());
            const Sight before = sight();
            const QList<int>& numbers = before.numbers;
            for (qsizetype i = 1; i < numbers.size(); ++i)
                QCOMPARE(numbers[i], numbers[i - 1] + 1);
            QVERIFY(numbers.last() + 1 >= oldest); // none was skipped
            oldest = numbers.first();

            const qreal distance = scroll(-400);
            const Sight after = sight();
            const int stays = numbers.first();
            if (distance != 0 && after.places.contains(stays))
                QCOMPARE(after.places[stays], before.places[stays] - distance);
            if (distance == 0)
                QTest::qWait(10); // older messages are on their way
        }
    }

    void newMessagesMoveNothingThatIsLookedAt()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestInSight(), 99);
        receive(100);
        QTRY_COMPARE(newestInSight(), 100);
        QVERIFY(isAtEnd());

        scroll(-1500);
        QTRY_VERIFY(sight().numbers.first() < 80); // older ones have come
        m_session->settle();
        const Sight before = sight();
        receive(101);
        m_session->settle();
        QCOMPARE(sight().places, before.places);
    }

    void whatArrivesIsSaidWhileTheChatIsLookedAt()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestInSight(), 99);
        const HeardWords heard;
        const auto arrive = [this](const QString& text) {
            m_session->client->receive(QVServerTextMessage{
                .sender = {SignInIdentityType::numerical, jan.id}, .text = text});
        };
        m_session->open->lookAt({});
        arrive(u"Good morning"_s);
        m_session->open->lookAt(jan);
        scroll(-1500); // where the new text isn't seen
        arrive(u"Are you there?"_s);
        QTRY_COMPARE(heard.all(), QStringList{u"67890: Are you there?"_s});
    }

    void ownTextsAreSeenAtOnce()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestInSight(), 999);
        scrollUpTo(700); // the newest ones are no longer among the loaded
        services().resolve<PendingTexts>()->sendTextMessage(jan, u"1000"_s);
        QTRY_COMPARE(newestInSight(), 1000);
        QVERIFY(newestItem().isSending);

        QTRY_VERIFY(lastSent<CliTextGenericPacket>());
        const CliTextGenericPacket text = *lastSent<CliTextGenericPacket>();
        m_session->client->receive(
            QVServerAcknowledgeMessage{.ackType = QVAcknowledgeType::ackTypeTextMessage,
                .seqNumber = text.seqNumber,
                .timestamp = QDateTime::currentDateTime(),
                .messageId = 0x100000 + 1000});
        QTRY_VERIFY(newestItem().isSent);
        m_session->settle();
        QCOMPARE(sight().numbers.count(1000), 1);
    }

    void aButtonLeadsBackToTheNewest()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestInSight(), 999);
        scrollUpTo(700);
        m_page->click(u"To the newest message"_s);
        QTRY_COMPARE(newestInSight(), 999);
        QVERIFY(isAtEnd());
    }

    void theNewestStaysWhenTheRoomChanges()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestInSight(), 99);
        m_session->settle();
        for (const QList<int>& heights : {QList{677, 700}, QList{500}, QList{700}}) {
            for (const int height : heights) {
                m_page->root()->setHeight(height);
                QMetaObject::invokeMethod(m_list, "forceLayout");
            }
            m_session->settle();
            QVERIFY(isAtEnd());
        }
        scroll(-1000);
        m_session->settle();
        m_page->root()->setHeight(600);
        m_session->settle();
        QVERIFY(!isAtEnd());
    }

    // What was asked for last lies elsewhere, but isn't here yet.
    void theNewestStayWhileOthersAreOnTheirWay()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestInSight(), 999);
        scrollUpTo(800);
        scroll(1'000'000);
        m_session->settle();
        QTRY_COMPARE(newestInSight(), 999);
        auto* cubit = m_list->property("cubit").value<ChatMessagesCubit*>();
        cubit->look(250, 260);
        QMetaObject::invokeMethod(m_list, "goToNewest");
        m_session->settle();
        QTRY_COMPARE(newestInSight(), 999);
        QVERIFY(isAtEnd());
    }

    // Opened at a message, a chat goes on from there in both directions.
    void aMessageFromLongAgoLeadsToTheNewest_data()
    {
        QTest::addColumn<int>("target");
        QTest::newRow("the first one") << 0;
        QTest::newRow("of long ago") << 300;
        QTest::newRow("of the newest page") << 985;
        QTest::newRow("the newest") << 999;
    }

    void aMessageFromLongAgoLeadsToTheNewest()
    {
        QFETCH(int, target);
        fillHistory(1000);
        open({{u"messageId"_s, message(target).messageId}, {u"conversationId"_s, u"c"_s}});
        QTRY_VERIFY(sight().numbers.contains(target));
        int newest = newestInSight();
        QElapsedTimer time;
        time.start();
        while (newest < 999) {
            QVERIFY(time.elapsed() < 60'000);
            if (scroll(400) == 0)
                QTest::qWait(10);
            const QList<int> numbers = sight().numbers;
            for (qsizetype i = 1; i < numbers.size(); ++i)
                QCOMPARE(numbers[i], numbers[i - 1] + 1);
            QVERIFY(numbers.first() <= newest + 1);
            newest = std::max(newest, int(numbers.last()));
        }
        receive(1000); // what is new comes by itself again
        scroll(1000);
        QTRY_COMPARE(newestInSight(), 1000);
    }

    // What is stored without a gap begins above it as soon as the newest page is there.
    void whatIsLookedAtStaysAfterANight_data()
    {
        QTest::addColumn<int>("delay");
        QTest::newRow("at once") << 0;
        QTest::newRow("soon") << 50;
        QTest::newRow("late") << 1200;
    }

    void whatIsLookedAtStaysAfterANight()
    {
        QFETCH(int, delay);
        fillHistory(100);
        open();
        QTRY_COMPARE(newestInSight(), 99);
        m_page.reset();
        m_session->disconnect();
        for (int i = 100; i < 140; ++i)
            addToHistory(i);
        m_session->connect();
        m_session->history->delay = std::chrono::milliseconds(delay);
        open({{u"messageId"_s, message(95).messageId}, {u"conversationId"_s, u"c"_s}});
        QTRY_VERIFY(sight().numbers.contains(95));
        awaitHistory();
        QVERIFY(sight().numbers.contains(95));

        const Sight before = sight();
        m_session->disconnect();
        for (int i = 140; i < 180; ++i)
            addToHistory(i);
        const int requests = m_session->history->requests;
        m_session->connect();
        QTRY_VERIFY(m_session->history->requests > requests);
        awaitHistory();
        QCOMPARE(sight().places, before.places);
        m_page->click(u"To the newest message"_s);
        QTRY_COMPARE(newestInSight(), 179);
    }

    void whoWritesWhileAMessageIsLookedForStaysAtTheNewest()
    {
        fillHistory(1000);
        m_session->history->delay = std::chrono::milliseconds(200);
        open({{u"messageId"_s, message(300).messageId}, {u"conversationId"_s, u"c"_s}});
        QTRY_VERIFY(m_session->history->answers >= 2); // the third page is still to come
        services().resolve<PendingTexts>()->sendTextMessage(jan, u"1000"_s);
        QTRY_COMPARE(newestInSight(), 1000);
        awaitHistory();
        QCOMPARE(newestInSight(), 1000);
    }

    void anOpenChatGoesOnAfterItsRemovalElsewhere()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestInSight(), 99);
        m_session->history->messages.clear();
        const auto conversations = std::make_shared<LastConversationDao>(m_session->database);
        await(conversations->deleteConversationLocally(jan, message(99).messageId));
        QTRY_COMPARE(newestInSight(), -1);
        addToHistory(100);
        receive(100);
        QTRY_COMPARE(sight().numbers, QList{100});
    }

    void whoOpensAChatAgainSeesItsNewestMessage()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestInSight(), 999);
        scrollUpTo(700);
        m_list->forceActiveFocus();
        QMetaObject::invokeMethod(m_page->root(), "openAgain");
        QTRY_COMPARE(newestInSight(), 999);
        QVERIFY(isAtEnd());
    }

    void withoutAConnectionTheStoredMessagesShow()
    {
        fillHistory(50);
        open();
        QTRY_COMPARE(newestInSight(), 49);
        m_page.reset();
        m_session->disconnect();
        m_session->history->isReachable = false;
        open({{u"messageId"_s, u"7"_s}, {u"conversationId"_s, u"c"_s}}); // can't be found now
        QTRY_COMPARE(newestInSight(), 49);
        m_page.reset();
    }

    void aHistoryThatCantBeHadNowComesLater()
    {
        fillHistory(50);
        m_session->history->isReachable = false;
        open();
        QTRY_VERIFY(m_page->find(u"Refresh"_s));
        m_session->history->isReachable = true;
        m_page->click(u"Refresh"_s);
        QTRY_COMPARE(newestInSight(), 49);
    }

    // Nobody scrolls meanwhile.
    void olderMessagesThatCantBeHadNowComeLater_data()
    {
        QTest::addColumn<bool>("isReconnected");
        QTest::newRow("soon") << false;
        QTest::newRow("with the next connection") << true;
    }

    void olderMessagesThatCantBeHadNowComeLater()
    {
        QFETCH(bool, isReconnected);
        const auto clock = std::make_shared<FakeClock>();
        m_session.reset();
        services().substitute<Clock>(clock);
        m_session = std::make_unique<ChatSession>();
        fillHistory(200);
        open();
        QTRY_COMPARE(newestInSight(), 199);
        m_session->settle();
        m_session->history->isReachable = false;
        while (scroll(-400) != 0)
            m_session->settle();
        m_session->settle();
        const int shown = m_list->property("count").toInt();
        QVERIFY(shown < 150);
        m_session->history->isReachable = true;
        if (isReconnected) {
            m_session->disconnect();
            m_session->connect();
        } else {
            clock->advance(std::chrono::seconds(10));
        }
        QTRY_VERIFY(m_list->property("count").toInt() > shown);
    }

    void callsHideNoTexts()
    {
        fillHistory(100);
        for (int i = 30; i < 100; ++i)
            std::visit([](auto& call) { call.text.clear(); }, m_session->history->messages[i]);
        open();
        QTRY_COMPARE(newestInSight(), 29);
    }

    // Only the history has them.
    void textsSentElsewhereLeaveNoGap()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestInSight(), 99);
        m_page.reset();
        m_session->disconnect();
        for (int i = 100; i < 140; ++i)
            addToHistory(i);
        m_session->connect();
        receive(140);
        addToHistory(140);
        open();
        QTRY_COMPARE(newestInSight(), 140);
        for (int oldest = 140; oldest > 0;) {
            const QList<int> numbers = sight().numbers;
            for (qsizetype i = 1; i < numbers.size(); ++i)
                QCOMPARE(numbers[i], numbers[i - 1] + 1);
            oldest = numbers.first();
            if (scroll(-400) == 0)
                QTest::qWait(10);
        }
    }

    void messagesAreReadOnlyWhereTheyAreSeen()
    {
        fillHistory(10);
        open();
        QTRY_COMPARE(newestInSight(), 9);
        QTRY_COMPARE(sentMark(), message(8).messageId); // the last one of somebody else

        m_page->root()->setVisible(false); // behind another page
        receive(10);
        m_session->settle();
        QCOMPARE(sentMark(), message(8).messageId);
        m_session->open->lookAt(std::nullopt); // behind a dialog
        m_page->root()->setVisible(true);
        m_session->settle();
        QCOMPARE(sentMark(), message(8).messageId);
        m_session->open->lookAt(jan);
        QTRY_COMPARE(sentMark(), message(10).messageId);
        QCOMPARE(await(isIncomingMessageRead(m_session->database, message(10).messageId)), true);
    }

    void aLongMessageIsReadWhenMuchOfItIsInSight()
    {
        fillHistory(20);
        ChatMessage longOne = message(20);
        longOne.text = u"line\n"_s.repeated(200);
        m_session->history->messages.append(IncomingChatMessage{longOne, jan.id, true});
        for (int i = 21; i < 40; ++i)
            addToHistory(i);
        open({{u"messageId"_s, message(19).messageId}, {u"conversationId"_s, u"c"_s}});
        QTRY_COMPARE(sentMark(), message(19).messageId);
        for (int i = 0; i < 6; ++i)
            scroll(500);
        m_session->settle();
        QCOMPARE(
            sentMark(), message(19).messageId); // most of it was passed, but little is in sight
        for (int i = 0; i < 5; ++i)
            scroll(500);
        QTRY_VERIFY(sentMark() >= longOne.messageId);
    }

private:
    QString sentMark() const
    {
        const auto mark = lastSent<CliMessageReadPacket>();
        return mark ? mark->messageId : QString();
    }

    void fillHistory(int count)
    {
        for (int i = 0; i < count; ++i)
            addToHistory(i);
    }

    void receive(int number)
    {
        await(m_session->messages->storeArrivedMessages(
            {IncomingChatMessage{message(number), jan.id}}));
    }

    template <class Packet>
    std::optional<Packet> lastSent() const
    {
        std::optional<Packet> last;
        for (const ClientPacket& packet : m_session->client->sent) {
            if (const auto* found = std::get_if<Packet>(&packet))
                last = *found;
        }
        return last;
    }

    void addToHistory(int number)
    {
        if (number % 3 == 0)
            m_session->history->messages.append(SentChatMessage{message(number)});
        else
            m_session->history->messages.append(IncomingChatMessage{message(number), jan.id, true});
    }

    void open(const QVariantMap& target = {})
    {
        QVariantMap properties = target;
        properties.insert(u"interlocutor"_s, QVariant::fromValue(jan));
        properties.insert(u"width"_s, 900);
        properties.insert(u"height"_s, 700);
        m_session->open->lookAt(jan);
        m_page = std::make_unique<ViewUnderTest>(
            QUrl(u"qrc:/qt/qml/Orvo/Chat/ChatPage.qml"_s), properties);
        QVERIFY(m_page->isShown());
        m_list = m_page->root()->findChild<QQuickItem*>(u"chatMessages"_s);
        QVERIFY(m_list);
    }

    // Until every page has come and nothing asks for another one.
    void awaitHistory() const
    {
        const FakeHistoryService& history = *m_session->history;
        int answers = -1;
        while (answers != history.requests) {
            QVERIFY(QTest::qWaitFor([&] { return history.answers == history.requests; }, 20'000));
            answers = history.answers;
            m_session->settle();
            m_page->rest();
        }
    }

    // How far the list has moved.
    qreal scroll(qreal distance) const
    {
        const qreal before = m_list->property("contentY").toReal();
        QMetaObject::invokeMethod(m_list, "scrollBy", Q_ARG(qreal, distance));
        QCoreApplication::processEvents();
        return m_list->property("contentY").toReal() - before;
    }

    bool isAtEnd() const { return m_list->property("distanceToNewest").toReal() < 1; }

    ChatMessageItem newestItem() const
    {
        const auto* model = m_list->property("model").value<QAbstractItemModel*>();
        return model->index(0, 0).data(Qt::UserRole).value<ChatMessageItem>();
    }

    int newestInSight() const
    {
        const QList<int> numbers = sight().numbers;
        return numbers.isEmpty() ? -1 : numbers.last();
    }

    void scrollUpTo(int number) const
    {
        while (sight().numbers.first() > number) {
            if (scroll(-400) == 0)
                QTest::qWait(10);
        }
        m_session->settle();
    }

    Sight sight() const
    {
        QMetaObject::invokeMethod(m_list, "forceLayout");
        Sight sight;
        for (int row = m_list->property("count").toInt() - 1; row >= 0; --row) {
            QQuickItem* message = nullptr;
            QMetaObject::invokeMethod(
                m_list, "itemAtIndex", Q_RETURN_ARG(QQuickItem*, message), Q_ARG(int, row));
            const qreal top
                = message ? message->y() - m_list->property("contentY").toReal() : m_list->height();
            if (!message || top >= m_list->height() || top + message->height() <= 0)
                continue;
            const int number = message->property("item").value<ChatMessageItem>().text.toInt();
            sight.numbers.append(number);
            sight.places.insert(number, top + message->height());
        }
        return sight;
    }

    std::unique_ptr<ChatSession> m_session;
    std::unique_ptr<ViewUnderTest> m_page;
    QQuickItem* m_list = nullptr;
};

QTEST_MAIN(ChatPageTest)
#include "chat_page_test.moc"
