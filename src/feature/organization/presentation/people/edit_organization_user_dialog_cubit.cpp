#include "feature/organization/presentation/people/edit_organization_user_dialog_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/domain/signed_in_user.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"
#include "feature/organization/domain/person_failure.h"

using namespace std::chrono_literals;

EditOrganizationUserDialogCubit::EditOrganizationUserDialogCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_people(services().resolve<OrganizationUserRepository>())
    , m_edits(services().resolve<OrganizationEdits>())
    , m_store(services().resolve<OrganizationSchemeStore>())
    , m_clock(services().resolve<Clock>())
{
}

void EditOrganizationUserDialogCubit::loadEditedPerson(qint64 personId)
{
    emit({});
    deliver(settled(m_people->getOrganizationPerson(personId)), this,
        [this](const ApiResult<OrganizationPerson>& person) {
            if (person)
                begin(*person);
            else
                change([](auto& next) { next.hasFailed = true; });
        });
}

void EditOrganizationUserDialogCubit::begin(const OrganizationPerson& person)
{
    change([&](auto& next) {
        next.saved = person;
        next.firstName = next.firstName.edited(person.name);
        next.surname = next.surname.edited(person.surname);
        next.position = next.position.edited(person.profession);
        next.gender = person.gender;
        next.isAdmin = person.isOrganizationAdmin();
        next.selectedGroups = person.targetGroupIds();
        next.isSpecific = !next.selectedGroups.isEmpty();
    });
    loadReachable(person.groupId, false);
}

// What else has been typed stays.
void EditOrganizationUserDialogCubit::loadReachable(qint64 groupId, bool isMove)
{
    const auto groups = services().resolve<OrganizationGroupRepository>();
    deliver(settled(groups->getGroupPermissions(groupId)), this,
        [=, this](const ApiResult<std::optional<GroupContactPermissions>>& permissions) {
            change([&](auto& next) {
                next.hasFailed = !permissions;
                next.isLoaded = permissions.has_value();
                if (permissions)
                    next.reachable = ReachableGroups::of(groupId, *permissions);
            });
            if (permissions)
                isMove ? Q_EMIT moved() : followGroup();
        });
}

void EditOrganizationUserDialogCubit::followGroup()
{
    m_scheme = m_store->scheme.subscribe([this](const std::optional<OrganizationScheme>&) {
        const SchemeGroup* group = groupOfPerson(m_store->groups(), state().saved.id);
        if (!group)
            return;
        const bool isMove = group->id != state().saved.groupId;
        change([&](auto& next) {
            next.groupPath = groupPath(m_store->groups(), group->id);
            next.saved.groupId = group->id;
        });
        if (isMove)
            loadReachable(group->id, true);
    });
}

void EditOrganizationUserDialogCubit::setFirstName(const QString& text)
{
    change([&](auto& next) { next.firstName = next.firstName.edited(text); });
}

void EditOrganizationUserDialogCubit::setSurname(const QString& text)
{
    change([&](auto& next) { next.surname = next.surname.edited(text); });
}

void EditOrganizationUserDialogCubit::setPosition(const QString& text)
{
    change([&](auto& next) { next.position = next.position.edited(text); });
}

void EditOrganizationUserDialogCubit::setGender(int gender)
{
    change([=](auto& next) { next.gender = genderOf(gender); });
}

void EditOrganizationUserDialogCubit::setEntitlements(bool areSpecific)
{
    change([=](auto& next) { next.isSpecific = areSpecific; });
}

void EditOrganizationUserDialogCubit::setSelectedGroups(const QList<qint64>& ids)
{
    change([&](auto& next) { next.selectedGroups = ids; });
}

void EditOrganizationUserDialogCubit::setAdmin(bool isAdmin)
{
    change([=](auto& next) {
        next.isAdmin = isAdmin;
        next.isSpecific = next.isSpecific && isAdmin;
    });
}

namespace {
struct SaveOutcome {
    std::optional<ApiResult<>> data; // nothing when there was nothing to save
    std::optional<ApiResult<>> rights;
};
}

