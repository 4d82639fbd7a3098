/*
 * Loads, edits and saves the contact permissions of a group that other administrators may be
 * editing too. The state holds the permissions last known to be stored next to the user's choice,
 * and a difference between them means that there is something to save. Saving a list reads the
 * stored one again, merges both, writes the result and confirms it. Choices made in the meantime
 * are merged in at the end and saved in another round.
 */
#include "feature/organization/presentation/groups/group_permissions_dialog_cubit.h"

#include "core/api/confirmed.h"
#include "core/api/settled.h"
#include "core/di/service_container.h"

#include <algorithm>

// Null both for permissions that aren't set and for those that allow everyone. Only two lists can
// be merged, so callers also use this as a test.
static std::optional<SelectedGroupsPermissions> listIn(
    const std::optional<GroupContactPermissions>& permissions)
{
    const auto* ids = permissions ? std::get_if<SelectedGroupsPermissions>(&*permissions) : nullptr;
    return ids ? std::optional(*ids) : std::nullopt;
}

// Lists are compared element by element, so they need one order. Otherwise {5, 2} and {2, 5} would
// look like an unsaved change.
static SelectedGroupsPermissions sorted(SelectedGroupsPermissions ids)
{
    std::ranges::sort(ids);
    return ids;
}

GroupPermissionsDialogCubit::GroupPermissionsDialogCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_edits(services().resolve<OrganizationEdits>())
    , m_store(services().resolve<OrganizationSchemeStore>())
{
}

void GroupPermissionsDialogCubit::loadGroupPermissions(qint64 groupId)
{
    m_groupId = groupId;
    change([&](auto& next) { next.groupPath = groupPath(m_store->groups(), groupId); });
    deliver(settled(m_edits->readGroupPermissions(groupId), "Failed to get group permissions"),
        this, [this](const ApiResult<std::optional<GroupContactPermissions>>& permissions) {
            change([&](auto& next) {
                next.progress.end(permissions.has_value());
                if (!permissions)
                    return;
                // Both are set together, so there is nothing to save right after loading.
                next.stored = next.chosen = *permissions;
                if (const auto ids = listIn(next.stored))
                    next.selectedGroups = *ids;
            });
            if (!permissions)
                checkGroupExists();
        });
}

// Another administrator may have removed the group.
void GroupPermissionsDialogCubit::checkGroupExists()
{
    if (!findGroup(m_store->groups(), m_groupId))
        Q_EMIT gone();
}

void GroupPermissionsDialogCubit::retry()
{
    if (state().progress.isRetrying())
        return;
    change([](auto& next) { next.progress.retry(); });
    loadGroupPermissions(m_groupId);
}

void GroupPermissionsDialogCubit::choose(const GroupContactPermissions& permissions)
{
    // A choice made earlier would be overwritten by the reply.
    if (!state().progress.isLoaded())
        return;
    change([&](auto& next) {
        next.chosen = permissions;
        next.isRefused = false;
    });
}

void GroupPermissionsDialogCubit::chooseEveryone()
{
    choose(AllGroupsPermissions());
}

void GroupPermissionsDialogCubit::chooseSelectedGroups()
{
    // The list survives a switch to everyone, so switching back restores it.
    choose(state().selectedGroups);
}

void GroupPermissionsDialogCubit::setSelectedGroups(const QList<qint64>& ids)
{
    change([&](auto& next) { next.selectedGroups = sorted(ids); });
    choose(state().selectedGroups);
}

// The values of one saving, passed by value so that the user can go on editing. `chosen` changes
// with each merge, while `shown` keeps the choice as it was at the start. `chosen` must be
// declared before `shown`, which is initialized from it.
struct GroupPermissionsDialogCubit::Saving {
    GroupContactPermissions chosen;
    std::optional<GroupContactPermissions> stored;
    GroupContactPermissions shown = chosen; // the user's choice when the saving started
    ApiResult<> result = {};

    // Keeps the changes of other administrators if `chosen`, `stored` and `now` are all lists of
    // groups. Otherwise the user's choice replaces them.
    void merge(const GroupContactPermissions& now)
    {
        const auto ids = listIn(chosen);
        const auto before = listIn(stored);
        const auto idsNow = listIn(now);
        if (ids && before && idsNow)
            chosen = sorted(mergedGroups(*ids, *before, *idsNow));
        // What was just read is the base of the next merge. With the old base, changes that are
        // already merged would be taken for new ones.
        stored = now;
    }
};

Task<bool> GroupPermissionsDialogCubit::isStored(std::shared_ptr<OrganizationEdits> edits,
    qint64 groupId, WhenOffline whenOffline, Saving* permissions)
{
    const auto now = co_await settled(
        edits->readGroupPermissions(groupId, whenOffline), "Failed to get group permissions");
    permissions->result = now.withoutValue();
    if (now)
        permissions->merge(now->value_or(SelectedGroupsPermissions()));
    co_return now.has_value() && permissions->chosen == permissions->stored;
}

Task<GroupPermissionsDialogCubit::Saving> GroupPermissionsDialogCubit::save(
    std::shared_ptr<OrganizationEdits> edits, qint64 groupId, Saving permissions)
{
    // Reading first is needed only for a merge. A change from everyone to a list, or back, is
    // written at once.
    const bool isMerged = listIn(permissions.chosen) && listIn(permissions.stored);
    if (isMerged && co_await isStored(edits, groupId, WhenOffline::fails, &permissions))
        co_return permissions;
    // The first read failed, so nothing is written over a list that may have changed. If that read
    // was skipped, the result still has its initial success.
    if (!permissions.result)
        co_return permissions;
    const ApiResult<> reply
        = co_await settled(edits->updateGroupPermissions(groupId, permissions.chosen),
            "Error occurred when editing group entitlements");
    // The user's changes are stored now. When the confirming read merges again, only differences
    // from the written list count as changes by others.
    if (reply)
        permissions.stored = permissions.chosen;
    const ApiResult<> outcome = co_await confirmed(
        reply, [&] { return isStored(edits, groupId, WhenOffline::waits, &permissions); });
    if (!permissions.result)
        permissions.stored = {}; // unknown, so the next attempt saves the user's choice as it is
    // Replaces the result of the last read, because the caller needs to know how the saving itself
    // ended.
    permissions.result = outcome;
    co_return permissions;
}

void GroupPermissionsDialogCubit::saveGroupPermissions()
{
    if (state().isBusy || !state().canSave())
        return;
    change([](auto& next) {
        next.isBusy = true;
        next.isRefused = false;
    });
    // `chosen` has a value here. It is null only together with `stored`, and then there is nothing
    // to save.
    deliver(save(m_edits, m_groupId, {*state().chosen, state().stored}), this,
        [this](const Saving& outcome) { endSaving(outcome); });
}

// Shows the stored permissions, with the changes that the user has made since the saving started.
void GroupPermissionsDialogCubit::endSaving(const Saving& outcome)
{
    // Merges once more, with the choice at the start of the saving as the base. What the user has
    // changed since then is applied to the outcome.
    Saving shown{*state().chosen, outcome.shown};
    shown.merge(outcome.chosen);
    change([&](auto& next) {
        next.isBusy = false;
        next.isRefused = !outcome.result;
        next.stored = outcome.stored;
        next.chosen = shown.chosen;
        if (const auto ids = listIn(shown.chosen))
            next.selectedGroups = *ids;
    });
    // If the user's later changes still differ from what is stored, they are saved before the
    // signal is sent.
    if (outcome.result)
        return state().canSave() ? saveGroupPermissions() : Q_EMIT saved();
    Q_EMIT groupsChanged();
    checkGroupExists();
}
