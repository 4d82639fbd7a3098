/*
 * Loads a person into an editable form, keeps it in step with the service and the scheme, and
 * saves, removes or resets the password on request. Every answer about the person goes through
 * merge(), which replaces the stored data but keeps the user's edits. A save runs as a coroutine
 * on a copy of the form, and endSaving() brings its outcome back into the state.
 * loadEditedPerson() must come first, and saving, removing and resetting do nothing until the
 * person is loaded.
 */
#include "feature/organization/presentation/people/edit_organization_user_dialog_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/domain/signed_in_user.h"
#include "feature/organization/domain/person_failure.h"

EditOrganizationUserDialogCubit::EditOrganizationUserDialogCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_edits(services().resolve<OrganizationEdits>())
    , m_store(services().resolve<OrganizationSchemeStore>())
    , m_password(std::make_shared<PasswordReset>(m_edits, services().resolve<Clock>()))
{
    m_resets = m_password->isReady.subscribe(
        [this](bool isReady) { change([=](auto& next) { next.canReset = isReady; }); });
}

void EditOrganizationUserDialogCubit::loadEditedPerson(qint64 personId)
{
    m_personId = personId;
    // Marks the form as not loaded before subscribing, so followGroup() can't start a read of its
    // own beside the one below.
    change([](auto& next) { next.progress = {}; });
    m_scheme = m_store->scheme.subscribe([this](const auto&) { followGroup(); });
    read();
}

void EditOrganizationUserDialogCubit::read()
{
    deliver(
        settled(m_edits->readPerson(m_personId), "Failed to fetch a person and their permissions"),
        this, [this, isNewest = m_reads.begin()](const ApiResult<PersonInGroup>& now) {
            // Reads can overlap, for example when the person is moved while one is running. Only
            // the latest may change the state.
            if (!isNewest())
                return;
            if (now)
                merge(*now);
            else if (state().progress.isLoaded())
                return; // keeps the typed data
            change([&](auto& next) { next.progress.end(now.has_value()); });
        });
}

void EditOrganizationUserDialogCubit::merge(const PersonInGroup& now)
{
    // Copies just the form part of the state, to compare the groups before and after.
    const PersonForm before = state();
    change([&](auto& next) { next.merge(now); });
    if (state().reachable != before.reachable || state().selectedGroups != before.selectedGroups)
        Q_EMIT groupsChanged();
}

void EditOrganizationUserDialogCubit::followGroup()
{
    const SchemeGroup* group = groupOfPerson(m_store->groups(), m_personId);
    if (!group)
        return;
    change([&](auto& next) { next.groupPath = groupPath(m_store->groups(), group->id); });
    // Remembers the group and tells whether it differs from the last one shown, so that other
    // changes of the scheme don't cause a read.
    const bool isMove = std::exchange(m_shownGroupId, group->id) != group->id;
    // A new group brings other reachable groups, so the person is read again, unless the saved
    // data already names that group. No read starts before the first load has ended or during a
    // save, which fetches the person itself.
    if (isMove && group->id != state().saved.groupId && state().progress.isLoaded()
        && !state().isSaving)
        read();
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
    // Goes through choose(), since the picker's list lacks the reachable groups that are in the
    // saved permissions.
    change([&](auto& next) { next.choose(ids); });
}

void EditOrganizationUserDialogCubit::setAdmin(bool isAdmin)
{
    change([=](auto& next) {
        next.isAdmin = isAdmin;
        next.isSpecific = next.isSpecific && isAdmin;
    });
}

struct EditOrganizationUserDialogCubit::SaveOutcome {
    std::optional<PersonInGroup> now; // null if nothing was requested, or after a failure
    ApiResult<> data;
    ApiResult<> rights;
};

