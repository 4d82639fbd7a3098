#include "feature/organization/domain/organization_edits.h"

#include "feature/organization/domain/person_failure.h"

#include <algorithm>

// The service has refused, and so changed nothing.
static bool isRefusal(const ApiFailure& failure)
{
    const auto* answer = failure.as<HttpFailure>();
    return (answer && answer->statusCode < 500) || failure.as<ApiUnauthorizedException>();
}

static bool isLost(const ApiResult<>& reply)
{
    const auto* known = reply ? nullptr : &reply.error();
    return known && !isRefusal(*known);
}

Task<ApiResult<>> OrganizationEdits::settle(
    ApiResult<> reply, OrganizationSchemeStore::Edit edit, HasHappened hasHappened)
{
    if (reply ? m_store->edit(edit) : !isLost(reply))
        co_return reply;
    const ApiResult<> loaded = co_await m_store->load();
    if (loaded && hasHappened(m_store->groups()))
        co_return {};
    co_return reply;
}

// Null when there is no such parent.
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
    if (isTaken(m_store->groups(), parentId, name))
        co_return GroupNameTakenFailure();
    const auto created = co_await m_groups->addGroup(name, parentId);
    const auto add = [&](SchemeGroups& groups) {
        SchemeGroups* siblings = groupsBelow(groups, created->parentId);
        if (siblings)
            siblings->push_back(created->group);
        return siblings != nullptr;
    };
    co_return co_await settle(created.withoutValue(), add,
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
    co_return co_await settle(
        co_await m_groups->renameGroup(groupId, name), rename, [=](const SchemeGroups& groups) {
            const SchemeGroup* group = findGroup(groups, groupId);
            return group && group->name == name;
        });
}

static bool eraseGroup(SchemeGroups& groups, qint64 id)
{
    return std::erase_if(groups, [=](const SchemeGroup& group) { return group.id == id; }) > 0
        || std::ranges::any_of(
            groups, [=](SchemeGroup& group) { return eraseGroup(group.groups, id); });
}

Task<ApiResult<>> OrganizationEdits::removeGroup(qint64 groupId)
{
    co_return co_await settle(
        co_await m_groups->removeGroup(groupId),
        [=](SchemeGroups& groups) { return eraseGroup(groups, groupId); },
        [=](const SchemeGroups& groups) { return !findGroup(groups, groupId); });
}

static SchemePerson* findPerson(SchemeGroups& groups, qint64 id)
{
    SchemeGroup* group = groupOfPerson(groups, id);
    return group ? &*std::ranges::find(group->people, id, &SchemePerson::id) : nullptr;
}

static bool addPerson(SchemeGroups& groups, qint64 groupId, SchemePerson person)
{
    SchemeGroup* group = findGroup(groups, groupId);
    if (!group || !group->groups.empty())
        return false;
    group->people.push_back(std::move(person));
    return true;
}

static QString labelOf(const QString& name, const QString& surname)
{
    return name + u' ' + surname;
}

Task<ApiResult<>> OrganizationEdits::addNewPerson(qint64 groupId, NewPersonForm form)
{
    const auto sameNames = [=](const SchemeGroups& groups) {
        const SchemeGroup* group = findGroup(groups, groupId);
        return group
            ? std::ranges::count_if(group->people,
                  [&](const SchemePerson& person) {
                      return person.name == form.data.name && person.surname == form.data.surname;
                  })
            : 0;
    };
    const auto before = sameNames(m_store->groups());
    const ApiResult<qint64> id = co_await m_people->addNewPerson(groupId, form);
    const auto add = [&](SchemeGroups& groups) {
        const auto& [name, surname, profession, gender] = form.data;
        return addPerson(groups, groupId,
            {.id = *id, .name = name, .surname = surname, .label = labelOf(name, surname)});
    };
    co_return co_await settle(id.withoutValue(), add,
        [=](const SchemeGroups& groups) { return sameNames(groups) > before; });
}

Task<ApiResult<>> OrganizationEdits::editPersonData(OrganizationPerson person, PersonData data)
{
    ApiResult<> reply = co_await m_people->sendPersonData(person.id, data);
    if (isLost(reply)) {
        const auto now = co_await m_people->getOrganizationPerson(person.id);
        if (now && dataOf(*now) == data)
            reply = {};
    }
    if (!reply)
        co_return PersonFailure(PersonFailure::ChangePersonDataFailure);
    m_store->edit([&](SchemeGroups& groups) {
        SchemePerson* shown = findPerson(groups, person.id);
        if (shown) {
            shown->name = data.name;
            shown->surname = data.surname;
            shown->label = labelOf(data.name, data.surname);
            shown->pseudonym = person.pseudonym;
        }
        return shown != nullptr;
    });
    co_return {};
}

Task<ApiResult<>> OrganizationEdits::updatePersonPermissions(qint64 personId, PersonRights rights)
{
    const ApiResult<> reply = co_await m_people->sendPersonPermissions(personId, rights);
    if (reply)
        co_return {};
    if (isLost(reply)) {
        const auto now = co_await m_people->getOrganizationPerson(personId);
        if (now && rightsOf(*now) == rights)
            co_return {};
    }
    co_return PersonFailure(PersonFailure::ChangePersonRoleFailure);
}

// Wherever the person stands.
static bool erasePerson(SchemeGroups& groups, qint64 id)
{
    size_t count = 0;
    for (SchemeGroup& group : groups) {
        count += std::erase_if(
            group.people, [=](const SchemePerson& person) { return person.id == id; });
        count += erasePerson(group.groups, id) ? 1 : 0;
    }
    return count > 0;
}

Task<ApiResult<>> OrganizationEdits::removePerson(qint64 personId)
{
    const auto remove = [=](SchemeGroups& groups) { return erasePerson(groups, personId); };
    const ApiResult<> removed = co_await settle(co_await m_people->removePerson(personId), remove,
        [=](const SchemeGroups& groups) { return !groupOfPerson(groups, personId); });
    co_return removed.mapFailure([](const ApiFailure& failure) -> ApiFailure {
        const auto* refusal = failure.as<HttpFailure>();
        const bool isOwnAccount = refusal && refusal->statusCode == 403;
        return PersonFailure(isOwnAccount ? PersonFailure::RemoveOwnAccountFailure
                                          : PersonFailure::RemovePersonFailure);
    });
}

Task<ApiResult<>> OrganizationEdits::movePersonToGroup(qint64 personId, qint64 groupId)
{
    const auto move = [=](SchemeGroups& groups) {
        const SchemePerson* found = findPerson(groups, personId);
        if (!found)
            return false;
        const SchemePerson person = *found;
        std::erase(groupOfPerson(groups, personId)->people, person);
        return addPerson(groups, groupId, person);
    };
    co_return co_await settle(co_await m_groups->movePersonToGroup(personId, groupId), move,
        [=](const SchemeGroups& groups) {
            const SchemeGroup* group = groupOfPerson(groups, personId);
            return group && group->id == groupId;
        });
}
