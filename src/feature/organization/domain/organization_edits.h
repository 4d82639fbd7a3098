#pragma once

#include "feature/organization/domain/organization_group_repository.h"
#include "feature/organization/domain/organization_scheme_store.h"

// A group of that name stands there already.
class GroupNameTakenFailure : public AppFailure { };

struct PersonInGroup {
    OrganizationPerson person;
    std::optional<GroupContactPermissions> permissions; // of the group

    bool operator==(const PersonInGroup&) const = default;
};

// Changes the company: first at the service, then in the scheme that everybody sees. After a
// refusal the scheme is read again: others may have changed it.
class OrganizationEdits : public KeptAlive {
public:
    OrganizationEdits(std::shared_ptr<OrganizationGroupRepository> groups,
        std::shared_ptr<OrganizationUserRepository> people,
        std::shared_ptr<OrganizationSchemeStore> store)
        : m_groups(std::move(groups))
        , m_people(std::move(people))
        , m_store(std::move(store))
    {
    }

    // Without a parent it is an outermost one.
    Task<ApiResult<>> addGroup(QString name, std::optional<qint64> parentId);
    Task<ApiResult<>> renameGroup(qint64 groupId, QString name);
    Task<ApiResult<>> removeGroup(qint64 groupId);

    // Nothing while nobody has said anything.
    Task<ApiResult<std::optional<GroupContactPermissions>>> readGroupPermissions(
        qint64 groupId, WhenOffline whenOffline = WhenOffline::waits);
    Task<ApiResult<>> updateGroupPermissions(qint64 groupId, GroupContactPermissions permissions);

    // Others may have changed or moved the person. Then the scheme shows that, too.
    Task<ApiResult<PersonInGroup>> readPerson(
        qint64 personId, WhenOffline whenOffline = WhenOffline::waits);

    Task<ApiResult<>> addNewPerson(qint64 groupId, NewPersonForm form);
    Task<ApiResult<>> inviteExistingUser(qint64 groupId, QString qvNumber);
    Task<ApiResult<>> editPersonData(OrganizationPerson person, PersonData data);
    Task<ApiResult<>> updatePersonPermissions(qint64 personId, PersonRights rights);
    Task<ApiResult<>> resetPersonPassword(qint64 personId);
    Task<ApiResult<>> removePerson(qint64 personId);
    Task<ApiResult<>> movePersonToGroup(qint64 personId, qint64 groupId);

private:
    using HasHappened = std::function<bool(const SchemeGroups&)>;
    // Brings the scheme to what the answer tells.
    Task<> follow(ApiResult<> answer, OrganizationSchemeStore::Edit edit = {});
    Task<ApiResult<>> show(
        ApiResult<> answer, OrganizationSchemeStore::Edit edit, HasHappened hasHappened);
    Task<bool> isNow(HasHappened hasHappened);
    using HasChanged = std::function<bool(const OrganizationPerson&)>;
    Task<ApiResult<>> confirmedForPerson(
        qint64 personId, ApiResult<> answer, HasChanged hasChanged);
    Task<bool> isPersonNow(qint64 personId, HasChanged hasChanged);
    Task<bool> isAmongNewPeople(QString email, qint64 groupId, std::vector<SchemePerson> before);

    std::shared_ptr<OrganizationGroupRepository> m_groups;
    std::shared_ptr<OrganizationUserRepository> m_people;
    std::shared_ptr<OrganizationSchemeStore> m_store;
};
