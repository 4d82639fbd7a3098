#include "core/di/registration_helper.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/chat_session.h"
#include "fakes/fake_clock.h"
#include "fakes/memory_stores.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/conversation_calls.h"
#include "feature/conversations/domain/search/conversation_search_runner.h"
#include "feature/conversations/presentation/search/conversation_search_cubit.h"
#include "view_under_test.h"

using namespace Qt::StringLiterals;

// The search panel above the conversation list.
class ConversationSearchTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        services().substitute<Clock>(m_clock);
        m_session.emplace();
        RegistrationHelper helper(services(), Environment::test);
        helper.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        helper.registerLazySingleton<LastConversationDao>();
        helper.registerLazySingleton<ConversationList>();
        helper.registerLazySingleton<ConversationCalls>();
        helper.registerLazySingleton<ConferenceInfoLocalRepository>();
        helper.registerLazySingleton<ConversationSearchState>();
        helper.registerLazySingleton<ConversationSearchRunner>();
        registerL10n(helper);
        m_runner = services().resolve<ConversationSearchRunner>();
    }

    void cleanup()
    {
        for (const auto& search : searches())
            search.reply.completeOnce(NoReplyFailure());
        m_runner.reset();
        m_session.reset();
    }

    void theSearchTextIsSentExactlyAsTyped()
    {
        ViewUnderTest view(m_view);
        QVERIFY(view.isShown());
        search(view, u"a  "_s); // too short, because spaces at the ends don't count
        QCOMPARE(searches().size(), 0);
        QTest::keyClick(view.root()->window(), Qt::Key_Escape);
        search(view, u" C++ & 50%"_s);
        QCOMPARE(searches().size(), 1);
        QCOMPARE(searches()[0].text, u" C++ & 50%"_s);
        QCOMPARE(searches()[0].timespan.begin, m_clock->now().addDays(-90));
        QVERIFY(!searches()[0].timespan.end);
        QVERIFY(view.find(u"Selected messages (0)"_s));

        searches()[0].reply.completeOnce(hits(4));
        QTRY_VERIFY(view.find(u"Selected messages (4)"_s));
        QTRY_VERIFY(view.find(u"67890"_s));
        type(view, u"x"_s);
        QVERIFY(view.find(u"67890"_s)); // the results stay until the new text is submitted
        QCOMPARE(searches().size(), 1);
    }

    void aFailedSearchCanBeTriedAgain()
    {
        ViewUnderTest view(m_view);
        QVERIFY(view.isShown());
        search(view, u"kon"_s);
        searches()[0].reply.completeOnce(HttpStatusFailure(500));
        QTRY_VERIFY(view.find(u"Something went wrong, try again."_s));
        QTest::keyClick(view.root()->window(), Qt::Key_Return);
        QCOMPARE(searches().size(), 2);
        searches()[1].reply.completeOnce(hits(0));
        QTRY_VERIFY(view.find(u"Not found."_s));
        QTest::keyClick(view.root()->window(), Qt::Key_Escape);
        QTRY_VERIFY(view.find(u"All messages"_s));
        QTRY_VERIFY(!view.find(u"Not found."_s));
    }

    void onlyTheLatestSearchCounts()
    {
        ViewUnderTest view(m_view);
        QVERIFY(view.isShown());
        search(view, u"kon"_s);
        search(view, u"iec"_s);
        QCOMPARE(searches()[1].text, u"koniec"_s);
        searches()[1].reply.completeOnce(hits(2));
        searches()[0].reply.completeOnce(hits(3));
        QTRY_VERIFY(view.find(u"Selected messages (2)"_s));

        // A new window shows the existing results without a new request.
        ViewUnderTest next(m_view);
        QVERIFY(next.isShown());
        QVERIFY(next.find(u"koniec"_s));
        QVERIFY(next.find(u"Selected messages (2)"_s));
        QCOMPARE(searches().size(), 2);
    }

    void theResultsOfANewSearchStartAtTheTop()
    {
        ViewUnderTest view(m_view);
        QVERIFY(view.isShown());
        search(view, u"kon"_s);
        searches()[0].reply.completeOnce(hits(100));
        const auto hitList = [&] {
            QQuickItem* item = view.find(u"67890"_s);
            while (item && !item->inherits("QQuickListView"))
                item = item->parentItem();
            return item;
        };
        QTRY_VERIFY(hitList());
        const auto distance = [&] {
            return hitList()->property("contentY").toReal()
                - hitList()->property("originY").toReal();
        };
        hitList()->setProperty("contentY", 3000);
        view.rest();
        QVERIFY(distance() > 2000);
        search(view, u"iec"_s);
        searches()[1].reply.completeOnce(hits(100));
        QTRY_VERIFY(hitList());
        view.rest();
        QCOMPARE(distance(), 0);
    }

    void aDoubleClickOpensTheFilters()
    {
        ViewUnderTest view(m_view);
        QVERIFY(view.isShown());
        QVERIFY(!view.find(u"Remove filters"_s));
        view.click(u"All messages"_s);
        view.click(u"All messages"_s);
        QTest::qWait(400); // duration of the opening animation
        QVERIFY(view.find(u"Remove filters"_s));
        view.click(u"All messages"_s);
        QTRY_VERIFY(!view.find(u"Remove filters"_s));
    }

    void theIndexIsRequestedOnceInFiveMinutes()
    {
        ViewUnderTest view(m_view);
        QVERIFY(view.isShown());
        const auto visitField = [&] {
            view.click(u"Search conversation"_s);
            view.click(u"Conversations"_s);
            QTest::keyClick(view.root()->window(), Qt::Key_Tab);
        };
        visitField();
        m_clock->advance(std::chrono::seconds(200));
        visitField();
        QCOMPARE(m_session->history->indexRequests, 1);
        ConversationSearchCubit other; // a page that is opened again has a new cubit
        other.initConversationSearch();
        other.requestInitIndexThrottled();
        QCOMPARE(m_session->history->indexRequests, 1);
        m_clock->advance(std::chrono::seconds(100));
        visitField();
        QCOMPARE(m_session->history->indexRequests, 2);
    }

private:
    std::vector<FakeHistoryService::Search>& searches() { return m_session->history->searches; }

    static void type(const ViewUnderTest& view, const QString& text)
    {
        for (const QChar letter : text)
            QTest::sendKeyEvent(QTest::Click, view.root()->window(), Qt::Key_unknown, letter, {});
    }

    static void search(ViewUnderTest& view, const QString& text)
    {
        if (view.find(u"Search conversation"_s))
            view.click(u"Search conversation"_s);
        type(view, text);
        QTest::keyClick(view.root()->window(), Qt::Key_Return);
    }

    static QList<MessageSearchHit> hits(int count)
    {
        QList<MessageSearchHit> found;
        for (int i = 0; i < count; ++i) {
            found.append({.interlocutor = {u"67890"_s, InterlocutorType::user},
                .conversationId = u"c"_s,
                .messageId = QString::number(i),
                .senderId = u"12345"_s,
                .sentTime = QDateTime::fromSecsSinceEpoch(1000 - i),
                .content = u"Koniec"_s});
        }
        return found;
    }

    const QUrl m_view{u"qrc:/ListUnderTest.qml"_s};
    const std::shared_ptr<FakeClock> m_clock = std::make_shared<FakeClock>();
    std::optional<ChatSession> m_session;
    std::shared_ptr<ConversationSearchRunner> m_runner;
};

QTEST_MAIN(ConversationSearchTest)
#include "conversation_search_test.moc"
