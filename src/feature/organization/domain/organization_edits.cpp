/*
 * Sends changes to the repositories and carries each reply over to the scheme in `m_store`.
 * updateScheme() applies an edit after a success, and reloads the scheme if the edit doesn't fit
 * or the service refuses. Adding, renaming and removing groups and moving or removing people go
 * through updateAndConfirm(), changes to a person's record through confirmedForPerson(). Both hand
 * the reply to confirmed() with a check that looks at freshly loaded data.
 */
#include "feature/organization/domain/organization_edits.h"

#include "core/api/confirmed.h"
#include "feature/organization/domain/person_failure.h"
#include "feature/registration/domain/account_failure.h"

#include <algorithm>

// Whether a refusal may mean that another administrator has changed the company.
static bool isOutdated(const ApiFailure& refusal)
{
    // Leaves out requests whose outcome is open, that were never sent or that had invalid fields,
    // since none of these tells that the scheme is old.
    return !refusal.mayHaveHappened && !refusal.as<NotSentFailure>()
        && !refusal.as<InvalidFieldsFailure>();
}

static bool isGone(const ApiResult<>& reply)
{
    const auto* refusal = reply ? nullptr : reply.error().as<HttpFailure>();
    return refusal && refusal->statusCode == 404;
}

Task<> OrganizationEdits::updateScheme(ApiResult<> reply, OrganizationSchemeStore::Edit edit)
{
    // An edit that returns false, such as renaming a group that the scheme lacks, leads to a
    // reload just as a refusal does. A success without an edit changes nothing.
    const bool isUpToDate = reply ? !edit || m_store->edit(edit) : !isOutdated(reply.error());
    // Fails rather than waits when offline. The result is dropped, because callers report the
    // reply to their own request.
    if (!isUpToDate)
        std::ignore = co_await m_store->load(WhenOffline::fails);
}

Task<ApiResult<>> OrganizationEdits::updateAndConfirm(
    ApiResult<> reply, OrganizationSchemeStore::Edit edit, HasHappened hasHappened)
{
    // Must come first, since the check after a 404 needs the reloaded groups. If group 5 is to be
    // removed but is already gone, the reload drops it and the result is a success. If the reload
    // fails, the old groups still hold group 5 and the reply goes on to confirmed().
    co_await updateScheme(reply, edit);
    if (isGone(reply) && hasHappened(m_store->groups()))
        co_return {}; // another administrator has already made this change
    co_return co_await confirmed(reply, [=, this] { return reloadAndCheck(hasHappened); });
}

Task<bool> OrganizationEdits::reloadAndCheck(HasHappened hasHappened)
{
    // A failed load counts as not happened, since groups() would still return the old scheme.
    const ApiResult<> loaded = co_await m_store->load();
    co_return loaded.has_value() && hasHappened(m_store->groups());
}

// Null if the parent doesn't exist.
template <class Groups>
static Groups* groupsBelow(Groups& groups, std::optional<qint64> parentId)
{
    if (!parentId)
        return &groups;
    auto* parent = findGroup(groups, *parentId);
    return parent ? &parent->groups : nullptr;
}

static bool isTaken(const SchemeGroups& groups, std::optional<qint64> parentId, const QString& name)
{
    const SchemeGroups* siblings = groupsBelow(groups, parentId);
    return siblings && std::ranges::find(*siblings, name, &SchemeGroup::name) != siblings->end();
}

Task<ApiResult<>> OrganizationEdits::addGroup(QString name, std::optional<qint64> parentId)
{
    // The later check relies on this too: as the name was free before the request, finding it
    // under the parent afterwards is taken to mean that the group was added.
    if (isTaken(m_store->groups(), parentId, name))
        co_return GroupNameTakenFailure();
    const auto created = co_await m_groups->addGroup(name, parentId);
    // `created->` is reached only after a success, because updateScheme() skips the edit
    // otherwise. Capturing by reference works since `created` lives in this coroutine until
    // updateAndConfirm() has finished.
    const auto add = [&](SchemeGroups& groups) {
        SchemeGroups* siblings = groupsBelow(groups, created->parentId);
        if (siblings)
            siblings->push_back(created->group);
        return siblings != nullptr;
    };
    co_return co_await updateAndConfirm(created.withoutValue(), add,
        [=](const SchemeGroups& groups) { return isTaken(groups, parentId, name); });
}

