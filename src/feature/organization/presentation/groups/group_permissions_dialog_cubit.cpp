#include "feature/organization/presentation/groups/group_permissions_dialog_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "feature/organization/domain/organization_scheme_store.h"

static GroupIds selectedIn(const std::optional<GroupContactPermissions>& permissions)
{
    const auto* selected
        = permissions ? std::get_if<SelectedGroupsPermissions>(&*permissions) : nullptr;
    return selected ? *selected : GroupIds();
}

GroupPermissionsDialogCubit::GroupPermissionsDialogCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_groups(services().resolve<OrganizationGroupRepository>())
{
}

void GroupPermissionsDialogCubit::loadGroupPermissions(qint64 groupId)
{
    m_groupId = groupId;
    change([&](auto& next) {
        next.groupPath
            = groupPath(services().resolve<OrganizationSchemeStore>()->groups(), groupId);
    });
    deliver(settled(m_groups->getGroupPermissions(groupId), "Failed to get group permissions"),
        this, [this](const ApiResult<std::optional<GroupContactPermissions>>& permissions) {
            change([&](auto& next) {
                next.progress.end(permissions.has_value());
                if (!permissions)
                    return;
                next.stored = next.chosen = *permissions;
                next.selectedGroups = selectedIn(next.stored);
            });
        });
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
    if (!state().progress.isLoaded() || state().isBusy)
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
    choose(state().selectedGroups);
}

void GroupPermissionsDialogCubit::setSelectedGroups(const QList<qint64>& ids)
{
    change([&](auto& next) { next.selectedGroups = ids; });
    choose(ids);
}

static Task<ApiResult<>> save(std::shared_ptr<OrganizationGroupRepository> groups, qint64 id,
    GroupContactPermissions chosen, std::optional<GroupContactPermissions> before)
{
    if (!groups->canChange())
        co_return NoReplyFailure();
    if (auto* selected = std::get_if<SelectedGroupsPermissions>(&chosen)) {
        const auto now = co_await groups->getGroupPermissions(id);
        if (!now)
            co_return now.error();
        *selected = mergedGroups(*selected, selectedIn(before), selectedIn(*now));
    }
    co_return co_await groups->updateGroupPermissions(id, chosen);
}

void GroupPermissionsDialogCubit::saveGroupPermissions()
{
    if (state().isBusy || !state().canSave())
        return;
    change([](auto& next) {
        next.isBusy = true;
        next.isRefused = false;
    });
    deliver(settled(save(m_groups, m_groupId, *state().chosen, state().stored),
                "Error occurred when editing group entitlements"),
        this, [this](const ApiResult<>& done) {
            change([&](auto& next) {
                next.isBusy = false;
                next.isRefused = !done;
            });
            if (done)
                Q_EMIT saved();
        });
}
