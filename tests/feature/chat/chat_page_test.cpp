#include "core/ui/controls/accessible_items.h"
#include "core/ui/l10n/spell_dictionary.h"
#include "core/ui/l10n/stored_language_repository.h"
#include "fakes/fake_clock.h"
#include "fakes/memory_stores.h"
#include "feature/chat/open_chat.h"
#include "heard_words.h"

#include <QClipboard>

using namespace Qt::StringLiterals;

class ChatPageTest : public OpenChat {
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
        QTRY_COMPARE(newestVisible(), count - 1);

        int oldest = count;
        QElapsedTimer time;
        time.start();
        for (int step = 0; oldest > 0; ++step) {
            QVERIFY2(time.elapsed() < 240'000, qPrintable(QString::number(oldest)));
            if (step == 200)
                await(m_session->messages->clearOlderMessages());
            const VisibleMessages before = visibleMessages();
            const QList<int>& numbers = before.numbers;
            for (qsizetype i = 1; i < numbers.size(); ++i)
                QCOMPARE(numbers[i], numbers[i - 1] + 1);
            QVERIFY(numbers.last() + 1 >= oldest); // no message was skipped
            oldest = numbers.first();

            const qreal distance = scroll(-400);
            const VisibleMessages after = visibleMessages();
            const int stays = numbers.first();
            if (distance != 0 && after.lowerEdges.contains(stays))
                QCOMPARE(after.lowerEdges[stays], before.lowerEdges[stays] - distance);
            if (distance == 0)
                QTest::qWait(10); // older messages are loading
        }
    }

