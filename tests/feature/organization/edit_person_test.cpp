#include "core/di/service_container.h"
#include "core/domain/signed_in_user.h"
#include "fakes/fake_clock.h"
#include "fakes/scripted_services.h"
#include "feature/organization/presentation/people/edit_organization_user_dialog_cubit.h"

#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

static QByteArray person(const QByteArray& permissions)
{
    return R"({"status":1,"personId":11,"qvNumber":"12345","name":"Anna","surname":"Wax",
        "profession":"","gender":1,"email":"a@orvo.test","phone":null,"active":true,
        "group":{"id":8,"name":"Office"},"permissions":[)"
        + permissions + "]}";
}

class EditPersonTest : public QObject {
    Q_OBJECT

    std::shared_ptr<ScriptedServices> m_services;
    std::shared_ptr<FakeClock> m_clock;
    std::unique_ptr<EditOrganizationUserDialogCubit> m_person;

    void open(const QByteArray& permissions)
    {
        m_services->replies = {ScriptedServices::result(person(permissions)),
            ScriptedServices::result(
                R"({"payload":[{"targetGroupId":3,"type":"READ_UNIT"},{"targetGroupId":5,"type":"READ_UNIT"}]})")};
        m_person = std::make_unique<EditOrganizationUserDialogCubit>();
        m_person->loadEditedPerson(11);
        QVERIFY(m_person->state().isLoaded);
        m_services->takeAsked();
    }

private Q_SLOTS:
    void init()
    {
        m_services = std::make_shared<ScriptedServices>();
        m_clock = std::make_shared<FakeClock>();
        const ApiHttpClient http = fakeApiHttpClient(m_services);
        const auto people = std::make_shared<OrganizationUserRepository>(http);
        const auto groups = std::make_shared<OrganizationGroupRepository>(http);
        const auto own = std::make_shared<OwnOrganization>(
            people, std::make_shared<OrganizationLogoUrlHolder>(QUrl(), m_clock), m_clock);
        const auto store = std::make_shared<OrganizationSchemeStore>(
            std::make_shared<OrganizationSchemeRepository>(http), own);
        ServiceContainer& all = services();
        all.substitute<Clock>(m_clock);
        all.substitute(people);
        all.substitute(groups);
        all.substitute(store);
        all.substitute(std::make_shared<OrganizationEdits>(groups, people, store));
        all.substitute(std::make_shared<SignedInUser>(12345));
    }
    void cleanup()
    {
        m_person.reset();
        services().clear();
    }

    void onlyChangesAreSent()
    {
        open(R"({"type":"READ_UNIT","targetGroupId":4},{"type":"READ_UNIT","targetGroupId":9})");
        QCOMPARE(m_person->state().reachable.ids, (QList<qint64>{8, 3, 5}));
        QCOMPARE(m_person->state().selectedGroups, (QList<qint64>{4, 9}));
        QSignalSpy saved(m_person.get(), &EditOrganizationUserDialogCubit::saved);
        m_person->setEntitlements(false);
        m_services->replies = {ScriptedServices::result("{}")};
        m_person->saveEditedPerson();
        QCOMPARE(m_services->takeAsked(),
            QStringList{
                uR"(PUT /v1/organization/person/11/permissions {"isAdmin":false,"permissions":[]})"_s});
        QCOMPARE(saved.size(), 1);
        m_person->saveEditedPerson();
        QVERIFY(m_services->takeAsked().isEmpty());
        QCOMPARE(saved.size(), 2);
    }

    // The name is saved, the rights are refused. The old name is a change then.
    void ownRightsCannotBeGivenUp()
    {
        open(R"({"type":"WRITE_ALL"},{"type":"READ_ALL"})");
        QVERIFY(m_person->state().isAdmin);
        m_person->setFirstName(u"Hanna"_s);
        m_person->setAdmin(false);
        m_services->replies = {ScriptedServices::result("{}"), ScriptedServices::refusal(403)};
        m_person->saveEditedPerson();
        QVERIFY(m_person->state().isAdmin);
        QCOMPARE(m_person->state().failure.failure()->error->message(),
            u"To remove your administrator privileges, ask another administrator"_s);
        m_services->takeAsked();
        m_person->setFirstName(u"Anna"_s);
        m_services->replies = {ScriptedServices::result("{}")};
        m_person->saveEditedPerson();
        QCOMPARE(m_services->takeAsked().size(), 1);
    }

    void oneResetAtATime()
    {
        open({});
        m_services->replies = {ScriptedServices::result("{}")};
        m_person->resetEditedPersonPassword();
        m_person->resetEditedPersonPassword();
        QCOMPARE(m_services->takeAsked().size(), 1);
        m_person->setFirstName(u"Hanna"_s);
        QVERIFY(!m_person->state().canReset());
        m_clock->advance(5s);
        QVERIFY(m_person->state().canReset());
        QCOMPARE(m_person->state().firstName.value, u"Hanna"_s);
    }
};

QTEST_GUILESS_MAIN(EditPersonTest)
#include "edit_person_test.moc"
