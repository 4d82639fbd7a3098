#include "await.h"
#include "core/database/tables/contact_tables.h"
#include "feature/contacts/infrastructure/contacts_local_repository_impl.h"

#include <QTest>

using namespace Qt::StringLiterals;

static void addContact(
    SqlConnection& connection, qint64 id, const QString& type, const QString& number)
{
    ContactEntityTable::insert(
        connection, ContactEntityData{.contactId = id, .externalId = u"x%1"_s.arg(id)});
    ContactAttributeEntityTable::insert(connection,
        ContactAttributeEntityCompanion{.contactId = id, .type = type, .value = number});
    for (const qint64 group : {1, 3}) {
        ContactGroupContactEntityTable::insert(
            connection, ContactGroupContactEntityData{.groupId = group, .contactId = id});
    }
}

class ContactsLocalRepositoryTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void anInterlocutorsContactIsFollowed()
    {
        const auto database = await(LocalDatabase::open({}, {}));
        ContactsLocalRepositoryImpl contacts(database);
        std::vector<std::optional<Contact>> found;
        const auto subscription = contacts.watchContactByInterlocutor({.id = u"100"_s})
                                      .subscribe([&](const std::optional<Contact>& contact) {
                                          found.push_back(contact);
                                      });
        QTRY_COMPARE(found.size(), 1u);
        QVERIFY(!found[0]);

        // The same number as that of a group conversation is another contact.
        await(database->write([](SqlConnection& connection) {
            addContact(connection, 7, u"ConferenceId"_s, u"100"_s);
        }));
        QTRY_COMPARE(found.size(), 2u);
        QVERIFY(!found[1]);

        await(database->write([](SqlConnection& connection) {
            addContact(connection, 8, u"QVNumber"_s, u"100"_s);
            BotContactEntityTable::insert(connection, BotContactEntityCompanion{.contactId = 8});
        }));
        QTRY_COMPARE(found.size(), 3u);
        QCOMPARE(found[2],
            (Contact{.kind = ContactKind::user,
                .contactId = 8,
                .groupIds = {1, 3},
                .attributes
                = {{.kind = ContactAttributeKind::qvNumber, .id = 2, .value = u"100"_s}},
                .isBot = true}));
    }

    void groupConversationsAreListedOnceForEachGroup()
    {
        const auto database = await(LocalDatabase::open({}, {}));
        await(database->write([](SqlConnection& connection) {
            addContact(connection, 7, u"ConferenceId"_s, u"1a"_s);
            addContact(connection, 8, u"QVNumber"_s, u"100"_s);
        }));
        const auto listed = await(ContactsLocalRepositoryImpl(database).listConferenceContacts());
        QCOMPARE(listed.size(), 2u);
        QCOMPARE(listed[0], listed[1]);
        QCOMPARE(listed[0].contactId, 7);
    }

    void aFlagThatIsNoTruthValueIsAnError()
    {
        const auto database = await(LocalDatabase::open({}, {}));
        ContactsLocalRepositoryImpl contacts(database);
        await(database->write([](SqlConnection& connection) {
            addContact(connection, 8, u"QVNumber"_s, u"100"_s);
            ContactAttributeEntityTable::insert(connection,
                ContactAttributeEntityCompanion{
                    .contactId = 8, .type = u"NoArchive"_s, .value = u"1"_s});
        }));
        bool hasFailed = false;
        const auto subscription = contacts.watchContactByInterlocutor({.id = u"100"_s})
                                      .subscribe([](const std::optional<Contact>&) {},
                                          [&](const std::exception_ptr&) { hasFailed = true; });
        QTRY_VERIFY(hasFailed);
    }
};

QTEST_GUILESS_MAIN(ContactsLocalRepositoryTest)
#include "contacts_local_repository_test.moc"
