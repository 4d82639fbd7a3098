#include "feature/chat/open_chat.h"
#include "feature/conversations/domain/last_conversation_dao.h"

using namespace Qt::StringLiterals;

// Tests the user's scroll position in a chat, and the events that change it.
class ChatPlaceTest : public OpenChat {
    Q_OBJECT

private Q_SLOTS:
    void init() { m_session = std::make_unique<ChatSession>(); }
    void cleanup()
    {
        m_page.reset();
        m_session.reset();
    }

    void aButtonScrollsToTheNewestMessage()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestVisible(), 999);
        scrollUpTo(700);
        m_page->click(u"To the newest message"_s);
        QTRY_COMPARE(newestVisible(), 999);
        QVERIFY(isAtEnd());
    }

    // The list has just requested older messages, which are still loading.
    void theNewestMessagesStayWhileAnotherWindowLoads()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestVisible(), 999);
        scrollUpTo(800);
        scroll(1'000'000);
        m_session->settle();
        QTRY_COMPARE(newestVisible(), 999);
        auto* cubit = m_list->property("cubit").value<ChatMessagesCubit*>();
        cubit->setLowestVisibleRow(250, false);
        cubit->setVisibleRows(250, 260);
        QMetaObject::invokeMethod(m_list, "goToNewest");
        m_session->settle();
        QTRY_COMPARE(newestVisible(), 999);
        QVERIFY(isAtEnd());
    }

    // A chat that is opened at a message can be scrolled in both directions.
    void scrollingDownFromAnOldMessageReachesTheNewest_data()
    {
        QTest::addColumn<int>("target");
        QTest::newRow("the first one") << 0;
        QTest::newRow("of long ago") << 300;
        QTest::newRow("of the newest page") << 985;
        QTest::newRow("the newest") << 999;
    }

    void scrollingDownFromAnOldMessageReachesTheNewest()
    {
        QFETCH(int, target);
        fillHistory(1000);
        open({{u"messageId"_s, message(target).messageId}, {u"conversationId"_s, u"c"_s}});
        QTRY_VERIFY(visibleMessages().numbers.contains(target));
        int newest = newestVisible();
        QElapsedTimer time;
        time.start();
        while (newest < 999) {
            QVERIFY(time.elapsed() < 240'000);
            if (scroll(400) == 0)
                QTest::qWait(10);
            const QList<int> numbers = visibleMessages().numbers;
            for (qsizetype i = 1; i < numbers.size(); ++i)
                QCOMPARE(numbers[i], numbers[i - 1] + 1);
            QVERIFY(numbers.first() <= newest + 1);
            newest = std::max(newest, int(numbers.last()));
        }
        receive(1000); // the list follows new messages again
        scroll(1000);
        QTRY_COMPARE(newestVisible(), 1000);
    }

    // As soon as the newest page is stored, there is a gap between it and the visible message.
    void visibleMessagesStayAfterALongDisconnection_data()
    {
        QTest::addColumn<int>("delay");
        QTest::addColumn<int>("missed");
        QTest::newRow("at once") << 0 << 40;
        QTest::newRow("soon") << 50 << 40;
        QTest::newRow("late") << 1200 << 40;
        QTest::newRow("late, without a gap") << 1200 << 15;
    }

    void visibleMessagesStayAfterALongDisconnection()
    {
        QFETCH(int, delay);
        QFETCH(int, missed);
        fillHistory(100);
        open();
        QTRY_COMPARE(newestVisible(), 99);
        m_page.reset();
        m_session->disconnect();
        for (int i = 100; i < 100 + missed; ++i)
            addToHistory(i);
        m_session->connect();
        m_session->history->delay = std::chrono::milliseconds(delay);
        open({{u"messageId"_s, message(95).messageId}, {u"conversationId"_s, u"c"_s}});
        QTRY_VERIFY(visibleMessages().numbers.contains(95));
        awaitHistory();
        QVERIFY(visibleMessages().numbers.contains(95));

        const VisibleMessages before = visibleMessages();
        m_session->disconnect();
        for (int i = 140; i < 180; ++i)
            addToHistory(i);
        const int requests = m_session->history->requests;
        m_session->connect();
        QTRY_VERIFY(m_session->history->requests > requests);
        awaitHistory();
        QCOMPARE(visibleMessages().lowerEdges, before.lowerEdges);
        m_page->click(u"To the newest message"_s);
        QTRY_COMPARE(newestVisible(), 179);
    }

    // The page may be large and the connection slow, so it must not be fetched twice.
    void eachConnectionFetchesTheNewestPageOnce()
    {
        fillHistory(10);
        open();
        QTRY_COMPARE(newestVisible(), 9);
        awaitHistory();
        const int requests = m_session->history->requests;
        m_session->disconnect();
        m_session->connect();
        awaitHistory();
        QCOMPARE(m_session->history->requests, requests + 1);
    }

    void writingWhileAMessageIsSearchedForShowsTheNewest()
    {
        fillHistory(1000);
        m_session->history->delay = std::chrono::milliseconds(200);
        open({{u"messageId"_s, message(300).messageId}, {u"conversationId"_s, u"c"_s}});
        QTRY_VERIFY(m_session->history->answers >= 2); // the third page is still loading
        services().resolve<PendingTexts>()->sendTextMessage(jan, u"1000"_s);
        QTRY_COMPARE(newestVisible(), 1000);
        awaitHistory();
        QCOMPARE(newestVisible(), 1000);
    }

    void anOpenChatCanBeUsedAfterItsRemovalOnAnotherDevice_data()
    {
        QTest::addColumn<int>("target");
        QTest::newRow("at the newest") << -1;
        QTest::newRow("of long ago") << 300;
    }

    void anOpenChatCanBeUsedAfterItsRemovalOnAnotherDevice()
    {
        QFETCH(int, target);
        fillHistory(1000);
        openAt(target);
        QTRY_VERIFY(visibleMessages().numbers.contains(target < 0 ? 999 : target));
        m_session->history->messages.clear();
        const auto conversations = std::make_shared<LastConversationDao>(m_session->database);
        await(conversations->deleteConversationLocally(jan, message(999).messageId));
        QTRY_COMPARE(newestVisible(), -1);
        addToHistory(1000);
        receive(1000);
        QTRY_COMPARE(visibleMessages().numbers, QList{1000});
    }

    void newMessagesAreShownAfterScrollingBackToTheNewest_data()
    {
        QTest::addColumn<int>("target");
        QTest::newRow("after a lost connection") << -1;
        QTest::newRow("from a found message") << 350;
    }

    void newMessagesAreShownAfterScrollingBackToTheNewest()
    {
        QFETCH(int, target);
        fillHistory(400);
        openAt(target);
        QTRY_VERIFY(visibleMessages().numbers.contains(target < 0 ? 399 : target));
        if (target < 0) {
            scroll(-400);
            m_session->settle();
            m_session->disconnect();
            m_session->connect();
            awaitHistory();
        }
        while (newestVisible() < 399 || !isAtEnd()) {
            if (scroll(400) == 0)
                QTest::qWait(10);
        }
        m_session->settle();
        for (int i = 400; i < 600; ++i)
            receive(i);
        QTRY_COMPARE(newestVisible(), 599);
        QVERIFY(isAtEnd());

        QMetaObject::invokeMethod(m_list, "goToNewest"); // it is already visible
        m_session->settle();
        scroll(-800);
        m_session->settle();
        const VisibleMessages before = visibleMessages();
        receive(600);
        m_session->settle();
        QCOMPARE(visibleMessages().lowerEdges, before.lowerEdges);
    }

    void olderMessagesStayVisibleWhenTheHistoryFails()
    {
        fillHistory(200);
        open();
        QTRY_COMPARE(newestVisible(), 199);
        scrollUpTo(120);
        awaitHistory();
        const VisibleMessages before = visibleMessages();
        m_session->disconnect();
        for (int i = 200; i < 240; ++i)
            addToHistory(i);
        m_session->history->delay = std::chrono::milliseconds(300);
        const int answers = m_session->history->answers;
        m_session->connect();
        QTRY_VERIFY(m_session->history->answers > answers);
        m_session->history->isReachable = false;
        awaitHistory();
        QCOMPARE(visibleMessages().lowerEdges, before.lowerEdges);
    }

    void theOldestMessageIsShownWhole()
    {
        for (int i = 0; i < 19; ++i) {
            ChatMessage one = message(i);
            one.text = u"line\n"_s.repeated(1 + i % 5);
            m_session->history->messages.append(IncomingChatMessage{one, jan.id, true});
        }
        open();
        awaitHistory();
        QMetaObject::invokeMethod(m_list, "goToOldest");
        awaitHistory();
        QCOMPARE(m_list->property("contentY"), m_list->property("originY"));
    }

    void theButtonToTheNewestIsShownAboveALongText()
    {
        fillHistory(19);
        ChatMessage longOne = message(19);
        longOne.text = u"line\n"_s.repeated(200);
        m_session->history->messages.append(IncomingChatMessage{longOne, jan.id, true});
        open();
        QTRY_VERIFY(isAtEnd() && m_list->property("count").toInt() == 20);
        QVERIFY(!m_page->find(u"To the newest message"_s));
        scroll(-m_list->property("contentHeight").toReal()); // to the oldest message
        m_session->settle();
        QTRY_VERIFY(m_page->find(u"To the newest message"_s));
        QTRY_VERIFY(visibleMessages().numbers.contains(1));
    }

    void aChatThatIsOpenedAtALongTextShowsItsBeginning()
    {
        fillHistory(10);
        addLongOne(10);
        for (int i = 11; i < 20; ++i)
            addToHistory(i);
        openAt(10);
        awaitHistory();
        QCOMPARE(rowItem(9)->mapToItem(m_list, {0, 0}).y(), 0);
    }

    void openingAChatAgainShowsItsNewestMessage()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestVisible(), 999);
        scrollUpTo(700);
        m_list->forceActiveFocus();
        QMetaObject::invokeMethod(m_page->root(), "openAgain");
        QTRY_COMPARE(newestVisible(), 999);
        QVERIFY(isAtEnd());
    }

    void withoutAConnectionTheStoredMessagesAreShown()
    {
        fillHistory(50);
        open();
        QTRY_COMPARE(newestVisible(), 49);
        m_page.reset();
        m_session->disconnect();
        m_session->history->isReachable = false;
        // This message can't be found without a connection.
        open({{u"messageId"_s, u"7"_s}, {u"conversationId"_s, u"c"_s}});
        QTRY_COMPARE(newestVisible(), 49);
        m_page.reset();
    }

    void withoutAConnectionArrivedMessagesAreShownBeforeTheirHistory()
    {
        fillHistory(50);
        receive(49);
        m_session->disconnect();
        m_session->history->isReachable = false;
        open();
        QTRY_COMPARE(visibleMessages().numbers, QList{49});
        m_session->history->isReachable = true;
        m_session->connect();
        QTRY_VERIFY(visibleMessages().numbers.size() > 1);
        QCOMPARE(newestVisible(), 49);
    }

    // With a connection, the list waits until the whole page is loaded.
    void aSingleArrivedMessageIsNotShownWhileItsHistoryLoads()
    {
        fillHistory(50);
        receive(49);
        m_session->history->delay = std::chrono::milliseconds(1500);
        open();
        const auto shown = [this] { return m_list->property("count").toInt(); };
        QTRY_VERIFY(shown() > 0);
        QVERIFY(shown() > 1);
    }

    // Link cards and pictures are loaded later.
    void theNewestMessageStaysVisibleWhenItGrows()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestVisible(), 99);
        scroll(-1500);
        for (int i = 100; i < 130; ++i)
            receive(i);
        m_session->settle();
        m_page->click(u"To the newest message"_s);
        QTRY_COMPARE(newestVisible(), 129);
        for (const int growth : {41, 300, -200}) {
            m_page->rest();
            grow([](int number) { return number == 129; }, growth);
            m_page->rest();
            QVERIFY(isAtEnd());
        }
    }

    void theVisibleTextStaysInPlaceWhenMessagesGrow_data()
    {
        QTest::addColumn<int>("oldest");
        QTest::addColumn<int>("newest");
        QTest::newRow("below it") << 101 << 199;
        QTest::newRow("above it") << 0 << 99;
        QTest::newRow("everywhere") << 0 << 199;
    }

    void theVisibleTextStaysInPlaceWhenMessagesGrow()
    {
        QFETCH(int, oldest);
        QFETCH(int, newest);
        fillHistory(200);
        openAt(100);
        awaitHistory();
        const qreal top = textTop(100);
        for (const int growth : {41, 300, -200}) {
            grow([=](int number) { return number >= oldest && number <= newest; }, growth);
            m_page->rest();
            QCOMPARE(textTop(100), top);
        }
    }

    void showingMoreOfALongTextKeepsItsTopInPlace_data()
    {
        QTest::addColumn<int>("newer");
        QTest::addColumn<int>("distance");
        QTest::newRow("the newest") << 0 << 0;
        QTest::newRow("the newest, whose end is out of view") << 0 << -100;
        QTest::newRow("with newer ones below") << 3 << 0;
        QTest::newRow("with newer ones out of view") << 3 << -400;
    }

    void showingMoreOfALongTextKeepsItsTopInPlace()
    {
        QFETCH(int, newer);
        QFETCH(int, distance);
        fillHistory(10);
        addLongOne(10);
        for (int i = 0; i < newer; ++i)
            addToHistory(11 + i);
        open();
        QTRY_VERIFY(isAtEnd() && m_list->property("count").toInt() == 11 + newer);
        scroll(distance);
        m_page->rest();
        QQuickItem* row = rowItem(newer);
        const qreal top = row->mapToItem(m_list, {0, 0}).y();
        const qreal height = row->height();
        const auto texts = row->findChildren<QQuickItem*>();
        const auto text = std::ranges::find_if(
            texts, [](const QQuickItem* item) { return item->property("shownLength").isValid(); });
        QVERIFY(text != texts.end());
        QMetaObject::invokeMethod(*text, "open", Q_ARG(QString, u"more:"_s));
        m_page->rest();
        QVERIFY(rowItem(newer)->height() > height + 1000);
        QCOMPARE(rowItem(newer)->mapToItem(m_list, {0, 0}).y(), top);
        QVERIFY(!isAtEnd());
    }

    // ListView only estimates the height of rows that it doesn't show.
    void theHomeKeyScrollsFromALongTextToOlderMessages()
    {
        fillHistory(300);
        addLongOne(300);
        open();
        QTRY_VERIFY(m_list->property("count").toInt() > 10 && isAtEnd());
        for (int oldest = 300; oldest > 0;) {
            QKeyEvent home(QEvent::KeyPress, Qt::Key_Home, {});
            QCoreApplication::sendEvent(m_list, &home);
            awaitHistory();
            QVERIFY(!visibleMessages().numbers.isEmpty());
            QVERIFY(visibleMessages().numbers.first() < oldest);
            oldest = visibleMessages().numbers.first();
        }
    }

