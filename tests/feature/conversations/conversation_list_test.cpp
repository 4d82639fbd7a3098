/*
 * Tests the list of conversations from stored messages and server replies up to its visible rows,
 * together with calls, removals and the members of groups. Messages are stored through the
 * repository or listed by a fake history service, while logins and packets come from a fake
 * client. The tests then look at the rendered rows, the stored data or the number of requests.
 * Requests for chat histories stay open until a test completes them, which shows how many run at
 * the same time.
 */
#include "core/async/race.h"
#include "core/di/registration_helper.h"
#include "core/messaging/live_connection.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_history_service.h"
#include "fakes/fake_qv_client.h"
#include "fakes/memory_stores.h"
#include "fakes/numbers_as_names.h"
#include "fakes/settle.h"
#include "fakes/stored_messages.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/conversation_list.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/domain/search/conversation_search_state.h"
#include "feature/conversations/infrastructure/conference_service.h"
#include "feature/conversations/presentation/conversation_row.h"
#include "view_under_test.h"

#include <deque>

using namespace Qt::StringLiterals;

namespace {

// A history service whose replies the test sets.
struct FakeHistory : FakeHistoryService {
    Task<ApiResult<LastConversationList>> fetchRemoteLastConversations() override
    {
        ++fetches;
        co_return listed;
    }
    // The two removals have separate results, so one can succeed while the other fails. A default
    // result is a success.
    Task<ApiResult<>> removeLastConversationEntry(Interlocutor) override { co_return entryReply; }
    Task<ApiResult<>> removeConversationHistory(Interlocutor) override { co_return historyReply; }

    LastConversationList listed;
    ApiResult<> entryReply;
    ApiResult<> historyReply;
    int fetches = 0;
};

// Passes the calls on through the value of the base class, so the rows receive them as they would
// receive real ones.
struct GivenCalls : ConversationCalls {
    void set(const Calls& calls) const { m_running.set(calls); }
};

// Each refreshNewest() waits until the test completes its entry in `replies`.
struct SlowChatHistory : ChatHistory {
    bool isFollowed(const Interlocutor&) const override { return false; }
    Task<ApiResult<>> refreshNewest(Interlocutor interlocutor) override
    {
        requested.append(interlocutor.id);
        co_return co_await replies.emplace_back();
    }
    Task<ApiResult<bool>> fetchOlder(Interlocutor) override { co_return false; }
    Task<ApiResult<>> fetchSince(Interlocutor, QString, QDateTime) override
    {
        co_return ApiResult<>();
    }
    Task<bool> extendWith(Interlocutor, LastMessagesResult) override { co_return true; }

    // Both lists grow together, so the request at an index is answered by the promise at the same
    // index.
    QStringList requested;
    // A deque leaves its elements in place when another is added at the end, so the promise that
    // an earlier request waits for doesn't move.
    std::deque<Promise<ApiResult<>>> replies;
};

} // namespace

class ConversationListTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_client = std::make_shared<FakeQVClient>();
        // The same user is registered as SignedInUser below and given to the repository, so all
        // parts agree on whose conversations these are.
        m_client->set(SignedInUser{7});
        m_remote = std::make_shared<FakeHistory>();
        m_calls = std::make_shared<GivenCalls>();
        m_histories = std::make_shared<SlowChatHistory>();
        m_clock = std::make_shared<FakeClock>();
        m_database = await(LocalDatabase::open({}, {}));
        m_messages = std::make_shared<MessageRepository>(m_database, u"7"_s);
        RegistrationHelper helper(services(), Environment::test);
        registerAs<QVClient>(helper, m_client);
        registerAs(helper, std::make_shared<SignedInUser>(7));
        registerAs<Clock>(helper, m_clock);
        registerAs<LocalDatabase>(helper, m_database);
        registerAs<ConversationHistoryRepository>(helper, m_remote);
        registerAs<ChatHistory>(helper, m_histories);
        registerAs(helper, std::make_shared<LiveConnection>(m_client->live));
        helper.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        helper.registerLazySingleton<LastConversationDao>();
        helper.registerLazySingleton<ConversationList>();
        registerAs<ConversationCalls>(helper, m_calls);
        helper.registerLazySingleton<ConversationSearchState>();
        helper.registerLazySingleton<ConferenceInfoLocalRepository>();
        helper.registerLazySingleton<ServerClock>();
        helper.registerLazySingleton<ConferenceService>();
        helper.registerLazySingleton<InterlocutorProfiles, NumbersAsNames>();
        registerL10n(helper);
    }

    void cleanup() { services().clear(); }

    void aCallIsShownInItsRow()
    {
        const Interlocutor caller{u"100"_s, InterlocutorType::user};
        receive(caller.id, 1000, u"Hej"_s);
        ViewUnderTest view(listView);
        QVERIFY(view.isShown());
        QTRY_COMPARE(titles(listOf(view)), QStringList{caller.id});
        m_calls->set({{caller, ConversationCall::callAvailable}});
        QTRY_VERIFY(view.find(u"100 invites you to a video call"_s));
        // The invitation is already visible, so the row is up to date and this needs no polling.
        // Leaving is offered only to somebody who is in the call.
        QVERIFY(!view.find(u"Leave the call"_s));
        m_calls->set({{caller, ConversationCall::inThisCall}});
        QTRY_VERIFY(view.find(u"Leave the call"_s));
        m_calls->set({});
        QTRY_VERIFY(!view.find(u"Video call in progress"_s));
    }

    // Without this request, the list would miss a message that was written on another device within
    // the same second.
    void eachConnectionFetchesTheHistoryOnce()
    {
        receive(u"100"_s, 1000, u"Hej"_s);
        ViewUnderTest view(listView);
        QVERIFY(view.isShown());
        QTRY_COMPARE(titles(listOf(view)), QStringList{u"100"_s});
        QCOMPARE(m_histories->requested, QStringList());
        // The second round logs in again after a lost connection, which must add exactly one
        // request.
        for (const int count : {1, 2}) {
            m_client->set(QVAuthState::authenticated);
            QTRY_COMPARE(m_histories->requested.size(), count);
            // Gives a superfluous request the time to appear. Without this, the second comparison
            // would only repeat the first.
            settle(*m_database);
            QCOMPARE(m_histories->requested.size(), count);
            m_client->set(QVConnectionState::disconnected);
            // A message that arrives without a connection changes the row, but must not start a
            // request. Its time is later than that of the message before, 1001 and then 1002.
            receive(u"100"_s, 1000 + count, u"Text"_s);
            settle(*m_database);
            QCOMPARE(m_histories->requested.size(), count);
        }
        // Ends the requests that still wait, so that none is left suspended when the services are
        // cleared.
        for (const auto& reply : m_histories->replies)
            reply.completeOnce({});
    }

    void aNewTextMovesOnlyItsOwnRow()
    {
        // The times fall from 1000 to 941, so 100 is the first row and 159 the last.
        for (int i = 0; i < 60; ++i)
            receive(QString::number(100 + i), 1000 - i, u"Text %1"_s.arg(i));
        ViewUnderTest view(listView);
        QVERIFY(view.isShown());
        QQuickItem* list = listOf(view);
        // The view creates rows only around its visible part, so `count` has to be used for the
        // whole list, while titles() returns just what can be seen.
        QTRY_COMPARE(list->property("count").toInt(), 60);
        QTRY_COMPARE(titles(list).value(0), u"100"_s);

        // If the list is at the top, new messages are visible at once.
        receive(u"150"_s, 2000, u"Hej"_s);
        QTRY_COMPARE(titles(list).value(0), u"150"_s);
        QVERIFY(titles(list).value(1) == u"100"_s);

        // If the user has scrolled down, the visible rows stay in place.
        list->setProperty("contentY", list->property("originY").toDouble() + 2000);
        QTRY_VERIFY(!titles(list).isEmpty());
        const QStringList before = titles(list);
        // One message moves an existing conversation and the other adds one, so the count rises
        // from 60 to 61. As the new conversation is stored last, that count also shows that the
        // first message was handled.
        receive(u"155"_s, 3000, u"Hej"_s);
        receive(u"new"_s, 3001, u"Hej"_s);
        QTRY_COMPARE(list->property("count").toInt(), 61);
        view.rest();
        QCOMPARE(titles(list), before);

        // The visible rows also stay in place when the focused row moves to the top.
        const QString current = before[2];
        QTest::keyClick(list->window(), Qt::Key_Home);
        // Home has left the earlier position, so the row is looked for by its id, one step at a
        // time from the top.
        while (list->property("currentItem")
                   .value<QQuickItem*>()
                   ->property("item")
                   .value<ConversationRow>()
                   .id()
            != current)
            QTest::keyClick(list->window(), Qt::Key_Down);
        QTRY_VERIFY(titles(list).contains(current));
        // These rows must keep their places when the focused one leaves the visible part.
        QStringList others = titles(list);
        QVERIFY(others.removeOne(current));
        receive(current, 4000, u"Hej"_s);
        QTRY_VERIFY(!titles(list).contains(current));
        view.rest();
        // A further row may move in at the bottom to fill the gap, so only the first titles are
        // compared.
        QCOMPARE(titles(list).first(others.size()), others);
    }

    void everyLoginFetchesTheListAgain()
    {
        // The subscription is held until the end of the test, so that the handler stays connected
        // through all logins.
        const Subscription handler = services().build<FetchConversationsOnUserChangeUseCase>()();
        QCOMPARE(m_remote->fetches, 0);
        m_client->set(QVAuthState::authenticated);
        QTRY_COMPARE(m_remote->fetches, 1);
        // The first fetch has to be finished here, so that the second login is tested without one
        // running.
        QTRY_VERIFY(services().resolve<ConversationList>()->isFetched.value());
        m_client->set(QVAuthState::unknown);
        m_client->set(QVAuthState::authenticated);
        // Waits only until the second fetch has started. The next login may therefore come before
        // its end, and must still lead to a third fetch.
        QTRY_COMPARE(m_remote->fetches, 2);
        m_client->set(QVAuthState::unknown);
        m_client->set(QVAuthState::authenticated); // while a fetch is running
        QTRY_COMPARE(m_remote->fetches, 3);
    }

    void onlyVisibleRowsFetchTheirHistoriesFourAtATime()
    {
        for (int i = 0; i < 60; ++i) {
            // The server's list begins with the newest conversation, so the rows show 100, 101,
            // 102 and so on from the top.
            m_remote->listed.append(
                {QString::number(i), {QString::number(100 + i), InterlocutorType::user},
                    QDateTime::fromSecsSinceEpoch(1000 - i)});
        }
        // The list is loaded before its view, as when the user returns to it.
        const auto list = services().resolve<ConversationList>();
        m_client->set(QVAuthState::authenticated);
        await(list->fetchLastConversations());
        QTRY_VERIFY(list->conversations.value() && list->conversations.value()->size() == 60);
        ViewUnderTest view(listView);
        QVERIFY(view.isShown());
        // The rows ask from top to bottom, and the fifth request has to wait until one of these
        // four is answered.
        QTRY_COMPARE(m_histories->requested, (QStringList{u"100"_s, u"101"_s, u"102"_s, u"103"_s}));
        // Any finished request makes room, not just the first one: the reply for 101 lets a fifth
        // request start.
        m_histories->replies[1].completeOnce({});
        QTRY_COMPARE(m_histories->requested.size(), 5);
        // Each reply can start another request, which adds to `replies` during the loop. The size
        // is read again in each round, so these are reached too, while iterators would become
        // invalid. Entry 1 is completed a second time here, which completeOnce() has to accept.
        for (size_t i = 0; i < m_histories->replies.size(); ++i)
            m_histories->replies[i].completeOnce({});
        view.rest();
        // Far fewer than 60 requests show that rows outside the visible part ask for nothing.
        // removeDuplicates() returns how many entries it removed, so 0 means that no history was
        // requested twice.
        QVERIFY(m_histories->requested.size() < 20);
        QCOMPARE(m_histories->requested.removeDuplicates(), 0);
    }

    void chatsCanBeOpenedAndRemovedWithTheKeyboard()
    {
        for (int i = 0; i < 30; ++i)
            receive(QString::number(100 + i), 1000 - i, u"Text"_s);
        ViewUnderTest view(listView);
        QVERIFY(view.isShown());
        QQuickItem* list = listOf(view);
        QTRY_COMPARE(list->property("count").toInt(), 30);
        // The page under test stores the last requested interlocutor in a property of its root
        // item, where it is read by name.
        const auto requested = [&](const char* what) {
            return view.root()->property(what).value<Interlocutor>().id;
        };
        const auto press = [&](Qt::Key key) { QTest::keyClick(list->window(), key); };

        // The focus can be on the list itself or on an item within one of its rows.
        const auto isInList = [&] {
            const QQuickItem* item = list->window()->activeFocusItem();
            return item == list || list->isAncestorOf(item);
        };
        // Other items may take the focus first, so Tab is pressed until the list has it. The limit
        // ends the loop if the list can't be reached.
        for (int i = 0; i < 5 && !isInList(); ++i)
            press(Qt::Key_Tab);
        QVERIFY(isInList());
        // The rows are 100 to 129, so End leads to 129 and Up to 128.
        press(Qt::Key_End);
        press(Qt::Key_Up);
        press(Qt::Key_Return);
        QCOMPARE(requested("openedChat"), u"128"_s);
        press(Qt::Key_Home);
        press(Qt::Key_Delete);
        QCOMPARE(requested("requestedRemoval"), u"100"_s);
    }

    // A removal takes two requests, one for the entry in the list and one for the history. If only
    // the first succeeds, the conversation has to stay here so that the user can try again.
    void aFailedRemovalCanBeContinued()
    {
        receive(u"100"_s, 1000, u"Text"_s);
        const Interlocutor jan{u"100"_s, InterlocutorType::user};
        ViewUnderTest view(QUrl(u"qrc:/qt/qml/Orvo/Conversations/RemoveConversationDialog.qml"_s),
            {{u"interlocutor"_s, QVariant::fromValue(jan)}});
        QVERIFY(view.isShown());
        const auto stored = services().resolve<LastConversationDao>();

        m_remote->historyReply = HttpStatusFailure(500);
        view.click(u"Yes, remove"_s);
        QTRY_VERIFY(view.find(u"Something went wrong, try again."_s));
        // The server lists no conversations.
        await(services().resolve<ConversationList>()->fetchLastConversations());
        // The conversation is kept although the server no longer lists it, because its removal has
        // begun but isn't finished. Otherwise a fetch would take away the chance to repeat it.
        QCOMPARE(await(stored->readLocalLastConversations()).size(), 1);

        m_remote->entryReply = HttpStatusFailure(404); // the first attempt has removed the entry
        m_remote->historyReply = {};
        // The 404 for the entry doesn't stop this attempt. It goes on to the history, and after
        // that the conversation and its messages are deleted here.
        view.click(u"Yes, remove"_s);
        QTRY_COMPARE(await(stored->readLocalLastConversations()).size(), 0);
        QCOMPARE(await(loadStoredMessages(m_database, jan)).size(), 0u);
    }

    // After a refused removal, the conversation still disappears here if another device removes it.
    void aRefusedRemovalIsForgotten()
    {
        const Interlocutor jan{u"100"_s, InterlocutorType::user};
        const auto stored = services().resolve<LastConversationDao>();
        const auto list = services().resolve<ConversationList>();
        // Either failure concerns the first request, so nothing was removed on the server: the
        // request wasn't sent at all, or it was refused.
        for (const ApiFailure& failure :
            {ApiFailure(NotSentFailure()), ApiFailure(HttpStatusFailure(403))}) {
            // The round before ended with the conversation gone, so each round has to store it
            // again.
            receive(u"100"_s, 1000, u"Text"_s);
            m_remote->entryReply = failure;
            QVERIFY(!await(services().build<RemoveConversationUseCase>()(jan)));
            QCOMPARE(await(stored->readLocalLastConversations()).size(), 1);
            // Nothing is left to be continued, so the conversation isn't protected as after a
            // half-finished removal, and the fetched list decides.
            await(list->fetchLastConversations()); // the server lists nothing
            QCOMPARE(await(stored->readLocalLastConversations()).size(), 0);
        }
    }

    void aRemovalThatCannotBeStoredShowsAnError()
    {
        const Interlocutor jan{u"100"_s, InterlocutorType::user};
        ViewUnderTest view(QUrl(u"qrc:/qt/qml/Orvo/Conversations/RemoveConversationDialog.qml"_s),
            {{u"interlocutor"_s, QVariant::fromValue(jan)}});
        QVERIFY(view.isShown());
        // The server accepts both requests by default, so the error can come only from the local
        // deletion, which fails without an open database.
        await(m_database->close());
        view.click(u"Yes, remove"_s);
        QTRY_VERIFY(view.find(u"Something went wrong, try again."_s));
    }

    void aNewGroupIsListedBeforeItsFirstMessage()
    {
        // The variable isn't used again. The service is resolved here because it has to exist
        // before the client receives the packet about the group.
        const auto service = services().resolve<ConferenceService>();
        m_client->set(QVAuthState::authenticated);
        m_client->receive(QVServerConferenceCreatedMessage{.conferenceId = u"1a2b"_s});
        ViewUnderTest view(listView);
        QVERIFY(view.isShown());
        QTRY_COMPARE(titles(listOf(view)), QStringList{u"1a2b"_s});
        QTRY_COMPARE(m_histories->requested.size(), 1); // the group may already have messages
        m_histories->replies.back().completeOnce({});

        // The server has no entry for the group. As there is nothing left to remove, this counts
        // as a success and the local entry is deleted.
        m_remote->entryReply = HttpStatusFailure(404);
        const Interlocutor group{u"1a2b"_s, InterlocutorType::conference};
        QVERIFY(await(services().build<RemoveConversationUseCase>()(group)));
        const auto stored = services().resolve<LastConversationDao>();
        QVERIFY(await(stored->readLocalLastConversations()).isEmpty());
    }

    void membershipChangesOfAGroupCauseOneRequest()
    {
        const auto conferences = services().resolve<ConferenceInfoLocalRepository>();
        const auto service = services().resolve<ConferenceService>();
        const auto info = [](const QList<UserAndPrivilegesEntry>& users) {
            return QVServerConferenceInfoMessage{.conferenceId = 0x1A2B, .users = users};
        };
        // The packet has the id as a number, while the repository uses its lower-case hexadecimal
        // form, "1a2b".
        m_client->receive(info({{7, {ConferencePrivilege::admin}}, {8, {}}, {9, {}}}));
        const auto members = [&] {
            QList<quint32> numbers;
            for (const auto& member : await(conferences->getConferenceInfoById(u"1a2b"_s))
                     .value_or(ConferenceInfo())
                     .members)
                numbers.append(member.userId);
            return numbers;
        };
        // The signed-in user, 7, isn't stored as a member.
        QCOMPARE(members(), (QList<quint32>{8, 9}));

        // Two of the three packets concern the same group. The requests are held back for a moment
        // and merged by group, so two are sent after a second, not three.
        for (const quint64 group : {0x1A2B, 0x1A2C, 0x1A2B})
            m_client->receive(QVServerConferenceMembershipMessage{.conferenceId = group});
        m_clock->advance(std::chrono::seconds(1));
        QCOMPARE(m_client->sent.size(), 2u);
        // The new list replaces the old one, so 8 is gone. Both 7 and 9 are admins, and
        // hasSeveralAdmins is true although 7 is missing from the stored members, so it has to
        // count the signed-in user as well.
        m_client->receive(
            info({{7, {ConferencePrivilege::admin}}, {9, {ConferencePrivilege::admin}}}));
        QCOMPARE(members(), QList<quint32>{9});
        QVERIFY(await(conferences->getConferenceInfoById(u"1a2b"_s))->hasSeveralAdmins);
    }