    void newMessagesDontMoveTheVisibleOnes()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestVisible(), 99);
        scroll(-1); // fast scrolling with the wheel can stop just above the end
        receive(100);
        QTRY_COMPARE(newestVisible(), 100);
        QVERIFY(isAtEnd());

        scroll(-1500);
        QTRY_VERIFY(visibleMessages().numbers.first() < 80); // older messages are loaded
        m_session->settle();
        const VisibleMessages before = visibleMessages();
        receive(101);
        m_session->settle();
        QCOMPARE(visibleMessages().lowerEdges, before.lowerEdges);
    }

    void arrivingTextsAreAnnouncedWhileTheChatIsInFront()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestVisible(), 99);
        const HeardWords heard;
        const auto arrive = [this](const QString& text) {
            m_session->client->receive(QVServerTextMessage{
                .sender = {SignInIdentityType::numerical, jan.id}, .text = text});
        };
        m_session->open->lookAt({});
        arrive(u"Good morning"_s);
        m_session->open->lookAt(jan);
        scroll(-1500); // where the new text isn't visible
        arrive(u"Are you there?"_s);
        QTRY_COMPARE(heard.all(), QStringList{u"67890: Are you there?"_s});
    }

    // Screen readers read the label and then the text. Some read the name only if it is the text.
    void screenReadersReadTheSenderAndTimeBeforeEachText()
    {
        installAccessibleItems();
        fillHistory(30); // more than the window shows
        open();
        QTRY_COMPARE(newestVisible(), 29);
        m_session->settle();
        const QAccessibleInterface* list = QAccessible::queryAccessibleInterface(m_list);
        QVERIFY(list->childCount() > visibleMessages().numbers.size());
        for (int row = 0; row < list->childCount(); ++row) {
            const QAccessibleInterface* message = list->child(row);
            QCOMPARE(message->role(), QAccessible::ListItem);
            int texts = 0;
            for (int child = 0; child < message->childCount(); ++child) {
                QAccessibleInterface* text = message->child(child);
                const auto labels = text->relations(QAccessible::Label);
                if (labels.isEmpty())
                    continue;
                ++texts;
                QCOMPARE(labels.first().first->text(QAccessible::Name),
                    message->text(QAccessible::Name) + u':');
                QAccessibleTextInterface& shown = *text->textInterface();
                QCOMPARE(text->text(QAccessible::Name), shown.text(0, shown.characterCount()));
            }
            QCOMPARE(texts, 1);
        }
    }

    void ownTextsAreShownAtOnce()
    {
        fillHistory(1000);
        open();
        QTRY_COMPARE(newestVisible(), 999);
        scrollUpTo(700); // the newest messages are no longer loaded
        services().resolve<PendingTexts>()->sendTextMessage(jan, u"1000"_s);
        QTRY_COMPARE(newestVisible(), 1000);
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
        QCOMPARE(visibleMessages().numbers.count(1000), 1);
    }

    void theNewestMessageStaysVisibleWhenTheHeightChanges()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestVisible(), 99);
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

    void typingAfterAClickOnAMessageGoesToTheComposer()
    {
        services().registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        services().registerLazySingleton<LanguageRepository, StoredLanguageRepository>();
        services().registerLazySingleton<SpellDictionary, SpellDictionary>();
        fillHistory(10);
        open();
        QTRY_COMPARE(newestVisible(), 9);
        const auto press = [this](int key, const QString& letter) {
            m_page->click(u"9"_s);
            QVERIFY(m_list->hasActiveFocus());
            QTest::sendKeyEvent(QTest::Click, m_list->window(), Qt::Key(key), letter, {});
        };
        press(Qt::Key_E, u"e"_s);
        QCOMPARE(written(), u"e"_s);
        QGuiApplication::clipboard()->setText(u"t"_s);
        m_page->click(u"9"_s);
        QTest::keySequence(m_list->window(), QKeySequence::Paste);
        QCOMPARE(written(), u"et"_s);
        press(Qt::Key_Return, u"\r"_s); // sends nothing
        QCOMPARE(written(), u"et"_s);
        press(Qt::Key_Dead_Circumflex, {}); // the character is composed in the composer
        QCOMPARE(written(), u"et"_s);
    }

    void anUnavailableHistoryCanBeLoadedLater()
    {
        fillHistory(50);
        m_session->history->isReachable = false;
        open();
        QTRY_VERIFY(m_page->find(u"Refresh"_s));
        m_session->history->isReachable = true;
        m_page->click(u"Refresh"_s);
        QTRY_COMPARE(newestVisible(), 49);
    }

    // The request is repeated even if the user doesn't scroll.
    void olderMessagesAreRequestedAgainAfterAFailure_data()
    {
        QTest::addColumn<bool>("isReconnected");
        QTest::newRow("soon") << false;
        QTest::newRow("with the next connection") << true;
    }

    void olderMessagesAreRequestedAgainAfterAFailure()
    {
        QFETCH(bool, isReconnected);
        const auto clock = std::make_shared<FakeClock>();
        m_session.reset();
        services().substitute<Clock>(clock);
        m_session = std::make_unique<ChatSession>();
        fillHistory(200);
        open();
        QTRY_COMPARE(newestVisible(), 199);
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

    void textsBeforeManyCallsAreFound()
    {
        fillHistory(100);
        for (int i = 30; i < 100; ++i)
            std::visit([](auto& call) { call.text.clear(); }, m_session->history->messages[i]);
        open();
        QTRY_COMPARE(newestVisible(), 29);
    }

    // Only the history service has these texts.
    void textsSentFromAnotherDeviceLeaveNoGap()
    {
        fillHistory(100);
        open();
        QTRY_COMPARE(newestVisible(), 99);
        m_page.reset();
        m_session->disconnect();
        for (int i = 100; i < 140; ++i)
            addToHistory(i);
        m_session->connect();
        receive(140);
        addToHistory(140);
        open();
        QTRY_COMPARE(newestVisible(), 140);
        for (int oldest = 140; oldest > 0;) {
            const QList<int> numbers = visibleMessages().numbers;
            for (qsizetype i = 1; i < numbers.size(); ++i)
                QCOMPARE(numbers[i], numbers[i - 1] + 1);
            oldest = numbers.first();
            if (scroll(-400) == 0)
                QTest::qWait(10);
        }
    }

    void messagesAreMarkedReadOnlyWhileVisible()
    {
        fillHistory(10);
        open();
        QTRY_COMPARE(newestVisible(), 9);
        QTRY_COMPARE(sentMark(), message(8).messageId); // the last message from Jan

        m_page->root()->setVisible(false); // another page covers the chat
        receive(10);
        m_session->settle();
        QCOMPARE(sentMark(), message(8).messageId);
        m_session->open->lookAt(std::nullopt); // a dialog covers the chat
        m_page->root()->setVisible(true);
        m_session->settle();
        QCOMPARE(sentMark(), message(8).messageId);
        m_session->open->lookAt(jan);
        QTRY_COMPARE(sentMark(), message(10).messageId);
        QCOMPARE(await(isIncomingMessageRead(m_session->database, message(10).messageId)), true);
    }

    void aLongMessageIsMarkedReadWhenMuchOfItIsVisible()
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
        // The view shows less than 40 % of the long message, and not yet its end.
        QCOMPARE(sentMark(), message(19).messageId);
        for (int i = 0; i < 5; ++i)
            scroll(500);
        QTRY_VERIFY(sentMark() >= longOne.messageId);
    }

private:
    QString written() const
    {
        return m_list->window()->activeFocusItem()->property("text").toString();
    }
};

QTEST_MAIN(ChatPageTest)
#include "chat_page_test.moc"
