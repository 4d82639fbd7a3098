/*
 * Tests the dialogs for editing a person, renaming a group and setting a group's permissions
 * against scripted replies. A test queues the replies in the order of the expected requests,
 * operates a cubit, and then checks its state, its signals and the requests taken from the fake
 * services. Replies therefore have to be queued before the call that needs them. Saving fetches
 * the current data first and applies the user's edits to it, which is why the replies to a save
 * begin with a person or a group's permissions. The container is filled anew for each test, and
 * the cubits share its scheme store.
 */
#include "await.h"
#include "core/di/service_container.h"
#include "core/domain/signed_in_user.h"
#include "fakes/fake_clock.h"
#include "fakes/scripted_services.h"
#include "feature/organization/presentation/groups/group_dialog_cubits.h"
#include "feature/organization/presentation/groups/group_permissions_dialog_cubit.h"
#include "feature/organization/presentation/people/edit_organization_user_dialog_cubit.h"

#include <QSignalSpy>
#include <QTest>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

// Paint lies within Works, and Anna is the one person, in the first group. The ids differ from the
// order numbers, so mixing them up would show.
static const QByteArray scheme = R"({"id":1,"name":"Crayons","companyId":"7","groups":[
    {"groupId":8,"name":"Office","order":1,"people":[
        {"id":11,"name":"Anna","surname":"Wax","pseudonym":"","label":"Anna Wax"}]},
    {"groupId":2,"name":"Works","order":2,"groups":[{"groupId":3,"name":"Paint","order":1}]},
    {"groupId":4,"name":"Store","order":3},{"groupId":5,"name":"Sales","order":4},
    {"groupId":9,"name":"Wax","order":5}]})";

// `permissions` holds the entries between the brackets, so an empty value gives a person without
// permissions. `names` replaces the name, surname and profession together and must not end with a
// comma, since one follows it.
static HttpReply person(const QByteArray& permissions, const QByteArray& names = {})
{
    return ScriptedServices::result(R"({"status":1,"personId":11,"qvNumber":"12345",)"
        + (names.isEmpty() ? R"("name":"Anna","surname":"Wax","profession":"")" : names)
        + R"(,"gender":1,"email":"a@orvo.test","phone":null,"active":true,
        "group":{"id":8,"name":"Office"},"permissions":[)"
        + permissions + "]}");
}

static HttpReply personInPaint()
{
    // The replacement relies on the exact text written by person(). If that changes, nothing is
    // replaced and Anna stays in the office.
    HttpReply moved = person({});
    moved.body.replace(R"("id":8,"name":"Office")", R"("id":3,"name":"Paint")");
    return moved;
}

// Returns a reply with a group's permissions: its members may contact the groups `ids`.
static HttpReply groups(const QByteArray& ids)
{
    // "3 5" gives two entries. At least one id is needed, because splitting an empty text still
    // yields one entry, which would have no number.
    QByteArrayList entries;
    for (const QByteArray& id : ids.split(' '))
        entries.append(R"({"type":"READ_UNIT","targetGroupId":)" + id + '}');
    return ScriptedServices::result(R"({"payload":[)" + entries.join(',') + "]}");
}

static const QByteArray admin = R"({"type":"WRITE_ALL"},{"type":"READ_ALL"})";
// Neither group is among those that open() lets the office contact, so both appear as selected for
// Anna herself.
static const QByteArray storeAndWax
    = R"({"type":"READ_UNIT","targetGroupId":4},{"type":"READ_UNIT","targetGroupId":9})";

class EditPersonTest : public QObject {
    Q_OBJECT

    std::shared_ptr<ScriptedServices> m_services;
    std::shared_ptr<FakeClock> m_clock;
    std::shared_ptr<OrganizationSchemeStore> m_store;
    // The object inside the HTTP client, kept so that a test can hold back the token.
    std::shared_ptr<FakeApiAuthorization> m_authorization;
    std::unique_ptr<EditOrganizationUserDialogCubit> m_person;

