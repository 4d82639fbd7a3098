/*
 * Tests how conversations are filtered by read state, contact and range of days, both through the
 * cubits and through the rendered filter panel. Each test starts from four stored conversations,
 * changes the filter, and then reads the filter or the results from the one shared
 * ConversationSearchState. The history service, the contact search and the clock are fakes, so a
 * test decides what a request returns and when a delay ends. Results arrive asynchronously, which
 * is why they are mostly polled with the QTRY macros and not compared at once.
 */
#include "core/di/registration_helper.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_history_service.h"
#include "fakes/fake_qv_client.h"
#include "fakes/memory_stores.h"
#include "fakes/numbers_as_names.h"
#include "fakes/settle.h"
#include "feature/conversations/domain/message_repository.h"
#include "feature/conversations/domain/search/contact_search.h"
#include "feature/conversations/domain/search/conversation_search_runner.h"
#include "feature/conversations/presentation/filters/conversation_filter_cubit.h"
#include "feature/conversations/presentation/filters/conversation_filter_panel_cubit.h"
#include "view_under_test.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;
using Status = ConversationSearchResults::Status;

namespace {

const QString anna = u"100"_s;
const QString jan = u"200"_s;
const QString annasGroup = u"a1"_s;
const QString jansGroup = u"a2"_s;

struct FakeHistory : FakeHistoryService {
    // Copies `summaries` before waiting, so a delayed reply still holds what was known when the
    // request was made. A test can replace `summaries` in the meantime, and only a later request
    // returns the new value.
    Task<ApiResult<QList<ConversationSummary>>> fetchConversationSummaries(
        HistoryTimespan timespan) override
    {
        requested.append(timespan);
        const auto known = summaries;
        // Without a promise, the reply comes at once. Later requests wait for the same promise and
        // pass straight through once it is completed.
        if (reply)
            co_await *reply;
        co_return known;
    }
    // Ignores the text and the timespan, so any narrowing of the hits that a test sees was done by
    // the code under test.
    Task<ApiResult<QList<MessageSearchHit>>> searchMessages(QString, HistoryTimespan) override
    {
        co_return hits;
    }

    QList<HistoryTimespan> requested;
    ApiResult<QList<ConversationSummary>> summaries;
    std::optional<Promise<bool>> reply; // delays the reply
    ApiResult<QList<MessageSearchHit>> hits;
};

// Answers each search with the same two contacts, whatever the text is, and records the text. The
// listener is called before follow() returns, and the subscription is empty because no update
// follows.
struct TwoContacts : ContactSearch {
    Subscription follow(
        const QString& text, std::function<void(const QList<FoundContact>&)> listener) override
    {
        requested.append(text);
        listener({{{anna, InterlocutorType::user}, u"Anna"_s},
            {{jansGroup, InterlocutorType::conference}, u"Annual report"_s}});
        return {};
    }

    QStringList requested;
};

} // namespace

class ConversationFilterTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        // The pattern matches any single character, so a warning with any text makes the running
        // test fail.
        QTest::failOnWarning(QRegularExpression(u"."_s));
        m_history = std::make_shared<FakeHistory>();
        m_contacts = std::make_shared<TwoContacts>();
        m_clock = std::make_shared<FakeClock>();
        m_database = await(LocalDatabase::open({}, {}));
        m_messages = std::make_shared<MessageRepository>(m_database, u"7"_s);
        RegistrationHelper helper(services(), Environment::test);
        registerAs(helper, std::make_shared<SignedInUser>(7));
        // The explicit template argument registers the fake under its base type. Without it, T
        // would be deduced as FakeClock, and the object would be registered as that instead.
        registerAs<Clock>(helper, m_clock);
        registerAs<LocalDatabase>(helper, m_database);
        registerAs<ConversationHistoryRepository>(helper, m_history);
        registerAs<ContactSearch>(helper, m_contacts);
        helper.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
        helper.registerLazySingleton<LastConversationDao>();
        helper.registerLazySingleton<ConversationList>();
        helper.registerLazySingleton<ConferenceInfoLocalRepository>();
        helper.registerLazySingleton<ConversationSearchState>();
        helper.registerLazySingleton<ConversationSearchRunner>();
        helper.registerLazySingleton<InterlocutorProfiles, NumbersAsNames>();
        registerL10n(helper);
        m_search = services().resolve<ConversationSearchState>();
        // The returned pointer isn't needed. The registration is lazy, so the runner has to be
        // resolved once to exist before a test sets a filter.
        services().resolve<ConversationSearchRunner>();

        // A filter for a contact also matches the groups with that member. 100 belongs only to the
        // first group, so a filter for her yields that group and her own chat, but not the second
        // group.
        await(services().resolve<ConferenceInfoLocalRepository>()->saveConferenceInfo(
            {.conferenceId = annasGroup, .members = {{7}, {100}, {200}}}));
        await(services().resolve<ConferenceInfoLocalRepository>()->saveConferenceInfo(
            {.conferenceId = jansGroup, .members = {{7}, {200}}}));
        // The days ascend, so the order with the newest first is jansGroup, annasGroup, jan, anna.
        // Only the message in annasGroup is read, so a filter for unread conversations leaves out
        // just that one.
        receive({anna, InterlocutorType::user}, u"c1"_s, day(1));
        receive({jan, InterlocutorType::user}, u"c2"_s, day(2));
        receive({annasGroup, InterlocutorType::conference}, u"c3"_s, day(3), true);
        receive({jansGroup, InterlocutorType::conference}, u"c4"_s, day(4));
        const auto list = services().resolve<ConversationList>();
        // The stored messages reach the list with a delay. Without this wait, a test could set its
        // filter while some of the four conversations are still missing.
        QTRY_VERIFY(list->conversations.value() && list->conversations.value()->size() == 4);
    }

    void cleanup()
    {
        // Drops the reference held here first, so that it doesn't keep the search state alive
        // after the container has been cleared.
        m_search.reset();
        services().clear();
    }

    // An option counts as a change only if it has a value. The option for unread conversations is
    // complete by itself, while those for a contact and a timespan need a further choice.
    void optionsWithoutAValueDontChangeTheFilter()
    {
        ConversationFilterPanelCubit panel;
        panel.setOnlyUnreadOption(true);
        QVERIFY(panel.state().isFilterChanged());
        // Applying makes the current choice the one that later changes are compared with. The
        // panel then counts as unchanged although its option is still on.
        panel.applyConversationFilter();
        QVERIFY(!panel.state().isFilterChanged());

        ConversationFilterPanelCubit next; // a page that is opened again has a new cubit
        // The new cubit takes over the applied filter, so it begins with an option but without a
        // change.
        QVERIFY(next.state().hasOption());
        QVERIFY(!next.state().isFilterChanged());
        next.setWithContactOption(true);
        next.setSelectTimespanOption(true);
        QVERIFY(!next.state().isFilterChanged()); // nothing is chosen yet
        // One end of the range is enough for a change. The date stops counting as soon as its
        // option is switched off below.
        next.setToDateText(u"2024-03-05"_s);
        QVERIFY(next.state().isFilterChanged());
        next.setSelectTimespanOption(false);
        QVERIFY(!next.state().isFilterChanged());
        // The contact option has been on since above, so choosing somebody gives it the value it
        // lacked.
        next.chooseFilterContact({anna, InterlocutorType::user});
        QVERIFY(next.state().isFilterChanged());
        // Clearing needs no applyConversationFilter(): the shared filter is inactive right
        // afterwards.
        next.clearConversationFilters();
        QVERIFY(!next.state().hasOption());
        QVERIFY(!m_search->filter.value().isActive());
    }

    // A search begins only after a pause in typing, so the clock has to be advanced by 300 ms
    // before its contacts can be checked.
    void clearingTheFieldKeepsTheFoundContacts()
    {
        ConversationFilterCubit contacts;
        contacts.startContactFilterSearch(u"ann"_s);
        m_clock->advance(std::chrono::milliseconds(300));
        QCOMPARE(contacts.state().contacts.size(), 2);
        contacts.startContactFilterSearch(u"anna"_s);
        // The reset comes before the pause is over, so "anna" is never requested. It empties the
        // text but leaves the two contacts that were found for "ann".
        contacts.resetContactFilterSearch();
        m_clock->advance(std::chrono::milliseconds(300));
        QCOMPARE(m_contacts->requested, QStringList{u"ann"_s});
        QCOMPARE(contacts.state().text, QString());
        QCOMPARE(contacts.state().contacts.size(), 2);
        // Two letters are too few for a search. The fake would have returned two contacts for any
        // text, so the empty list shows that it wasn't asked.
        contacts.startContactFilterSearch(u"an"_s);
        m_clock->advance(std::chrono::milliseconds(300));
        QVERIFY(contacts.state().contacts.isEmpty());
    }

    // The expected ids are listed with the newest conversation first. An empty contact stands for
    // a filter without one.
    void conversationsAreFilteredByReadStateAndContact_data()
    {
        QTest::addColumn<bool>("onlyUnread");
        QTest::addColumn<QString>("contact");
        QTest::addColumn<QStringList>("matching");
        QTest::newRow("unread") << true << QString() << QStringList{jansGroup, jan, anna};
        QTest::newRow("with somebody") << false << anna << QStringList{annasGroup, anna};
        // Both conditions must hold: annasGroup has the contact but is read, while jan and
        // jansGroup are unread but lack the contact. Only the chat with anna remains.
        QTest::newRow("both") << true << anna << QStringList{anna};
        QTest::newRow("a group") << false << jansGroup << QStringList{jansGroup};
    }

    void conversationsAreFilteredByReadStateAndContact()
    {
        QFETCH(bool, onlyUnread);
        QFETCH(QString, contact);
        ConversationFilter filter{.onlyUnread = onlyUnread};
        if (!contact.isEmpty()) {
            // Relies on the ids used in this test: "a2" begins with an "a" and becomes a
            // conference, while "100" becomes a user.
            const bool isGroup = contact.startsWith(u'a');
            filter.contact
                = {contact, isGroup ? InterlocutorType::conference : InterlocutorType::user};
        }
        m_search->setConversationFilter(filter);
        QTRY_COMPARE(shown<ListedConversations>(), matching());

        // The filter also applies to found messages.
        m_history->hits = QList<MessageSearchHit>{{.interlocutor = {anna, InterlocutorType::user},
                                                      .conversationId = u"c1"_s,
                                                      .messageId = u"1"_s},
            {.interlocutor = {annasGroup, InterlocutorType::conference},
                .conversationId = u"c3"_s,
                .messageId = u"2"_s},
            {.interlocutor = {jansGroup, InterlocutorType::conference},
                .conversationId = u"c4"_s,
                .messageId = u"3"_s}};
        // The fake returns the hits as they are at the time of the request, so they have to be set
        // before the text starts the search.
        m_search->setConversationSearchText(u"text"_s);
        QStringList hits = matching();
        // No hit was given for jan, so his id can't be expected. The hits keep the order in which
        // the fake lists them, 100, a1, a2, which is the sorted order. For "unread", a2, 200, 100
        // thus becomes 100, a2.
        hits.removeAll(jan);
        std::ranges::sort(hits);
        QTRY_COMPARE(shown<MessageSearchHits>(), hits);
    }

    void theFilteredListFollowsNewMessages()
    {
        m_search->setConversationFilter({.onlyUnread = true});
        QTRY_COMPARE(shown<ListedConversations>(), (QStringList{jansGroup, jan, anna}));
        // The group was left out because its message was read. An unread one makes it match
        // without setting the filter again, and as the newest it comes first.
        receive({annasGroup, InterlocutorType::conference}, u"c3"_s, day(5));
        QTRY_COMPARE(shown<ListedConversations>(), (QStringList{annasGroup, jansGroup, jan, anna}));
        m_search->resetConversationFilter();
        // Without a filter or a text there are no results at all, which differs from an empty
        // list. The plain QCOMPARE requires this directly after the reset.
        QCOMPARE(m_search->results.value(), std::nullopt);
    }

    void aRangeOfDaysIsFetchedOnce()
    {
        // Four summaries give two results: anna has two conversations but is listed once, and
        // "removed" is dropped because it isn't among the stored conversations.
        m_history->summaries = QList<ConversationSummary>{
            {.interlocutor = {jansGroup, InterlocutorType::conference}, .conversationId = u"c4"_s},
            {.interlocutor = {anna, InterlocutorType::user}, .conversationId = u"c1"_s},
            {.interlocutor = {anna, InterlocutorType::user}, .conversationId = u"c0"_s},
            {.interlocutor = {u"removed"_s, InterlocutorType::user}, .conversationId = u"c9"_s},
        };
        const ConversationFilter may{
            .timespan = DateRangeTimespan{QDate(2024, 5, 1), QDate(2024, 5, 31)}};
        m_search->setConversationFilter(may);
        QTRY_COMPARE(shown<ConversationSummaries>(), (QStringList{jansGroup, anna}));
        QCOMPARE(m_history->requested.size(), 1);
        // The last day counts in full, so the request has to end with its last second and not with
        // its beginning.
        QCOMPARE(m_history->requested[0].end, QDateTime(QDate(2024, 5, 31), QTime(23, 59, 59)));

        // Messages of known conversations or other days cause no new request.
        receive({anna, InterlocutorType::user}, u"c1"_s, day(6));
        // day(40) is 10 June, so this message lies outside the range although its conversation is
        // new.
        receive({jan, InterlocutorType::user}, u"c5"_s, day(40));
        // A count that must not change can't be polled, since the check would pass before a
        // superfluous request is made. Pending work therefore has to finish first.
        settle(*m_database);
        QCOMPARE(m_history->requested.size(), 1);
        // c6 is unknown and 8 May lies within the range, so the fetched summaries are no longer
        // complete.
        receive({anna, InterlocutorType::user}, u"c6"_s, day(7));
        QTRY_COMPARE(m_history->requested.size(), 2);

        m_history->summaries = HttpStatusFailure(500);
        QTest::ignoreMessage(QtCriticalMsg, QRegularExpression(u"can't be listed"_s));
        // Setting an equal filter again repeats the request. That is also how a failed one is
        // retried below, where an empty list counts as found and not as a failure.
        m_search->setConversationFilter(may);
        QTRY_COMPARE(m_search->results.value()->status, Status::failed);
        m_history->summaries = QList<ConversationSummary>();
        m_search->setConversationFilter(may);
        QTRY_COMPARE(m_search->results.value()->status, Status::found);
    }

    void conversationsThatBeginDuringTheRequestAreFetchedToo()
    {
        const Interlocutor someone{jan, InterlocutorType::user};
        m_history->summaries = QList<ConversationSummary>();
        m_history->reply.emplace();
        m_search->setConversationFilter(
            {.timespan = DateRangeTimespan{QDate(2024, 5, 1), QDate(2024, 5, 31)}});
        // The request has to be under way before the message arrives, since it copies the empty
        // list of summaries when it starts.
        QTRY_COMPARE(m_history->requested.size(), 1);

        receive(someone, u"c5"_s, day(8));
        const auto list = services().resolve<ConversationList>();
        QTRY_COMPARE(list->conversations.value()->front().conversationId, u"c5"_s);
        // The open request already holds the empty list, so this summary can come only from a
        // second request. That one doesn't have to wait, as the promise is completed by then.
        m_history->summaries
            = QList<ConversationSummary>{{.interlocutor = someone, .conversationId = u"c5"_s}};
        m_history->reply->completeOnce(true);
        QTRY_COMPARE(shown<ConversationSummaries>(), QStringList{jan});
        QCOMPARE(m_history->requested.size(), 2);
    }

    void editingTheNameClearsTheChosenContact()
    {
        ViewUnderTest view(panel);
        QVERIFY(view.isShown());
        // Stands for a word followed by a pause that is long enough for the search to start.
        const auto type = [&](const QString& text) {
            for (const QChar letter : text)
                QTest::keyClick(view.root()->window(), letter.toLatin1());
            m_clock->advance(std::chrono::milliseconds(300));
        };
        const auto press = [&](Qt::Key key) { QTest::keyClick(view.root()->window(), key); };
        // A chosen contact reaches the shared filter only with a click on "Filter", so the panel
        // is applied before the filter is read. An empty string means that there is no contact.
        const auto chosen = [&] {
            view.click(u"Filter"_s);
            const auto contact = m_search->filter.value().contact;
            return contact ? contact->id : QString();
        };

        view.click(u"with selected contact"_s);
        QTRY_VERIFY(view.find(u"Search contact"_s));
        view.rest();
        view.click(u"Search contact"_s);
        // Two letters open no popup. The third one starts the search with the whole text, so "ann"
        // is the only request.
        type(u"an"_s);
        QVERIFY(!view.findInPopup(u"Anna"_s));
        type(u"n"_s);
        QTRY_VERIFY(view.findInPopup(u"Anna"_s));
        QCOMPARE(m_contacts->requested, QStringList{u"ann"_s});
        press(Qt::Key_Down);
        press(Qt::Key_Return);
        QVERIFY(view.find(anna)); // the test shows ids as names
        QCOMPARE(chosen(), anna);

        view.click(anna);
        // The field then contains "10", which no longer names the chosen contact. The contact is
        // dropped, so the filter neither keeps 100 nor takes 10 as an id.
        press(Qt::Key_Backspace);
        QVERIFY(view.find(u"10"_s));
        QCOMPARE(chosen(), QString());
    }

    // Both rows must lead to the same contact. They differ in whether the text is confirmed in the
    // field or only by the button that applies the panel.
    void aTypedNameIsUsedIfNoContactIsChosen_data()
    {
        QTest::addColumn<bool>("isEntered");
        QTest::newRow("Enter") << true;
        QTest::newRow("Filter") << false;
    }

    void aTypedNameIsUsedIfNoContactIsChosen()
    {
        QFETCH(bool, isEntered);
        ViewUnderTest view(panel);
        QVERIFY(view.isShown());
        view.click(u"with selected contact"_s);
        QTRY_VERIFY(view.find(u"Search contact"_s));
        view.rest();
        view.click(u"Search contact"_s);
        // The clock stands still after these keys, so the search hasn't started when Return is
        // pressed.
        for (const Qt::Key letter : {Qt::Key_A, Qt::Key_N, Qt::Key_N})
            QTest::keyClick(view.root()->window(), letter);
        if (isEntered) {
            QTest::keyClick(view.root()->window(), Qt::Key_Return); // before the contacts are found
            QVERIFY(!view.find(anna));
        }
        m_clock->advance(std::chrono::milliseconds(300));
        // After Enter, the first contact is chosen as soon as the contacts arrive, and the field
        // shows its id. Without Enter, the typed text stays in the field.
        QCOMPARE(view.find(anna) != nullptr, isEntered);
        // In the second row, this click has to turn "ann" into the first contact that was found.
        view.click(u"Filter"_s);
        const auto contact = m_search->filter.value().contact;
        QVERIFY(contact);
        QCOMPARE(contact->id, anna);
    }

    void daysAreChosenInACalendar()
    {
        ViewUnderTest view(panel);
        QVERIFY(view.isShown());
        view.click(u"select timespan"_s);
        QTRY_VERIFY(view.find(u"To"_s));
        view.rest();
        view.click(u"DD/MM/YYYY"_s); // the first field, "From"
        QTRY_VERIFY(view.findInPopup(u"Confirm"_s));
        // The calendar is used by keyboard alone: an arrow key and Return pick a day, and after
        // two Tabs another Return confirms it.
        for (const Qt::Key key : {Qt::Key_Left, Qt::Key_Return, Qt::Key_Tab, Qt::Key_Tab})
            QTest::keyClick(view.root()->window(), key);
        QTest::keyClick(view.root()->window(), Qt::Key_Return);
        QTRY_VERIFY(view.find(u"01/03/2026"_s));
        view.click(u"Filter"_s);
        // Only "From" was filled in, so the other end stays empty. A range that is open on one
        // side is a valid filter.
        const DateRangeTimespan days{.from = QDate(2026, 3, 1), .to = {}};
        QCOMPARE(m_search->filter.value().timespan, days);

        view.click(u"Remove filters"_s);
        QVERIFY(!m_search->filter.value().isActive());
    }