// A refusal of the one doesn't stop the other.
static Task<SaveOutcome> save(std::shared_ptr<OrganizationEdits> edits, OrganizationPerson person,
    PersonData data, PersonRights rights)
{
    SaveOutcome outcome;
    if (data != dataOf(person))
        outcome.data = co_await settled(edits->editPersonData(person, data));
    if (rights != rightsOf(person))
        outcome.rights = co_await settled(edits->updatePersonPermissions(person.id, rights));
    co_return outcome;
}

static std::vector<PersonPermission> permissionsFor(const PersonRights& rights)
{
    using enum OrganizationPermissionType;
    if (rights.isAdmin)
        return {{writeAll, {}}, {readAll, {}}};
    std::vector<PersonPermission> permissions;
    permissions.reserve(size_t(rights.groups.size()));
    for (const qint64 id : rights.groups)
        permissions.push_back({readUnit, id});
    return permissions;
}

void EditOrganizationUserDialogCubit::saveEditedPerson()
{
    if (!state().isLoaded || state().isSaving)
        return;
    change([](auto& next) {
        next.firstName = validateInput(next.firstName, FirstNameValidator());
        next.surname = validateInput(next.surname, SurnameValidator());
        next.position = validateInput(next.position, JobTitleValidator());
        next.isSaving = !hasInputErrors(next.firstName) && !hasInputErrors(next.surname)
            && !hasInputErrors(next.position);
        next.failure = {};
        next.isPasswordSent = false;
    });
    if (!state().isSaving)
        return;
    const PersonData data = state().data();
    const PersonRights rights = state().rights();
    deliver(save(m_edits, state().saved, data, rights), this, [=, this](const SaveOutcome& done) {
        change([&](auto& next) {
            next.isSaving = false;
            if (done.data && *done.data) {
                next.saved.name = data.name;
                next.saved.surname = data.surname;
                next.saved.profession = data.profession;
                next.saved.gender = data.gender;
            } else if (done.data) {
                next.failure = done.data->error();
            }
            if (done.rights && *done.rights)
                next.saved.permissions = permissionsFor(rights);
        });
        if (done.rights && !*done.rights)
            takeRightsRefusal(done.rights->error());
        if (!state().failure.isShown())
            Q_EMIT saved();
    });
}

void EditOrganizationUserDialogCubit::takeRightsRefusal(const ApiFailure& failure)
{
    const bool wasAdmin = state().saved.isOrganizationAdmin();
    const auto own = QString::number(services().resolve<SignedInUser>()->number);
    const bool isOwn = wasAdmin && state().qvNumber() == own;
    change([&](auto& next) {
        next.isAdmin = wasAdmin;
        next.failure = isOwn ? ApiFailure(PersonFailure(PersonFailure::RemoveOwnAdminRightsFailure))
                             : failure;
    });
}

void EditOrganizationUserDialogCubit::resetEditedPersonPassword()
{
    if (!state().isLoaded || !state().canReset())
        return;
    change([](auto& next) {
        next.resetLocks = 2;
        next.failure = {};
        next.isPasswordSent = false;
    });
    m_resetPause = m_clock->after(5s, [this] { unlockReset(); });
    deliver(settled(m_people->resetPersonPassword(state().saved.id)), this,
        [this](const ApiResult<>& done) {
            change([&](auto& next) {
                next.isPasswordSent = done.has_value();
                next.failure = ShownFailure::of(done);
            });
            unlockReset();
        });
}

void EditOrganizationUserDialogCubit::unlockReset()
{
    change([](auto& next) { --next.resetLocks; });
}

void EditOrganizationUserDialogCubit::removeEditedPerson()
{
    if (!state().isLoaded || state().isRemoving)
        return;
    change([](auto& next) {
        next.isRemoving = true;
        next.failure = {};
        next.isPasswordSent = false;
    });
    deliver(
        settled(m_edits->removePerson(state().saved.id)), this, [this](const ApiResult<>& done) {
            change([&](auto& next) {
                next.isRemoving = false;
                next.failure = ShownFailure::of(done);
            });
            if (done)
                Q_EMIT removed();
        });
}