    void open(const QByteArray& permissions)
    {
        // Loading asks for the person first and then for the permissions of the person's group.
        // Here the office may contact Paint and Sales, so Anna reaches 8, 3 and 5 without
        // permissions of her own.
        m_services->replies = {person(permissions), groups("3 5")};
        m_person = std::make_unique<EditOrganizationUserDialogCubit>();
        m_person->loadEditedPerson(11);
        QVERIFY(m_person->state().progress.isLoaded());
        m_services->takeAsked();
    }

    // Saves the person and returns the requests that change data.
    QStringList save(std::deque<std::optional<HttpReply>> replies)
    {
        // Drops the requests made before the save, so that the result contains none of them. The
        // filter below keeps PUT and PATCH and leaves out the GET requests with which a save
        // begins.
        m_services->takeAsked();
        m_services->replies = std::move(replies);
        m_person->saveEditedPerson();
        return m_services->takeAsked().filter(QRegularExpression(u"^P"_s));
    }

private Q_SLOTS:
    void init()
    {
        m_services = std::make_shared<ScriptedServices>();
        m_clock = std::make_shared<FakeClock>();
        const ApiHttpClient http
            = fakeApiHttpClient(m_services, ApiHeader::authorization, u"token"_s);
        m_authorization = std::static_pointer_cast<FakeApiAuthorization>(http.authorization);
        const auto people = std::make_shared<OrganizationUserRepository>(http);
        const auto groups = std::make_shared<OrganizationGroupRepository>(http);
        const auto own = std::make_shared<OwnOrganization>(
            people, std::make_shared<OrganizationLogoUrlHolder>(QUrl(), m_clock), m_clock);
        m_store = std::make_shared<OrganizationSchemeStore>(
            std::make_shared<OrganizationSchemeRepository>(http), own);
        ServiceContainer& all = services();
        all.substitute<Clock>(m_clock);
        all.substitute(people);
        all.substitute(groups);
        all.substitute(m_store);
        all.substitute(std::make_shared<OrganizationEdits>(groups, people, m_store));
        // This is also Anna's number in person(), so the tests edit the signed-in user. The
        // refusal to remove one's own administrator rights depends on that.
        all.substitute(std::make_shared<SignedInUser>(12345));
        // The scheme is loaded last, through the same store that the cubits and OrganizationEdits
        // use. It takes this reply, so a test starts with none left over.
        m_services->replies = {ScriptedServices::result(scheme)};
        QVERIFY(await(m_store->load()));
    }
    void cleanup()
    {
        // The cubit goes first, while the services it was created with are still registered.
        m_person.reset();
        services().clear();
    }

    void onlyChangesAreSent()
    {
        open(storeAndWax);
        QCOMPARE(m_person->state().reachable.ids, (QList<qint64>{8, 3, 5}));
        QCOMPARE(m_person->state().selectedGroups, (QList<qint64>{4, 9}));
        QSignalSpy saved(m_person.get(), &EditOrganizationUserDialogCubit::saved);
        // Removes the permissions 4 and 9 but leaves the names alone, so a PUT with an empty list
        // is expected and no PATCH.
        m_person->setEntitlements(false);
        QCOMPARE(save({person(storeAndWax), groups("3 5"), ScriptedServices::result("{}")}),
            QStringList{
                uR"(PUT /v1/organization/person/11/permissions {"isAdmin":false,"permissions":[]})"_s});
        QCOMPARE(saved.size(), 1);
        // Without changes, saving doesn't even fetch the person, but it still reports success,
        // hence the second signal.
        m_person->saveEditedPerson();
        QVERIFY(m_services->takeAsked().isEmpty());
        QCOMPARE(saved.size(), 2);
    }