Task<ApiResult<>> OrganizationEdits::renameGroup(qint64 groupId, QString name)
{
    const auto rename = [=](SchemeGroups& groups) {
        SchemeGroup* group = findGroup(groups, groupId);
        if (group)
            group->name = name;
        return group != nullptr;
    };
    co_return co_await updateAndConfirm(
        co_await m_groups->renameGroup(groupId, name), rename, [=](const SchemeGroups& groups) {
            const SchemeGroup* group = findGroup(groups, groupId);
            return group && group->name == name;
        });
}

// Goes into the subgroups only if nothing was erased at this level. An erased group takes its
// subgroups and people with it.
static bool eraseGroup(SchemeGroups& groups, qint64 id)
{
    return std::erase_if(groups, [=](const SchemeGroup& group) { return group.id == id; }) > 0
        || std::ranges::any_of(
            groups, [=](SchemeGroup& group) { return eraseGroup(group.groups, id); });
}

Task<ApiResult<>> OrganizationEdits::removeGroup(qint64 groupId)
{
    co_return co_await updateAndConfirm(
        co_await m_groups->removeGroup(groupId),
        [=](SchemeGroups& groups) { return eraseGroup(groups, groupId); },
        [=](const SchemeGroups& groups) { return !findGroup(groups, groupId); });
}

// The inner search can't fail, since groupOfPerson() returns only a group that holds this id. The
// pointer leads into `groups`, so changing the people there may invalidate it.
static const SchemePerson* findPerson(const SchemeGroups& groups, qint64 id)
{
    const SchemeGroup* group = groupOfPerson(groups, id);
    return group ? &*std::ranges::find(group->people, id, &SchemePerson::id) : nullptr;
}

// Removes the person from all groups.
static bool erasePerson(SchemeGroups& groups, qint64 id)
{
    size_t count = 0;
    for (SchemeGroup& group : groups) {
        count += std::erase_if(
            group.people, [=](const SchemePerson& person) { return person.id == id; });
        // Adds 1 for a whole branch, so `count` isn't a number of people and only tells whether
        // anyone was erased. Summing, unlike stopping at the first hit, visits all groups.
        count += erasePerson(group.groups, id) ? 1 : 0;
    }
    return count > 0;
}

// Moves the person to a group, or adds them. False if the group doesn't exist or has subgroups.
static bool putPerson(SchemeGroups& groups, qint64 groupId, const SchemePerson& person)
{
    SchemeGroup* group = findGroup(groups, groupId);
    // Checked before anything is erased, so that a false result leaves the person where they were.
    if (!group || !group->groups.empty())
        return false;
    const auto known = std::ranges::find(group->people, person.id, &SchemePerson::id);
    if (known != group->people.end()) {
        *known = person;
    } else {
        // `group` stays valid, because this erases people but no groups. `person` must not refer
        // to an entry in `groups`, which would be erased before it could be added.
        erasePerson(groups, person.id);
        group->people.push_back(person);
    }
    return true;
}

static QString labelOf(const QString& name, const QString& surname)
{
    return name + u' ' + surname;
}

// Updates the person in the scheme. False if the scheme lacks a group that the service knows.
static bool updatePerson(SchemeGroups& groups, const OrganizationPerson& now)
{
    const SchemePerson* known = findPerson(groups, now.id);
    // Starts from the known entry to keep `blocked` and the label, which the service's record
    // lacks. The label is rebuilt only if the name or surname differs.
    SchemePerson person = known ? *known : SchemePerson{.id = now.id};
    if (person.name != now.name || person.surname != now.surname)
        person.label = labelOf(now.name, now.surname);
    person.name = now.name;
    person.surname = now.surname;
    person.pseudonym = now.pseudonym;
    // Also false if the person's permissions name a group that the scheme lacks. The store then
    // discards the whole edit, including the person's new data.
    return putPerson(groups, now.groupId, person)
        && std::ranges::all_of(
            now.targetGroupIds(), [&](qint64 id) { return findGroup(groups, id) != nullptr; });
}

