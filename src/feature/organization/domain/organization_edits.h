#pragma once

#include "feature/organization/domain/organization_group_repository.h"
#include "feature/organization/domain/organization_scheme_store.h"

// The parent group already has a subgroup with this name.
class GroupNameTakenFailure : public AppFailure { };

struct PersonInGroup {
    OrganizationPerson person;
    std::optional<GroupContactPermissions> permissions; // the group's; null if never set

    bool operator==(const PersonInGroup&) const = default;
};

// Changes the company at the organization service, then in the shown scheme. Reloads the scheme
// after a refusal, since another administrator may have changed the company.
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

    // Adds a top-level group if `parentId` is null.
    Task<ApiResult<>> addGroup(QString name, std::optional<qint64> parentId);
    Task<ApiResult<>> renameGroup(qint64 groupId, QString name);
    Task<ApiResult<>> removeGroup(qint64 groupId);

    // Null if the permissions were never set.
    Task<ApiResult<std::optional<GroupContactPermissions>>> readGroupPermissions(
        qint64 groupId, WhenOffline whenOffline = WhenOffline::waits);
    Task<ApiResult<>> updateGroupPermissions(qint64 groupId, GroupContactPermissions permissions);

    // Also updates the person in the scheme, since another administrator may have changed or moved
    // them.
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
    // Applies `edit` to the scheme if the request succeeded. Reloads the scheme if it seems
    // outdated.
    Task<> updateScheme(ApiResult<> reply, OrganizationSchemeStore::Edit edit = {});
    Task<ApiResult<>> updateAndConfirm(
        ApiResult<> reply, OrganizationSchemeStore::Edit edit, HasHappened hasHappened);
    Task<bool> reloadAndCheck(HasHappened hasHappened);
    using HasChanged = std::function<bool(const OrganizationPerson&)>;
    Task<ApiResult<>> confirmedForPerson(qint64 personId, ApiResult<> reply, HasChanged hasChanged);
    Task<bool> fetchAndCheckPerson(qint64 personId, HasChanged hasChanged);
    Task<bool> isAmongNewPeople(QString email, qint64 groupId, std::vector<SchemePerson> before);

    std::shared_ptr<OrganizationGroupRepository> m_groups;
    std::shared_ptr<OrganizationUserRepository> m_people;
    std::shared_ptr<OrganizationSchemeStore> m_store;
};