    // The name is saved and the permissions are refused. Afterwards the old name counts as a
    // change.
    void administratorsCannotRemoveTheirOwnRights()
    {
        open(admin);
        QVERIFY(m_person->state().isAdmin);
        m_person->setFirstName(u"Hanna"_s);
        m_person->setAdmin(false);
        const HttpReply done = ScriptedServices::result("{}");
        // The third reply accepts the name and the fourth refuses the permissions. The state then
        // returns to administrator, while the new name remains saved.
        const QStringList sent
            = save({person(admin), groups("3 5"), done, ScriptedServices::refusal(403)});
        QCOMPARE(sent.size(), 2);
        QVERIFY(m_person->state().isAdmin);
        QCOMPARE(m_person->state().failure.failure()->error->message(),
            u"To remove your administrator privileges, ask another administrator"_s);
        m_person->setFirstName(u"Anna"_s);
        // The service now has Hanna, so going back to Anna is a change against the saved data,
        // although it equals what was first loaded. One request suffices, because the
        // administrator rights are no longer edited.
        const HttpReply hanna = person(admin, R"("name":"Hanna","surname":"Wax","profession":"")");
        QCOMPARE(save({hanna, groups("3 5"), done}).size(), 1);
    }

    void passwordsAreResetOneAtATime()
    {
        open({});
        m_services->replies = {ScriptedServices::result("{}")};
        m_person->resetEditedPersonPassword();
        // The second call is ignored although the first has already been answered. Loading the
        // person again doesn't lift the block either; it ends once the clock has advanced by five
        // seconds.
        m_person->resetEditedPersonPassword();
        QCOMPARE(m_services->takeAsked().size(), 1);
        m_services->replies = {person({}), groups("3 5")};
        m_person->loadEditedPerson(11);
        QVERIFY(!m_person->state().canReset);
        m_clock->advance(5s);
        QVERIFY(m_person->state().canReset);
    }

    void anotherAdministratorsChangesAreKept()
    {
        open(storeAndWax);
        m_person->setFirstName(u"Hanna"_s);
        m_person->setSelectedGroups({9});
        // The edit is taken as a difference: going from 4 and 9 to 9 removes 4. Applied to the
        // current 4, 9 and 5, that gives 9 and 5. Likewise the edited first name is kept, while
        // the surname and the profession come from the service.
        const HttpReply now = person(storeAndWax + R"(,{"type":"READ_UNIT","targetGroupId":5})",
            R"("name":"Ania","surname":"Pastel","profession":"Painter")");
        const HttpReply done = ScriptedServices::result("{}");
        // The office may now contact just Paint, so Sales is no longer reachable through the group
        // and remains a permission of Anna's own.
        QCOMPARE(save({now, groups("3"), done, done}),
            QStringList({uR"(PATCH /v1/organization/person/11 {"gender":1,"name":"Hanna","profession":"Painter","surname":"Pastel"})"_s,
                uR"(PUT /v1/organization/person/11/permissions {"isAdmin":false,"permissions":[{"targetGroupId":9,"type":"READ_UNIT"},{"targetGroupId":5,"type":"READ_UNIT"}]})"_s}));
        // The scheme in the store is updated as well, with the edited first name and the surname
        // fetched during the save.
        QCOMPARE(m_store->groups()[0].people[0].label, u"Hanna Pastel"_s);
        QVERIFY(!m_person->state().hasChangedData() && !m_person->state().hasChangedRights());
    }

    void anInvalidGroupNameMustBeChangedBeforeSaving()
    {
        RenameGroupDialogCubit dialog;
        dialog.startRenaming(8);
        dialog.onNameChanged(u"x"_s);
        QVERIFY(dialog.state().canRename());
        // The name of one character is refused here and not while typing. No request is left
        // running, and the button stays disabled until the name changes.
        dialog.saveGroupName();
        QVERIFY(!dialog.state().canRename() && !dialog.state().isBusy);
        dialog.onNameChanged(u"xy"_s);
        QVERIFY(dialog.state().canRename());
    }

