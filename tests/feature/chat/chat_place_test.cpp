#include "feature/chat/open_chat.h"
#include "feature/conversations/domain/last_conversation_dao.h"

using namespace Qt::StringLiterals;

// Where the user is in a chat, and what becomes of that.
class ChatPlaceTest : public OpenChat {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_session = std::make_unique<ChatSession>(); }
    void cleanup()
    {
        m_page.reset();
        m_session.reset();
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
        cubit->noteInSight(250, false);
        cubit->setVisibleRows(250, 260);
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
        QTest::addColumn<int>("missed");
        QTest::newRow("at once") << 0 << 40;
        QTest::newRow("soon") << 50 << 40;
        QTest::newRow("late") << 1200 << 40;
        QTest::newRow("late, without a gap") << 1200 << 15;
    }

    void whatIsLookedAtStaysAfterANight()
    {
        QFETCH(int, delay);
        QFETCH(int, missed);
        fillHistory(100);
        open();
        QTRY_COMPARE(newestInSight(), 99);
        m_page.reset();
        m_session->disconnect();
        for (int i = 100; i < 100 + missed; ++i)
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

    // It may be long, and the line slow.
    void eachConnectionBringsTheNewestPageOnce()
    {
        fillHistory(10);
        open();
        QTRY_COMPARE(newestInSight(), 9);
        awaitHistory();
        const int requests = m_session->history->requests;
        m_session->disconnect();
        m_session->connect();
        awaitHistory();
        QCOMPARE(m_session->history->requests, requests + 1);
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

    void anOpenChatGoesOnAfterItsRemovalElsewhere_data()
    {
        QTest::addColumn<int>("target");
        QTest::newRow("at the newest") << -1;
        QTest::newRow("of long ago") << 300;
    }

    void anOpenChatGoesOnAfterItsRemovalElsewhere()
    {
        QFETCH(int, target);
        fillHistory(1000);
        openAt(target);
        QTRY_VERIFY(sight().numbers.contains(target < 0 ? 999 : target));
        m_session->history->messages.clear();
        const auto conversations = std::make_shared<LastConversationDao>(m_session->database);
        await(conversations->deleteConversationLocally(jan, message(999).messageId));
        QTRY_COMPARE(newestInSight(), -1);
        addToHistory(1000);
        receive(1000);
        QTRY_COMPARE(sight().numbers, QList{1000});
    }

    void whoComesBackToTheNewestSeesWhatArrives_data()
    {
        QTest::addColumn<int>("target");
        QTest::newRow("after a lost connection") << -1;
        QTest::newRow("from a found message") << 350;
    }

    void whoComesBackToTheNewestSeesWhatArrives()
    {
        QFETCH(int, target);
        fillHistory(400);
        openAt(target);
        QTRY_VERIFY(sight().numbers.contains(target < 0 ? 399 : target));
        if (target < 0) {
            scroll(-400);
            m_session->settle();
            m_session->disconnect();
            m_session->connect();
            awaitHistory();
        }
        while (newestInSight() < 399 || !isAtEnd()) {
            if (scroll(400) == 0)
                QTest::qWait(10);
        }
        m_session->settle();
        for (int i = 400; i < 600; ++i)
            receive(i);
        QTRY_COMPARE(newestInSight(), 599);
        QVERIFY(isAtEnd());

        QMetaObject::invokeMethod(m_list, "goToNewest"); // it is there already
        m_session->settle();
        scroll(-800);
        m_session->settle();
        const Sight before = sight();
        receive(600);
        m_session->settle();
        QCOMPARE(sight().places, before.places);
    }

    void whoReadsOlderMessagesStaysThoughTheHistoryFails()
    {
        fillHistory(200);
        open();
        QTRY_COMPARE(newestInSight(), 199);
        scrollUpTo(120);
        awaitHistory();
        const Sight before = sight();
        m_session->disconnect();
        for (int i = 200; i < 240; ++i)
            addToHistory(i);
        m_session->history->delay = std::chrono::milliseconds(300);
        const int answers = m_session->history->answers;
        m_session->connect();
        QTRY_VERIFY(m_session->history->answers > answers);
        m_session->history->isReachable = false;
        awaitHistory();
        QCOMPARE(sight().places, before.places);
    }

    void theWayBackShowsAboveALongText()
    {
        fillHistory(19);
        ChatMessage longOne = message(19);
        longOne.text = u"line\n"_s.repeated(200);
        m_session->history->messages.append(IncomingChatMessage{longOne, jan.id, true});
        open();
        QTRY_VERIFY(isAtEnd() && m_list->property("count").toInt() == 20);
        QVERIFY(!m_page->find(u"To the newest message"_s));
        scroll(-m_list->property("contentHeight").toReal()); // to the oldest
        m_session->settle();
        QTRY_VERIFY(m_page->find(u"To the newest message"_s));
        QTRY_VERIFY(sight().numbers.contains(1));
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
};

QTEST_MAIN(ChatPlaceTest)
#include "chat_place_test.moc"
