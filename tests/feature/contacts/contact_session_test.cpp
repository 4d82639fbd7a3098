#include "await.h"
#include "core/api/api_http_client.h"
#include "core/database/local_database.h"
#include "core/database/tables/conversation_tables.h"
#include "core/messaging/qv_client.h"
#include "core/ui/l10n/register_l10n.h"
#include "fakes/backend_session.h"
#include "fakes/fake_history_service.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/contact_edits.h"
#include "feature/contacts/domain/contact_invitations.h"
#include "feature/contacts/domain/contact_relation.h"
#include "feature/contacts/domain/public_profile.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/conversation_list.h"
#include "feature/conversations/domain/create_group_conversation.h"
#include "local_backend.h"

#include <QTest>

using namespace Qt::StringLiterals;

void registerContacts(FeatureRegistration& feature);

static Interlocutor person(const QString& number)
{
    return {number, InterlocutorType::user};
}

// Tests the contacts of a signed-in user with the local back end.
class ContactSessionTest : public QObject {
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ORVO_TEST_CA", m_backend.certificateFile().toUtf8());
        start(m_container, m_users);
        m_client = m_container.resolve<QVClient>();
        const SignInCredentials anna{{SignInIdentityType::numerical, u"12345"_s}, u"orvo"_s};
        QVERIFY(await(m_client->signIn(anna, {})));
        m_directory = m_container.resolve<ContactDirectory>();
        QTRY_VERIFY(m_directory->find(person(u"67890"_s)));
    }

    void cleanupTestCase()
    {
        const std::weak_ptr database = m_container.resolve<LocalDatabase>();
        await(m_client->signOut());
        QTRY_VERIFY(database.expired()); // all of the user's tasks have ended
    }

    void colleaguesHavePresenceAndAvatars()
    {
        const auto jan = m_directory->find(person(u"67890"_s));
        QCOMPARE(contactNodeLabel(*jan), u"Jan Zieliński"_s);
        QCOMPARE(jan->text(ContactAttributeKind::profession), u"Księgowy"_s);
        QTRY_COMPARE(m_directory->avatarOf(u"67890"_s), (AvatarVersion{1, {}}));
        QVERIFY(!m_directory->avatarOf(u"11111"_s));
        QTRY_COMPARE(m_directory->presenceOf(u"44444"_s).status, PresenceStatus::aibot);
        QTRY_VERIFY(m_directory->find(person(u"44444"_s))->isBot);
        QVERIFY(m_directory->presenceOf(u"67890"_s)
                .capabilities.contains(QVCapability::capsSameCompany));
    }

    void theServerConfirmsEdits()
    {
        const auto edits = m_container.resolve<ContactEdits>();
        const auto names = std::make_shared<QStringList>();
        const auto following = m_directory->followContact(
            person(u"33333"_s), [names](const ContactDirectory::KnownContact& contact) {
                names->append(contact ? contactNodeLabel(*contact) : u"nobody"_s);
            });
        QVERIFY(await(edits->addContact(u"33333"_s)));
        QTRY_COMPARE(*names, (QStringList{u"nobody"_s, u"Zofia Mazur"_s}));
        const auto again = await(edits->addContact(u"33333"_s));
        QVERIFY(again.error().as<ContactAlreadyInListFailure>());
        const auto nobody = await(edits->addContact(u"99"_s));
        QVERIFY(nobody.error().as<PublicProfileNotFoundFailure>());
        QVERIFY(await(edits->addContact(u"12345"_s)).error().as<OwnNumberFailure>());

        QVERIFY(await(edits->renameContact(person(u"33333"_s), u"Zosia"_s)));
        QTRY_COMPARE(names->last(), u"Zosia"_s);
        QVERIFY(await(edits->setContactFavourite(person(u"33333"_s), true)));
        const auto isFavourite = [&] {
            const auto& groups = m_directory->find(person(u"33333"_s))->groupIds;
            return std::ranges::find(groups, favouritesGroupId) != groups.end();
        };
        QTRY_VERIFY(isFavourite());
        QVERIFY(await(edits->setContactFavourite(person(u"33333"_s), false)));
        QTRY_VERIFY(!isFavourite());
        QVERIFY(await(edits->removeContact(person(u"33333"_s))));
        QTRY_VERIFY(!isListed(u"33333"_s));
        QVERIFY(
            await(edits->removeContact(person(u"33333"_s))).error().as<UnknownContactFailure>());
    }

    void anEditSucceedsEvenIfItsReplyIsLost()
    {
        const auto edits = m_container.resolve<ContactEdits>();
        const auto loseReply = [&] {
            m_backend.control(
                "requests", {{u"path"_s, u"/contactList/user,12345"_s}, {u"status"_s, 502}});
        };
        loseReply();
        m_backend.received();
        QVERIFY(await(edits->addContact(u"33333"_s)));
        QVERIFY(isListed(u"33333"_s));
        const auto isInvited = [&] {
            const QByteArray asked = QJsonDocument(m_backend.received()).toJson();
            return asked.contains("user,33333") && asked.contains("contacts,12345");
        };
        QVERIFY(waitUntil(isInvited));
        QVERIFY(await(edits->addContact(u"33333"_s)).error().as<ContactAlreadyInListFailure>());
        loseReply();
        QVERIFY(await(edits->renameContact(person(u"33333"_s), u"Zosia"_s)));
        loseReply();
        QVERIFY(await(edits->removeContact(person(u"33333"_s))));
        QVERIFY(!isListed(u"33333"_s));
    }

    void aGroupIsListedOnceEvenIfTheReplyIsLost()
    {
        const auto edits = m_container.resolve<ContactEdits>();
        const Interlocutor team{u"1a2b"_s, InterlocutorType::conference};
        const auto isCalled = [&](const QString& name) {
            const auto listed = m_directory->find(team);
            return listed && contactNodeLabel(*listed) == name;
        };
        m_backend.control(
            "requests", {{u"path"_s, u"/contactList/user,12345"_s}, {u"status"_s, 502}});
        std::ignore = await(edits->addConferenceContact(u"Team"_s, team.id));
        QTRY_VERIFY(isCalled(u"Team"_s));
        QVERIFY(await(edits->addConferenceContact(u"Team"_s, team.id)));
        QVERIFY(await(edits->addConferenceContact(u"Office"_s, team.id)));
        QTRY_VERIFY(isCalled(u"Office"_s));
        QVERIFY(await(edits->removeContact(team)));
        QTRY_VERIFY(!m_directory->find(team));
    }

    void groupConversationsAreCreated()
    {
        const auto create = m_container.build<CreateGroupConversationUseCase>();
        const auto first = await(create({67890, 11111}));
        const auto second = await(create({67890, 11111}));
        QVERIFY(first && second);
        QVERIFY(*first != *second);
        m_backend.control("late", {{u"type"_s, 176}});
        QVERIFY(await(create({67890})).error().as<ConferenceCreationTimeoutFailure>());
    }

    void aGroupIsFoundEvenIfTheReplyIsLost()
    {
        const auto create = m_container.build<CreateGroupConversationUseCase>();
        const auto earlier = await(create({67890, 23456}));
        QVERIFY(earlier);
        await(m_container.resolve<ConferenceInfoLocalRepository>()->saveConferenceInfo(
            {.conferenceId = *earlier}));

        m_backend.control("packets", {{u"type"_s, 69}});
        m_backend.received();
        auto creation = create({67890, 23456});
        QVERIFY(waitUntil([&] { return !m_backend.received().isEmpty(); }));
        m_backend.control("cut", {});
        const auto found = await(std::move(creation));
        QVERIFY(found && *found != *earlier);
    }

    void invitationsAreAnsweredOnce()
    {
        const auto invitations = m_container.resolve<ContactInvitations>();
        QList<ContactInvitation> arrived;
        const auto listening = invitations->arrived.subscribe(
            [&](const auto&) { arrived += invitations->takeArrived(); });
        // The sender of the invitation has another session.
        ServiceContainer other;
        UserRegistrations users;
        start(other, users);
        const auto zofia = other.resolve<QVClient>();
        QVERIFY(await(zofia->signIn({{SignInIdentityType::numerical, u"33333"_s}, u"orvo"_s}, {})));
        QTRY_VERIFY(other.resolve<ContactDirectory>()->book.value()->list);
        QVERIFY(await(other.resolve<ContactEdits>()->addContact(u"12345"_s)));

        QTRY_COMPARE(arrived.size(), 1);
        QCOMPARE(arrived[0].sender, person(u"33333"_s));
        QCOMPARE(invitations->pending.value().size(), 1);
        const auto isNamed = [this] {
            const auto sender = m_directory->find(person(u"33333"_s));
            return sender && !sender->isFormer;
        };
        QTRY_VERIFY(isNamed());
        m_backend.control(
            "requests", {{u"path"_s, u"/contactList/user,12345"_s}, {u"cut"_s, true}});
        QVERIFY(!await(invitations->acceptContactInvitation(arrived[0])));
        QCOMPARE(invitations->pending.value().size(), 1);
        m_backend.control("requests", {{u"path"_s, u"/state/uin,12345"_s}, {u"status"_s, 500}});
        QVERIFY(await(invitations->acceptContactInvitation(arrived[0])));
        QTRY_VERIFY(isListed(u"33333"_s));
        QVERIFY(invitations->pending.value().isEmpty());
        QVERIFY(await(m_container.resolve<ContactEdits>()->removeContact(person(u"33333"_s))));
        QTRY_VERIFY(!isListed(u"33333"_s));
        QVERIFY(invitations->pending.value().isEmpty());
        QCOMPARE(arrived.size(), 1);
        await(zofia->signOut());
    }

    void theContactListFollowsTheOrganization()
    {
        const auto http = apiHttpClient(
            m_container, u"organizationApiClientBaseUrl"_s, ApiHeader::authorization);
        const auto sendRequest = [&](const char* method, const QString& path,
                                     const QJsonObject& body) {
            const QStringList whole = u"v1/organization/"_s.append(path).split(u'/');
            return await(http.send({.method = method, .path = whole, .body = body})).has_value();
        };
        const QString agnieszka = u"54321"_s;
        const auto group = m_directory->find(person(agnieszka))->groupIds.at(0);
        const auto groupPath = [&] {
            const auto contact = m_directory->find(person(agnieszka));
            return contactGroupPath(*m_directory->book.value()->list, *contact).join(u'/');
        };
        QCOMPARE(groupPath(), u"Produkcja/Pakownia"_s);
        QVERIFY(sendRequest("PATCH", u"group/%1"_s.arg(group), {{u"name"_s, u"Wysyłka"_s}}));
        QTRY_COMPARE(groupPath(), u"Produkcja/Wysyłka"_s);
        const auto office = m_directory->find(person(u"67890"_s))->groupIds.at(0);
        QVERIFY(sendRequest("PUT", u"group/%1/person/1054321"_s.arg(office), {}));
        QTRY_COMPARE(groupPath(), u"Biuro/Księgowość"_s);
        QVERIFY(sendRequest("DELETE", u"person/1054321"_s, {}));
        QTRY_VERIFY(!isListed(agnieszka));
        QVERIFY(isListed(u"67890"_s));
    }

    void strangersKeepTheirNamesWithoutAConnection()
    {
        const auto database = m_container.resolve<LocalDatabase>();
        await(database->write([](SqlConnection& connection) {
            for (const auto& [id, type] : {std::pair(u"33333"_s, u"p2p"_s), {u"67890"_s, u"p2p"_s},
                     {u"1a2c"_s, u"conference"_s}}) {
                LastConversationEntityTable::insert(connection,
                    LastConversationEntityData{.conversationId = id,
                        .interlocutorId = id,
                        .lastMessageTime = QDateTime::currentDateTime(),
                        .type = type});
            }
            for (const qint64 member : {12345, 22222}) {
                ConferenceMemberEntityTable::insert(connection,
                    ConferenceMemberEntityData{.userId = member, .conferenceId = u"1a2c"_s});
            }
        }));
        const auto nameOf = [&](const QString& number) {
            const auto contact = m_directory->find(person(number));
            return contact ? contactNodeLabel(*contact) : QString();
        };
        QTRY_COMPARE(nameOf(u"33333"_s), u"Zofia Mazur"_s);
        QTRY_COMPARE(nameOf(u"22222"_s), u"Piotr Wiśniewski"_s);
        QCOMPARE(nameOf(u"67890"_s), u"Jan Zieliński"_s); // the name in the contact list
        QCOMPARE(nameOf(u"12345"_s), QString()); // the user isn't a temporary contact

        QTRY_COMPARE(m_directory->presenceOf(u"44444"_s).status, PresenceStatus::aibot);
        m_backend.stop();
        QTRY_COMPARE(m_directory->presenceOf(u"44444"_s).status, PresenceStatus::unavailable);
        QCOMPARE(nameOf(u"33333"_s), u"Zofia Mazur"_s);
        m_backend.start();
        QTRY_COMPARE(m_directory->presenceOf(u"44444"_s).status, PresenceStatus::aibot);
    }