    void anotherAdministratorsGroupPermissionsAreKept()
    {
        m_services->replies = {groups("3 4")};
        GroupPermissionsDialogCubit dialog;
        dialog.loadGroupPermissions(8);
        dialog.setSelectedGroups({4, 9});
        m_services->takeAsked();
        // Going from 3 and 4 to 4 and 9 removes 3 and adds 9. Applied to the current 3, 4 and 5,
        // this gives 4, 5 and 9, so the Sales permission added meanwhile survives.
        m_services->replies = {groups("3 4 5"), ScriptedServices::result("{}")};
        dialog.saveGroupPermissions();
        QCOMPARE(m_services->takeAsked().last(),
            uR"(PUT /v1/organization/group/8/permissions {"permissions":[{"targetGroupId":4,"type":"READ_UNIT"},{"targetGroupId":5,"type":"READ_UNIT"},{"targetGroupId":9,"type":"READ_UNIT"}],"readAll":false})"_s);
    }

    // A failed save may have been stored after all, here together with another administrator's
    // changes.
    void anAttemptAfterAnUnknownResultSavesTheShownPermissions()
    {
        m_services->replies = {groups("3 4")};
        GroupPermissionsDialogCubit dialog;
        QSignalSpy saved(&dialog, &GroupPermissionsDialogCubit::saved);
        dialog.loadGroupPermissions(8);
        dialog.setSelectedGroups({4, 9});
        // The current permissions arrive, but the replies to the change and to the fetch after it
        // are lost. The cubit can't tell whether 4 and 9 were stored.
        m_services->replies = {groups("3 4"), std::nullopt, std::nullopt};
        dialog.saveGroupPermissions();
        QVERIFY(dialog.state().isRefused);
        dialog.setSelectedGroups({4});
        m_services->takeAsked();
        // They were stored. A difference from the loaded 3 and 4 would just remove 3 and leave 9
        // in place, although the user has unticked it. So the shown selection is sent as it is.
        m_services->replies = {groups("4 9"), ScriptedServices::result("{}")};
        dialog.saveGroupPermissions();
        QCOMPARE(m_services->takeAsked().last(),
            uR"(PUT /v1/organization/group/8/permissions {"permissions":[{"targetGroupId":4,"type":"READ_UNIT"}],"readAll":false})"_s);
    }

    void permissionsAreFetchedAfterALostReply()
    {
        m_services->replies = {groups("3 4")};
        GroupPermissionsDialogCubit dialog;
        QSignalSpy saved(&dialog, &GroupPermissionsDialogCubit::saved);
        dialog.loadGroupPermissions(8);
        dialog.setSelectedGroups({4, 9});
        // No change was sent, so the next attempt still keeps the changes of other administrators.
        m_services->replies = {std::nullopt};
        dialog.saveGroupPermissions();
        QVERIFY(dialog.state().isRefused);
        // The reply to the change is lost, but the fetch after it shows 3, 4 and 5 instead of the
        // intended 4 and 9. The edit is applied to these again, removing 3 and adding 9, so the
        // dialog shows 4, 5 and 9 for the next attempt.
        m_services->replies = {groups("3 4"), std::nullopt, groups("3 4 5")};
        dialog.saveGroupPermissions(); // not stored, and another administrator has added Sales
        QVERIFY(dialog.state().isRefused && saved.isEmpty());
        QCOMPARE(dialog.state().selectedGroups, (QList<qint64>{4, 5, 9}));
        // The reply is lost again, but now the fetched permissions equal the intended ones, so the
        // save counts as successful.
        m_services->replies = {groups("3 4 5"), std::nullopt, groups("4 5 9")};
        dialog.saveGroupPermissions();
        QCOMPARE(saved.size(), 1);
    }

