/*
 * Runs the dialogs that add, rename and remove a group. Opening a dialog for a group replaces its
 * state with a new one built from the stored scheme. Submitting marks the state as busy, sends the
 * edit and writes the outcome into the state, and only then is success signalled. The busy flag
 * also keeps a second request from starting while one is running.
 */
#include "feature/organization/presentation/groups/group_dialog_cubits.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

using namespace std::chrono_literals;

// A group that isn't in the scheme gets an empty name.
static GroupDialogState stateFor(qint64 groupId)
{
    const auto& groups = services().resolve<OrganizationSchemeStore>()->groups();
    const SchemeGroup* group = findGroup(groups, groupId);
    return {.groupName = group ? group->name : QString(), .groupPath = groupPath(groups, groupId)};
}

AddGroupDialogCubit::AddGroupDialogCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void AddGroupDialogCubit::setParentGroup(qint64 groupId)
{
    m_parentId = groupId;
    emit(stateFor(groupId));
}

void AddGroupDialogCubit::onNameChanged(const QString& text)
{
    change([&](auto& next) {
        next.name = next.name.edited(text);
        next.hasFailed = false;
    });
}

void AddGroupDialogCubit::submitGroupName()
{
    if (state().isBusy)
        return;
    const TextInput name = validateInput(state().name, GroupNameValidator());
    change([&](auto& next) {
        next.name = name;
        // Becomes busy only if the name is valid, so the check below also ends the submission of
        // an invalid name, with its errors now in the state.
        next.isBusy = !hasInputErrors(name);
        next.hasFailed = false;
    });
    if (!state().isBusy)
        return;
    const auto edits = services().resolve<OrganizationEdits>();
    // Without a parent id the new group is a top-level one.
    deliver(settled(edits->addGroup(name.value, m_parentId),
                m_parentId ? "Error adding a subgroup" : "Error adding a group"),
        this, [this](const ApiResult<>& done) {
            change([&](auto& next) {
                // Stays true after success, so that a second submission can't add the group again.
                next.isBusy = done.has_value(); // the dialog is still there for a moment
                next.hasFailed = !done;
                // A taken name is shown as an error of the input instead of a general failure.
                // Which error it is depends on whether a parent is set.
                if (!done && done.error().template as<GroupNameTakenFailure>()) {
                    next.hasFailed = false;
                    next.name = next.name.validated(
                        ValidationErrors{m_parentId ? FieldErrorKind::subgroupNameTaken
                                                    : FieldErrorKind::groupNameTaken});
                }
            });
            if (done)
                Q_EMIT added();
        });
}

RenameGroupDialogCubit::RenameGroupDialogCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void RenameGroupDialogCubit::startRenaming(qint64 groupId)
{
    m_groupId = groupId;
    GroupDialogState start = stateFor(groupId);
    // The input starts with the current name, so canRename() is false until the text differs from
    // it.
    start.name = start.name.edited(start.groupName);
    emit(start);
}

void RenameGroupDialogCubit::onNameChanged(const QString& text)
{
    change([&](auto& next) { next.name = next.name.edited(text); });
}

// The pause keeps the progress indicator visible for a moment.
static Task<ApiResult<>> renameAfterPause(
    std::shared_ptr<OrganizationEdits> edits, std::shared_ptr<Clock> clock, qint64 id, QString name)
{
    // The parameters are taken by value, because the coroutine still needs them after the caller
    // has returned.
    co_await waitFor(clock, 400ms);
    co_return co_await edits->renameGroup(id, name);
}

void RenameGroupDialogCubit::saveGroupName()
{
    // Saving an unchanged or empty name does nothing and sends no request.
    if (state().isBusy || !state().canRename())
        return;
    const TextInput name = validateInput(state().name, GroupNameValidator());
    change([&](auto& next) {
        next.name = name;
        next.isBusy = !hasInputErrors(name);
    });
    if (!state().isBusy)
        return;
    auto renaming = renameAfterPause(services().resolve<OrganizationEdits>(),
        services().resolve<Clock>(), m_groupId, name.value);
    deliver(settled(std::move(renaming), "Failed to rename group"), this,
        [this](const ApiResult<>& done) {
            change([&](auto& next) {
                // Reset on success too, unlike when adding a group.
                next.isBusy = false;
                next.hasFailed = !done;
            });
            if (done)
                Q_EMIT saved();
        });
}

RemoveGroupDialogCubit::RemoveGroupDialogCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void RemoveGroupDialogCubit::start(qint64 groupId)
{
    m_groupId = groupId;
    emit(stateFor(groupId));
}

void RemoveGroupDialogCubit::removeGroup()
{
    if (state().isBusy)
        return;
    change([](auto& next) { next.isBusy = true; });
    deliver(settled(services().resolve<OrganizationEdits>()->removeGroup(m_groupId),
                "Failed to remove group"),
        this, [this](const ApiResult<>& done) {
            change([&](auto& next) {
                // After a failure the dialog is free again, so the user can repeat the removal for
                // the same group.
                next.isBusy = false;
                next.hasFailed = !done;
            });
            if (done)
                Q_EMIT removed();
        });
}
