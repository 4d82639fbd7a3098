#include "feature/contacts/infrastructure/contact_store.h"

#include "core/database/tables/contact_tables.h"
#include "core/ui/l10n/stored_language_repository.h"
#include "fakes/fake_clock.h"
#include "fakes/fake_http_transport.h"
#include "fakes/fake_qv_client.h"
#include "fakes/memory_stores.h"
#include "fakes/settle.h"
#include "feature/contacts/infrastructure/contact_list_replies.h"
#include "feature/contacts/infrastructure/contact_list_sync.h"
#include "feature/contacts/infrastructure/rest_public_directory.h"
#include "full_disk.h"

#include <QTemporaryDir>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;
using Kind = ContactAttributeKind;

static const auto wholeList = R"({"result": {"x-contactlist-version": 7, "groups": [
    {"gid": 1, "name": "Inne", "type": "special"},
    {"gid": 10, "name": "Biuro", "type": "custom", "external_id": "12"},
    {"gid": 11, "name": "Kadry", "type": "custom", "external_id": "x12", "parent_gid": 10}],
  "contacts": [
    {"cid": 100, "external_id": "c1", "gids": [10, 11], "attributes": [
      {"aid": 1, "type": "QVNumber", "value": "67890"},
      {"aid": 2, "type": "ShowName", "value": "67890"},
      {"aid": 3, "type": "ShowName", "value": "🏆✅ Jan Zieliński"},
      {"aid": 4, "type": "FlagFriend", "value": "true"},
      {"aid": 5, "type": "Shoe size", "value": "43"}]},
    {"cid": 101, "gids": [10], "attributes": [
      {"aid": 6, "type": "QVNumber", "value": "11111"}]}],
  "conferences": [
    {"cid": 102, "gids": [1], "attributes": [
      {"aid": 7, "type": "ConferenceID", "value": "1a2b"},
      {"aid": 8, "type": "ShowName", "value": "Zespół"}]}]}})"_ba;

static Interlocutor person(const QString& number)
{
    return {number, InterlocutorType::user};
}

// Counts the timers. The synchronisation starts one after each failure.
struct CountingClock : FakeClock {
    Subscription after(std::chrono::milliseconds delay, std::function<void()> action) override
    {
        ++timers;
        return FakeClock::after(delay, std::move(action));
    }

    size_t timers = 0;
};

class ContactStoreTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void init()
    {
        m_database = await(LocalDatabase::open({}, {}));
        m_store = std::make_shared<ContactStore>(m_database);
        m_book = {};
        m_following = m_store->watchBook().subscribe([this](const auto& book) { m_book = book; });
        m_http = std::make_shared<FakeHttpTransport>();
        m_client = std::make_shared<FakeQVClient>();
        m_clock = std::make_shared<CountingClock>();
        m_service = std::make_shared<ContactListService>(fakeApiHttpClient(m_http), 12345);
    }

    void theListIsStoredAsReceived()
    {
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        const ContactList& list = *m_book->list;
        QCOMPARE(list.version, 7);
        QCOMPARE(list.groups.size(), 3u);
        QCOMPARE(list.groups[1].order, 12);
        QVERIFY(!list.groups[2].order);
        QCOMPARE(list.groups[2].parentId, 10);

        const Contact* jan = m_book->find(person(u"67890"_s));
        QVERIFY(jan);
        QCOMPARE(contactDisplayName(*jan), u"Jan Zieliński"_s);
        QCOMPARE(jan->groupIds, (std::vector<qint64>{10, 11}));
        QCOMPARE(jan->attributes[3].value, (std::variant<QString, bool>(false)));
        QCOMPARE(jan->attributes[4].typeName, u"Shoe size"_s);
        QCOMPARE(contactNodeLabel(*m_book->find(person(u"11111"_s))), u"11111"_s);
        const Contact* group = m_book->find({u"1a2b"_s, InterlocutorType::conference});
        QVERIFY(group);
        QCOMPARE(group->kind, ContactKind::conference);
        QVERIFY(!m_book->find(person(u"1a2b"_s)));
    }

    void unchangedContactsStayOnTheList()
    {
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        m_http->requests.clear();
        m_http->reply->body = R"({"result": {"x-contactlist-version": 9,
            "groups": [{"gid": 1}, {"gid": 10}],
            "contacts": [{"cid": 100, "gids": [10], "attributes": [
                {"aid": 1, "type": "QVNumber", "value": "67890"},
                {"aid": 2, "type": "ShowName", "value": "Janek"}]}],
            "conferences": [{"cid": 102, "gids": [], "attributes": []}]}})";
        m_client->receive(QVServerContactListChangedMessage{7}); // already stored
        m_client->receive(QVServerContactListChangedMessage{9});
        QTRY_COMPARE(m_book->list->version, 9);
        QCOMPARE(m_http->requests.size(), 1u);
        QCOMPARE(m_http->requests[0].url.query(), u"changedFromVersion=7"_s);

        QCOMPARE(contactNodeLabel(*m_book->find(person(u"67890"_s))), u"Janek"_s);
        QVERIFY(m_book->find(person(u"11111"_s))->isFormer);
        QVERIFY(m_book->find({u"1a2b"_s, InterlocutorType::conference}));
        QCOMPARE(m_book->list->groups.size(), 2u);
    }

    // The public directory may no longer have their names.
    void peopleWhoLeftTheListKeepTheirNames()
    {
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        m_http->reply->body = R"({"result": {"x-contactlist-version": 9,
            "groups": [], "contacts": [], "conferences": []}})";
        m_client->receive(QVServerContactListChangedMessage{9});
        QTRY_COMPARE(m_book->list->version, 9);
        const auto isNamed = [this](bool isFormer) {
            const Contact* jan = m_book->find(person(u"67890"_s));
            return jan && jan->isFormer == isFormer && contactDisplayName(*jan) == u"Jan Zieliński";
        };
        QVERIFY(isNamed(true));
        await(m_store->addTemporaryContacts({67890}));
        QTRY_VERIFY(isNamed(false));
        await(m_store->storeProfile({67890, 4}, {}));
        await(m_store->clearTemporaryContacts());
        QTRY_VERIFY(isNamed(true));
    }

    // A former version may have left rows with the same keys.
    void leftoverRowsDontPreventANewList()
    {
        await(m_database->write([](SqlConnection& connection) {
            ContactEntityTable::insert(connection, ContactEntityData{.contactId = 100});
            ContactAttributeEntityTable::insert(connection,
                ContactAttributeEntityData{
                    .attributeId = 1, .contactId = 999, .type = u"QVNumber"_s, .value = u"1"_s});
        }));
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        QCOMPARE(m_book->list->contacts.size(), 3u);
        QVERIFY(!m_book->find(person(u"1"_s)));
    }

    void aFailedSynchronisationIsRepeatedWithGrowingDelays()
    {
        const auto sync = synchronise({});
        QTRY_COMPARE(m_http->requests.size(), 1u);
        for (const auto& [passed, requests] :
            std::initializer_list<std::pair<std::chrono::seconds, size_t>>{
                {9s, 1}, {1s, 2}, {19s, 2}, {1s, 3}}) {
            QTRY_COMPARE(m_clock->timers, m_http->requests.size());
            m_clock->advance(passed);
            QTRY_COMPARE(m_http->requests.size(), requests);
        }
        for (int i = 0; i < 10; ++i) { // the longest delay is five minutes
            const size_t before = m_http->requests.size();
            QTRY_COMPARE(m_clock->timers, before);
            m_clock->advance(5min);
            QTRY_VERIFY(m_http->requests.size() > before);
        }
        m_client->set(QVAuthState::unknown);
        m_http->reply = HttpReply{.status = 200, .body = wholeList};
        m_client->set(QVAuthState::authenticated);
        QTRY_VERIFY(m_book && m_book->list);
    }

    // The service may not have the announced version yet.
    void aMissingVersionIsRequestedLater()
    {
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        m_http->requests.clear();
        const auto setReply = [this](int version) {
            m_http->reply->body = QByteArray(R"({"result": {"x-contactlist-version": %1,
                "groups": [], "contacts": [], "conferences": []}})")
                                      .replace("%1", QByteArray::number(version));
        };
        setReply(7);
        for (const quint32 announced : {8U, 9U}) {
            m_client->receive(QVServerContactListChangedMessage{announced});
            QTRY_COMPARE(m_clock->timers, announced - 7);
        }
        QCOMPARE(m_http->requests.size(), 2u);
        m_clock->advance(9s);
        settle(*m_database);
        QCOMPARE(m_http->requests.size(), 2u);
        setReply(9);
        m_clock->advance(1s);
        QTRY_COMPARE(m_book->list->version, 9);
        m_clock->advance(60s);
        settle(*m_database);
        QCOMPARE(m_http->requests.size(), 3u);
    }

    void theOldListStaysWhileTheDiskIsFull()
    {
        const QTemporaryDir folder;
        m_database = await(LocalDatabase::open(folder.filePath(u"user.sqlite"_s), u"key"_s));
        m_store = std::make_shared<ContactStore>(m_database);
        m_following = m_store->watchBook().subscribe([this](const auto& book) { m_book = book; });
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        m_http->reply->body = R"({"result": {"x-contactlist-version": 9,
            "groups": [], "contacts": [], "conferences": []}})";
        {
            const FullDisk full(0);
            std::ignore = m_store->storeProfileVersions(
                {{.number = u"5"_s, .parts = {{u"avatar"_s, 3, {}}}, .isFirstOfSession = true}});
            m_client->receive(QVServerContactListChangedMessage{9});
            QTRY_VERIFY(!m_database->isWritable.value());
            QTRY_COMPARE(m_clock->timers, 1u);
            QCOMPARE(m_book->list->version, 7);
        }
        m_clock->advance(10s);
        QTRY_COMPARE(m_book->list->version, 9);
        QCOMPARE(await(m_database->read([](SqlConnection& connection) {
            return connection.first<qint64>(
                "SELECT application_version FROM person_application_version_entity");
        })),
            3);
    }

    void aListLostWithADamagedDatabaseIsFetchedAgain()
    {
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        await(m_database->write([](SqlConnection& connection) {
            ContactListEntityTable::remove(connection);
            ContactEntityTable::remove(connection);
        }));
        QTRY_COMPARE(m_http->requests.size(), 2u);
        QTRY_VERIFY(m_book->list && m_book->list->contacts.size() == 3);
    }

    void aDatabaseErrorIsRetried()
    {
        const auto rename = [this](const QByteArray& from, const QByteArray& to) {
            await(m_database->write([=](SqlConnection& connection) {
                connection.execute("ALTER TABLE " + from + " RENAME TO " + to);
            }));
        };
        rename("contact_list_entity", "mislaid");
        QTest::ignoreMessage(QtWarningMsg, QRegularExpression(u"no such table"_s));
        const auto sync = synchronise(wholeList);
        QTRY_COMPARE(m_clock->timers, 1u);
        rename("mislaid", "contact_list_entity");
        m_clock->advance(10s);
        QTRY_VERIFY(m_book && m_book->list);
    }

    void temporaryContactsHaveNames()
    {
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        const std::vector<qint64> strangers{33333, 44444};
        QCOMPARE(await(m_store->addTemporaryContacts(strangers)), strangers);
        QTRY_VERIFY(m_book->find(person(u"33333"_s)));
        QCOMPARE(contactNodeLabel(*m_book->find(person(u"33333"_s))), u"33333"_s);

        const PublicProfile zofia{
            .id = u"33333"_s, .nickname = u" Zo "_s, .firstName = u"Zofia"_s, .profession = u" "_s};
        await(m_store->storeProfile({33333, 4}, temporaryContactAttributesFromProfile(zofia)));
        QTRY_COMPARE(contactNodeLabel(*m_book->find(person(u"33333"_s))), u"Zo"_s);
        QVERIFY(await(m_store->addTemporaryContacts({33333})).empty()); // changes nothing
        QCOMPARE(m_book->find(person(u"33333"_s))->attributes.size(), 2u);
    }

    void botFlagsMayArriveBeforeTheList()
    {
        await(m_store->storeProfileVersions(
            {{.number = u"11111"_s, .parts = {{u"bot"_s, 1, u"1"_s}}}}));
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        QVERIFY(m_book->find(person(u"11111"_s))->isBot);
        QVERIFY(!m_book->find(person(u"67890"_s))->isBot);
        await(m_store->storeProfileVersions(
            {{.number = u"11111"_s, .parts = {{u"bot"_s, 2, u"0"_s}}}}));
        QTRY_VERIFY(!m_book->find(person(u"11111"_s))->isBot);
    }

    void groupNamesFollowTheInterfaceLanguage()
    {
        const auto sync = synchronise(wholeList);
        QTRY_VERIFY(m_book && m_book->list);
        m_http->reply->body = R"({"result": {"x-contactlist-version": 8, "groups": [
            {"gid": 1, "name": "Others", "type": "special"}], "contacts": [], "conferences": []}})";
        await(m_languages->switchInterfaceLanguage());
        QTRY_COMPARE(m_book->list->groups.front().name, u"Others"_s);
    }

    void anUnknownGroupTypeMakesAReplyInvalid()
    {
        QByteArray body = wholeList;
        const QJsonObject reply = decodeJsonObject(body.replace("\"special\"", "\"secret\""));
        QVERIFY_THROWS_EXCEPTION(
            UnreadableReplyFailure, parseContactList(reply[u"result"_s].toObject()));
    }

private:
    Subscription synchronise(const QByteArray& body)
    {
        if (!body.isEmpty())
            m_http->reply = HttpReply{.status = 200, .body = body};
        m_client->set(QVAuthState::authenticated);
        m_sync
            = std::make_shared<ContactListSync>(m_client, m_service, m_store, m_languages, m_clock);
        return m_sync->start();
    }

    std::shared_ptr<LocalDatabase> m_database;
    std::shared_ptr<ContactStore> m_store;
    std::shared_ptr<const ContactBook> m_book;
    Subscription m_following;
    std::shared_ptr<FakeHttpTransport> m_http;
    std::shared_ptr<FakeQVClient> m_client;
    std::shared_ptr<CountingClock> m_clock;
    std::shared_ptr<ContactListService> m_service;
    const std::shared_ptr<StoredLanguageRepository> m_languages
        = std::make_shared<StoredLanguageRepository>(std::make_shared<MemoryPreferencesStore>());
    std::shared_ptr<ContactListSync> m_sync;
};

QTEST_GUILESS_MAIN(ContactStoreTest)
#include "contact_store_test.moc"