// Fetches the person first, since another administrator may have changed other fields. Data and
// permissions are saved independently: a refusal of one doesn't stop the other.
Task<EditOrganizationUserDialogCubit::SaveOutcome> EditOrganizationUserDialogCubit::save(
    std::shared_ptr<OrganizationEdits> edits, PersonForm form)
{
    SaveOutcome outcome;
    if (!form.hasChangedData() && !form.hasChangedRights())
        co_return outcome;
    // Set in advance as the result for a failed fetch, and cleared once the fetch succeeds.
    outcome.data = PersonFailure(PersonFailure::ChangePersonDataFailure);
    auto now = co_await settled(edits->readPerson(form.saved.id, WhenOffline::fails),
        "Failed to fetch a person and their permissions");
    if (!now)
        co_return outcome;
    outcome.data = {};
    // Rebases the edits on the newest data. If someone else has already stored the same values,
    // nothing differs any more and the requests below are skipped.
    form.merge(*now);
    if (form.hasChangedData()) {
        outcome.data = co_await settled(
            edits->editPersonData(now->person, form.data()), "Failed to change user data");
        // Writes the stored values into the fetched person, so that the outcome describes the
        // person after the save without another read.
        if (outcome.data)
            setData(now->person, form.data());
    }
    if (form.hasChangedRights()) {
        outcome.rights
            = co_await settled(edits->updatePersonPermissions(form.saved.id, form.rights()),
                "Failed to change user permissions");
        if (outcome.rights)
            setRights(now->person, form.rights());
    }
    outcome.now = *now;
    co_return outcome;
}

void EditOrganizationUserDialogCubit::saveEditedPerson()
{
    if (!state().progress.isLoaded() || state().isBusy())
        return;
    change([](auto& next) {
        // validated() returns only the form part, so the assignment goes to the base and leaves
        // the progress and the flags alone.
        static_cast<PersonForm&>(next) = next.validated();
        next.isSaving = !next.hasErrors();
        next.failure = {};
        next.isPasswordSent = false;
    });
    if (!state().isSaving) {
        Q_EMIT refused();
        return;
    }
    deliver(
        save(m_edits, state()), this, [this](const SaveOutcome& outcome) { endSaving(outcome); });
}

void EditOrganizationUserDialogCubit::endSaving(const SaveOutcome& outcome)
{
    // Has to come before the comparison below, which needs the newly saved data. Say the name was
    // Anna, Anne was saved, and the user has typed Annie since: Annie stays in the field, differs
    // from the saved Anne, and is saved next.
    if (outcome.now)
        merge(*outcome.now);
    change([&](auto& next) {
        next.isSaving = false;
        next.failure = ShownFailure::of(outcome.data);
    });
    // Comes after the failure of the data was set, so a refusal of the permissions replaces it.
    if (!outcome.rights)
        showRightsRefusal(outcome.rights.error());
    // Stops here after a failure, as the refused edits still differ from the saved data and would
    // be sent again without end.
    if (state().failure.isShown())
        return;
    if (state().hasChangedData() || state().hasChangedRights())
        saveEditedPerson(); // saves edits that the user made during this save
    else
        Q_EMIT saved();
}

void EditOrganizationUserDialogCubit::showRightsRefusal(const ApiFailure& failure)
{
    // Read from the saved data, because isAdmin in the form holds the refused choice.
    const bool wasAdmin = state().saved.isOrganizationAdmin();
    const auto own = QString::number(services().resolve<SignedInUser>()->number);
    const bool isOwn = wasAdmin && state().qvNumber() == own;
    change([&](auto& next) {
        // Puts the switch back to what the service has stored.
        next.isAdmin = wasAdmin;
        next.failure = isOwn ? ApiFailure(PersonFailure(PersonFailure::RemoveOwnAdminRightsFailure))
                             : failure;
    });
}

void EditOrganizationUserDialogCubit::resetEditedPersonPassword()
{
    // canReset follows PasswordReset::isReady, and this check is what holds back a second request,
    // as send() doesn't check it.
    if (!state().progress.isLoaded() || !state().canReset)
        return;
    change([](auto& next) {
        next.failure = {};
        next.isPasswordSent = false;
    });
    deliver(m_password->send(m_personId), this, [this](const ApiResult<>& sent) {
        change([&](auto& next) {
            next.isPasswordSent = sent.has_value();
            next.failure = ShownFailure::of(sent);
        });
    });
}

void EditOrganizationUserDialogCubit::removeEditedPerson()
{
    if (!state().progress.isLoaded() || state().isBusy())
        return;
    change([](auto& next) {
        // Makes isBusy() true, which blocks both a save and a second removal until the answer
        // arrives.
        next.isRemoving = true;
        next.failure = {};
        next.isPasswordSent = false;
    });
    deliver(settled(m_edits->removePerson(m_personId), "Failed to remove user"), this,
        [this](const ApiResult<>& done) {
            change([&](auto& next) {
                next.isRemoving = false;
                next.failure = ShownFailure::of(done);
            });
            if (done)
                Q_EMIT removed();
        });
}