Task<ApiResult<PersonInGroup>> OrganizationEdits::readPerson(
    qint64 personId, WhenOffline whenOffline)
{
    const ApiResult<OrganizationPerson> now
        = co_await m_people->getOrganizationPerson(personId, whenOffline);
    // Comes before the check for a failure, so that a refusal also reloads the scheme. `*now` is
    // read only after a success.
    co_await updateScheme(
        now.withoutValue(), [&](SchemeGroups& groups) { return updatePerson(groups, *now); });
    if (!now)
        co_return now.error();
    const auto permissions = co_await readGroupPermissions(now->groupId, whenOffline);
    co_return permissions.mapValue(
        [&](const auto& ofGroup) { return PersonInGroup{*now, ofGroup}; });
}

Task<ApiResult<std::optional<GroupContactPermissions>>> OrganizationEdits::readGroupPermissions(
    qint64 groupId, WhenOffline whenOffline)
{
    const auto permissions = co_await m_groups->getGroupPermissions(groupId, whenOffline);
    co_await updateScheme(permissions.withoutValue());
    co_return permissions;
}

Task<ApiResult<>> OrganizationEdits::updateGroupPermissions(
    qint64 groupId, GroupContactPermissions permissions)
{
    const ApiResult<> reply = co_await m_groups->updateGroupPermissions(groupId, permissions);
    co_await updateScheme(reply);
    co_return reply;
}

// Looks for a new person with this email address. The name isn't enough, since it may not be
// unique.
Task<bool> OrganizationEdits::isAmongNewPeople(
    QString email, qint64 groupId, std::vector<SchemePerson> before)
{
    const ApiResult<> loaded = co_await m_store->load();
    const SchemeGroup* group = loaded ? findGroup(m_store->groups(), groupId) : nullptr;
    // A copy, since the scheme in the store may be replaced while the loop waits for replies,
    // which would leave `group` dangling.
    const std::vector<SchemePerson> now = group ? group->people : std::vector<SchemePerson>();
    for (const SchemePerson& person : now) {
        // If the group had people 4 and 7 and now has 4, 7 and 9, only the record of 9 is
        // requested.
        if (std::ranges::find(before, person.id, &SchemePerson::id) != before.end())
            continue;
        const auto known = co_await m_people->getOrganizationPerson(person.id);
        if (known && known->email.compare(email.trimmed(), Qt::CaseInsensitive) == 0)
            co_return true;
    }
    co_return false;
}

Task<ApiResult<>> OrganizationEdits::addNewPerson(qint64 groupId, NewPersonForm form)
{
    const SchemeGroup* group = findGroup(m_store->groups(), groupId);
    // Copied before the request, as the scheme may change during it. If the scheme lacks the
    // group, the list is empty and everyone found there later counts as new.
    const auto before = group ? group->people : std::vector<SchemePerson>();
    const ApiResult<qint64> id = co_await m_people->addNewPerson(groupId, form);
    const auto& [name, surname, profession, gender] = form.data;
    const auto add = [&](SchemeGroups& groups) {
        return putPerson(groups, groupId,
            {.id = *id, .name = name, .surname = surname, .label = labelOf(name, surname)});
    };
    co_await updateScheme(id.withoutValue(), add);
    co_return co_await confirmed(
        id.withoutValue(), [=, this] { return isAmongNewPeople(form.email, groupId, before); });
}

Task<ApiResult<>> OrganizationEdits::inviteExistingUser(qint64 groupId, QString qvNumber)
{
    const ApiResult<> reply = co_await m_people->inviteExistingUser(groupId, qvNumber);
    co_await updateScheme(reply);
    co_return reply;
}