private:
    static inline const QUrl panel{u"qrc:/FiltersUnderTest.qml"_s};

    // Makes the container hand out an existing object. The factory captures the pointer, so a test
    // can go on controlling the same object through its own member.
    template <class T>
    static void registerAs(RegistrationHelper& helper, std::shared_ptr<T> object)
    {
        helper.registerLazySingleton<T>([object](ServiceContainer&) { return object; });
    }

    // QFETCH declares a local variable, so this wrapper makes the column usable within an
    // expression. It works only in a test whose data has a column "matching".
    static QStringList matching()
    {
        QFETCH(QStringList, matching);
        return matching;
    }

    // Counts from zero: day(0) is 1 May and day(30) is 31 May, the last day of the ranges used
    // above.
    static QDateTime day(int number) { return QDate(2024, 5, 1).addDays(number).startOfDay(); }

    // Stores a message as if it had just arrived. The message id is the time as a hexadecimal
    // number, so two messages of one test need different times to be distinct.
    void receive(const Interlocutor& interlocutor, const QString& conversation,
        const QDateTime& time, bool isRead = false) const
    {
        const ChatMessage message{.interlocutor = interlocutor,
            .text = u"Text"_s,
            .conversationId = conversation,
            .messageId = QString::number(time.toSecsSinceEpoch(), 16),
            .timestamp = time};
        // A group can't be a sender, so jan writes there, who is a member of both groups.
        const QString sender = interlocutor.isConference() ? jan : interlocutor.id;
        await(m_messages->storeArrivedMessages({IncomingChatMessage{message, sender, isRead}}));
    }

    // Returns the interlocutors in the results, or "nothing yet" if the results aren't `Items`.
    template <class Items>
    QStringList shown() const
    {
        QStringList found;
        const auto& results = m_search->results.value();
        const auto* items = results ? std::get_if<Items>(&results->items) : nullptr;
        // The variant may hold another kind of result, and the value in it may still be missing. A
        // search that is running or has failed is also reported as "nothing yet", so QTRY_COMPARE
        // goes on polling and an empty list always means a finished search.
        if (!items || !*items || results->status != Status::found)
            return {u"nothing yet"_s};
        for (const auto& item : **items)
            found.append(item.interlocutor.id);
        return found;
    }

    std::shared_ptr<FakeHistory> m_history;
    std::shared_ptr<TwoContacts> m_contacts;
    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<MessageRepository> m_messages;
    std::shared_ptr<ConversationSearchState> m_search;
};

// The class is declared in a source file, so the output of moc has to be included after it.
QTEST_MAIN(ConversationFilterTest)
#include "conversation_filter_test.moc"