private:
    void addLongOne(int number) const
    {
        ChatMessage longOne = message(number);
        longOne.text = u"line\n"_s.repeated(5000);
        m_session->history->messages.append(IncomingChatMessage{longOne, jan.id, true});
    }

    QQuickItem* rowItem(int row) const
    {
        QQuickItem* message = nullptr;
        QMetaObject::invokeMethod(
            m_list, "itemAtIndex", Q_RETURN_ARG(QQuickItem*, message), Q_ARG(int, row));
        return message;
    }

    static int numberOf(const QQuickItem* message)
    {
        return message->property("item").value<ChatMessageItem>().text.toInt();
    }

    void grow(const std::function<bool(int)>& mustGrow, qreal growth) const
    {
        for (int row = 0; row < m_list->property("count").toInt(); ++row) {
            QQuickItem* message = rowItem(row);
            if (message && mustGrow(numberOf(message)))
                message->setHeight(std::max(20.0, message->height() + growth));
        }
    }

    qreal textTop(int number) const
    {
        for (int row = 0; row < m_list->property("count").toInt(); ++row) {
            const QQuickItem* message = rowItem(row);
            if (message && numberOf(message) == number)
                return message->mapToItem(m_list, {0, message->property("textY").toReal()}).y();
        }
        return -1000;
    }
};

QTEST_MAIN(ChatPlaceTest)
#include "chat_place_test.moc"