    void selectedGroupsReplaceEveryone()
    {
        m_services->replies = {groups("3 4")};
        GroupPermissionsDialogCubit dialog;
        dialog.loadGroupPermissions(8);
        dialog.setSelectedGroups({3, 4, 9});
        // The group may meanwhile contact everyone. Adding just the difference, 9, would lose 3
        // and 4, so the whole selection is sent and `readAll` is switched off.
        const HttpReply everyone = ScriptedServices::result(R"({"payload":[{"type":"READ_ALL"}]})");
        m_services->replies = {everyone, ScriptedServices::result("{}")};
        dialog.saveGroupPermissions();
        QCOMPARE(m_services->takeAsked().last(),
            uR"(PUT /v1/organization/group/8/permissions {"permissions":[{"targetGroupId":3,"type":"READ_UNIT"},{"targetGroupId":4,"type":"READ_UNIT"},{"targetGroupId":9,"type":"READ_UNIT"}],"readAll":false})"_s);
    }

    void theDialogClosesIfTheGroupWasRemoved()
    {
        HttpReply now = ScriptedServices::result(scheme);
        // The removed text includes the comma after Store, so that the rest is still valid JSON.
        now.body.replace(R"({"groupId":4,"name":"Store","order":3},)", "");
        GroupPermissionsDialogCubit dialog;
        QSignalSpy gone(&dialog, &GroupPermissionsDialogCubit::gone);
        m_services->replies = {groups("3")};
        dialog.loadGroupPermissions(4);
        dialog.chooseEveryone();
        // After the refusal the scheme is fetched again. It still contains Store, so the dialog
        // stays open and shows the failure. At the second attempt Store is missing from the
        // scheme, and the dialog closes.
        m_services->replies = {ScriptedServices::refusal(409), ScriptedServices::result(scheme)};
        dialog.saveGroupPermissions();
        QVERIFY(dialog.state().isRefused && gone.isEmpty());
        m_services->replies = {ScriptedServices::refusal(404), now};
        dialog.saveGroupPermissions();
        QCOMPARE(gone.size(), 1);
    }

    void groupsTickedDuringASaveAreSavedToo()
    {
        m_services->replies = {groups("3")};
        GroupPermissionsDialogCubit dialog;
        QSignalSpy saved(&dialog, &GroupPermissionsDialogCubit::saved);
        dialog.loadGroupPermissions(8);
        dialog.setSelectedGroups({3, 4});
        m_services->pause.emplace();
        const HttpReply done = ScriptedServices::result("{}");
        // There are replies for two passes. The first saves 3 and 4; the second fetches these and
        // adds 9, which was ticked while the first was held back. `saved` is emitted once, after
        // both.
        m_services->replies = {groups("3"), done, groups("3 4"), done};
        dialog.saveGroupPermissions();
        dialog.setSelectedGroups({3, 4, 9});
        m_services->pause->completeOnce(true);
        QCOMPARE(m_services->takeAsked().last(),
            uR"(PUT /v1/organization/group/8/permissions {"permissions":[{"targetGroupId":3,"type":"READ_UNIT"},{"targetGroupId":4,"type":"READ_UNIT"},{"targetGroupId":9,"type":"READ_UNIT"}],"readAll":false})"_s);
        QCOMPARE(saved.size(), 1);
    }

    // The loaded scheme is outdated: the service has moved Anna to another group.
    void thePermissionsAreThoseOfThePersonsCurrentGroup()
    {
        m_services->takeAsked();
        m_services->replies = {personInPaint(), groups("9")};
        m_person = std::make_unique<EditOrganizationUserDialogCubit>();
        m_person->loadEditedPerson(11);
        // The group in the second request comes from the reply to the first. The store would have
        // led to the office, group 8.
        QCOMPARE(m_services->takeAsked(),
            QStringList({u"GET /v1/organization/person/11"_s,
                u"GET /v1/organization/group/3/permissions"_s}));
        QCOMPARE(m_person->state().groupPath, u"Works / Paint"_s);
        QCOMPARE(m_person->state().reachable.ids, (QList<qint64>{3, 9}));
        // Loading the person also corrects the store: Anna is no longer in the office, the first
        // group.
        QVERIFY(m_store->groups()[0].people.empty());
    }