private:
    bool isListed(const QString& number) const
    {
        const auto contact = m_directory->find(person(number));
        return contact && contact->kind == ContactKind::user;
    }

    void start(ServiceContainer& container, UserRegistrations& users)
    {
        registerSession(container, users, m_backend.address(),
            {{u"contactApiClientBaseUrl"_s, u"contacts"_s},
                {u"keysteadApiClientBaseUrl"_s, u"persons"_s},
                {u"invitationsApiClientBaseUrl"_s, u"invitations"_s},
                {u"notificationsApiClientBaseUrl"_s, u"notifications"_s},
                {u"organizationApiClientBaseUrl"_s, u"web/api/ravn"_s}},
            [](FeatureRegistration& feature) {
                registerL10n(feature.program);
                feature.program.registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
                registerContacts(feature);
                feature.forUser([](RegistrationHelper& user) {
                    user.registerLazySingleton<LastConversationDao>();
                    user.registerLazySingleton<ConversationHistoryRepository, FakeHistoryService>();
                    user.registerLazySingleton<ConversationList>();
                    user.registerLazySingleton<ConferenceInfoLocalRepository>();
                });
            });
    }

    LocalBackend m_backend;
    UserRegistrations m_users;
    ServiceContainer m_container;
    std::shared_ptr<QVClient> m_client;
    std::shared_ptr<ContactDirectory> m_directory;
};

QTEST_GUILESS_MAIN(ContactSessionTest)
#include "contact_session_test.moc"