private:
    static inline const QUrl listView{u"qrc:/ListUnderTest.qml"_s};

    template <class T>
    static void registerAs(RegistrationHelper& helper, std::shared_ptr<T> object)
    {
        helper.registerLazySingleton<T>([object](ServiceContainer&) { return object; });
    }

    // Each sender has one conversation, which has the sender's id. The message id grows with the
    // time: second 1000 gives 0x1000 + 1000 = 5096, or "13e8". Messages with the same second would
    // share an id.
    void receive(const QString& sender, int second, const QString& text) const
    {
        const ChatMessage message{.interlocutor = {sender, InterlocutorType::user},
            .text = text,
            .conversationId = sender,
            .messageId = QString::number(0x1000 + second, 16),
            .timestamp = QDateTime::fromSecsSinceEpoch(second)};
        await(m_messages->storeArrivedMessages({IncomingChatMessage{message, sender}}));
    }

    // Compares the class by name, because QQuickListView is declared only in a private header of
    // Qt. Returns null if the view contains no list.
    static QQuickItem* listOf(const ViewUnderTest& view)
    {
        for (auto* item : view.root()->findChildren<QQuickItem*>()) {
            if (item->inherits("QQuickListView"))
                return item;
        }
        return nullptr;
    }

    // The titles of the visible rows, from top to bottom.
    static QStringList titles(QQuickItem* list)
    {
        // childItems() isn't sorted by position, so the map puts the rows in order by their
        // distance from the top.
        std::map<double, QString> rows;
        const auto* content = list->property("contentItem").value<QQuickItem*>();
        for (const QQuickItem* row : content->childItems()) {
            // The position within the content becomes one relative to the visible part. A row at y
            // 2100 is at 100 if contentY is 2000.
            const double y = row->y() - list->property("contentY").toDouble();
            const QVariant item = row->property("item");
            // Children without an `item` property aren't rows. A row that is cut off at the top is
            // left out, while one that is cut off at the bottom still counts.
            if (row->isVisible() && item.isValid() && y >= 0 && y < list->height())
                rows[y] = item.value<ConversationRow>().title();
        }
        QStringList found;
        for (const auto& [y, title] : rows)
            found.append(title);
        return found;
    }

    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<FakeHistory> m_remote;
    std::shared_ptr<GivenCalls> m_calls;
    std::shared_ptr<SlowChatHistory> m_histories;
    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageRepository> m_messages;
};

QTEST_MAIN(ConversationListTest)
#include "conversation_list_test.moc"