    // Anna may contact Sales through her group, the office. Another administrator has also selected
    // Sales for her.
    void aMoveKeepsTheEditedData()
    {
        open(R"({"type":"READ_UNIT","targetGroupId":5})");
        m_person->setFirstName(u"Hanna"_s);
        // Sales is missing here because Anna reaches it through the office, but her own permission
        // for it must not be lost by this.
        m_person->setSelectedGroups({4, 9});
        QSignalSpy regrouped(m_person.get(), &EditOrganizationUserDialogCubit::groupsChanged);
        HttpReply now = personInPaint();
        now.body.replace(
            R"("permissions":[)", R"("permissions":[{"type":"READ_UNIT","targetGroupId":5})");
        // The move succeeds and the person is fetched, but the reply with the permissions of the
        // new group is lost. The dialog must stay usable with the edits in it.
        m_services->replies = {ScriptedServices::result("{}"), now, std::nullopt};
        QVERIFY(await(services().resolve<OrganizationEdits>()->movePersonToGroup(11, 3)));
        QVERIFY(m_person->state().progress.isLoaded()); // without the permissions
        QCOMPARE(m_person->state().firstName.value, u"Hanna"_s);

        m_services->replies = {now, groups("9")};
        m_person->loadEditedPerson(11);
        QVERIFY(m_person->state().progress.isLoaded());
        QCOMPARE(regrouped.size(), 1);
        QCOMPARE(m_person->state().firstName.value, u"Hanna"_s);
        QCOMPARE(m_person->state().reachable.ids, (QList<qint64>{3, 9}));
        // Paint may contact Wax but not Sales. So 9 is now reachable through the group and leaves
        // the selection, while Anna's own permission 5 appears in it, and the edited 4 stays.
        QCOMPARE(m_person->state().selectedGroups, (QList<qint64>{5, 4}));
    }

    void anUndoneEditIsNoChange()
    {
        open(R"({"type":"READ_UNIT","targetGroupId":5},{"type":"READ_UNIT","targetGroupId":4})");
        m_person->setSelectedGroups({4, 9}); // the picker leaves out reachable groups
        QVERIFY(m_person->state().hasChanges());
        // The loaded permissions were 5 and 4. The missing 5 is no change, since the office
        // reaches Sales anyway.
        m_person->setSelectedGroups({4});
        QVERIFY(!m_person->state().hasChanges());
    }

    void savingFailsWithoutAConnection()
    {
        open({});
        const auto back = std::make_shared<Promise<std::optional<QString>>>();
        // The save must give up while the token is still awaited. When the token comes later, the
        // abandoned save must not send anything.
        m_authorization->pending = back;
        m_person->setFirstName(u"Hanna"_s);
        QVERIFY(save({person({}), groups("5")}).isEmpty());
        QVERIFY(!m_person->state().isBusy());
        QVERIFY(m_person->state().failure.failure());
        back->completeOnce(u"token"_s);
        QVERIFY(m_services->takeAsked().isEmpty());
    }

    void editsDuringASaveAreSavedToo()
    {
        open({});
        QSignalSpy saved(m_person.get(), &EditOrganizationUserDialogCubit::saved);
        m_services->pause.emplace();
        m_person->setFirstName(u"Hanna"_s);
        const HttpReply done = ScriptedServices::result("{}");
        const HttpReply hanna = person({}, R"("name":"Hanna","surname":"Wax","profession":"")");
        // The first save is held back, so no change has been sent yet. The later replies serve two
        // passes: the first sends the name, and the second fetches Hanna and sends the
        // administrator right set in the meantime.
        QVERIFY(save({person({}), groups("5"), done, hanna, groups("5"), done}).isEmpty());
        // Removing the person is ignored while a save is running.
        m_person->removeEditedPerson();
        QVERIFY(!m_person->state().isRemoving);
        m_person->setAdmin(true);
        m_services->pause->completeOnce(true);
        QCOMPARE(m_services->takeAsked().filter(QRegularExpression(u"^P"_s)).size(), 2);
        QCOMPARE(saved.size(), 1);
    }
};

QTEST_GUILESS_MAIN(EditPersonTest)
#include "edit_person_test.moc"