// Passes no edit to updateScheme(), so a success leaves the scheme alone. A caller whose change
// shows in the scheme must edit it itself, as editPersonData() does.
Task<ApiResult<>> OrganizationEdits::confirmedForPerson(
    qint64 personId, ApiResult<> reply, HasChanged hasChanged)
{
    co_await updateScheme(reply);
    co_return co_await confirmed(
        reply, [=, this] { return fetchAndCheckPerson(personId, hasChanged); });
}

Task<bool> OrganizationEdits::fetchAndCheckPerson(qint64 personId, HasChanged hasChanged)
{
    const auto now = co_await m_people->getOrganizationPerson(personId);
    co_return now.has_value() && hasChanged(*now);
}

Task<ApiResult<>> OrganizationEdits::editPersonData(OrganizationPerson person, PersonData data)
{
    const ApiResult<> changed
        = co_await confirmedForPerson(person.id, co_await m_people->sendPersonData(person.id, data),
            [=](const OrganizationPerson& now) { return dataOf(now) == data; });
    // Depends on the confirmed result, not on the first reply. `person` still has the old data, so
    // the new data must go in before updatePerson() compares the names with those in the scheme.
    if (changed) {
        setData(person, data);
        m_store->edit([&](SchemeGroups& groups) { return updatePerson(groups, person); });
    }
    co_return changed.mapFailure([](const ApiFailure& /*failure*/) {
        return PersonFailure(PersonFailure::ChangePersonDataFailure);
    });
}

Task<ApiResult<>> OrganizationEdits::updatePersonPermissions(qint64 personId, PersonRights rights)
{
    // rightsOf() returns no groups for an administrator, so `rights` must have none either in
    // order to match.
    const ApiResult<> changed = co_await confirmedForPerson(personId,
        co_await m_people->sendPersonPermissions(personId, rights),
        [=](const OrganizationPerson& now) { return rightsOf(now) == rights; });
    co_return changed.mapFailure([](const ApiFailure& /*failure*/) {
        return PersonFailure(PersonFailure::ChangePersonRoleFailure);
    });
}

Task<ApiResult<>> OrganizationEdits::resetPersonPassword(qint64 personId)
{
    const ApiResult<> reply = co_await m_people->resetPersonPassword(personId);
    co_await updateScheme(reply);
    co_return reply;
}

Task<ApiResult<>> OrganizationEdits::removePerson(qint64 personId)
{
    const auto remove = [=](SchemeGroups& groups) { return erasePerson(groups, personId); };
    const ApiResult<> removed = co_await updateAndConfirm(co_await m_people->removePerson(personId),
        remove, [=](const SchemeGroups& groups) { return !groupOfPerson(groups, personId); });
    co_return removed.mapFailure([](const ApiFailure& failure) -> ApiFailure {
        const auto* refusal = failure.as<HttpFailure>();
        // A 403 is reported as an attempt to remove one's own account.
        const bool isOwnAccount = refusal && refusal->statusCode == 403;
        return PersonFailure(isOwnAccount ? PersonFailure::RemoveOwnAccountFailure
                                          : PersonFailure::RemovePersonFailure);
    });
}

Task<ApiResult<>> OrganizationEdits::movePersonToGroup(qint64 personId, qint64 groupId)
{
    const auto newGroupId = co_await m_groups->movePersonToGroup(personId, groupId);
    const auto move = [&](SchemeGroups& groups) {
        const SchemePerson* found = findPerson(groups, personId);
        // Passes a copy, because putPerson() may erase the entry that `found` points to. The
        // target is the group that the service returned.
        return found && putPerson(groups, *newGroupId, SchemePerson(*found));
    };
    co_return co_await updateAndConfirm(
        newGroupId.withoutValue(), move, [=](const SchemeGroups& groups) {
            const SchemeGroup* group = groupOfPerson(groups, personId);
            return group && group->id == groupId;
        });
}
