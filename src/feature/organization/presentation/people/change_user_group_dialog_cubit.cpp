/*
 * Moves a person to another group in three steps: start with the person, select a group, save.
 * Starting looks up the current group in the loaded scheme, and saving sends the selected one and
 * reports success by a signal.
 */
#include "feature/organization/presentation/people/change_user_group_dialog_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"

ChangeUserGroupDialogCubit::ChangeUserGroupDialogCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void ChangeUserGroupDialogCubit::startChangeUserGroup(qint64 personId)
{
    m_personId = personId;
    const auto& groups = services().resolve<OrganizationSchemeStore>()->groups();
    const SchemeGroup* group = groupOfPerson(groups, personId);
    // A person who isn't found in the scheme gets the group id 0, so that selecting a group with
    // any other id still allows saving.
    const qint64 id = group ? group->id : 0;
    // Replaces the whole state, which also drops the selection and the refusal left by a previous
    // person.
    emit({.currentPath = groupPath(groups, id), .currentGroupId = id});
}

void ChangeUserGroupDialogCubit::selectNewGroup(const QList<qint64>& ids)
{
    // Ignored while a move is being saved, so the selection on screen remains the one that was
    // sent.
    if (ids.isEmpty() || state().isBusy)
        return;
    change([&](auto& next) {
        // The picker hands over a list, but a person moves to one group, so only the first id
        // counts.
        next.selectedGroupId = ids.first();
        next.isRefused = false;
    });
}

void ChangeUserGroupDialogCubit::saveNewGroup()
{
    if (state().isBusy || !state().canSaveNewGroup())
        return;
    change([](auto& next) {
        next.isBusy = true;
        next.isRefused = false;
    });
    const auto edits = services().resolve<OrganizationEdits>();
    deliver(settled(edits->movePersonToGroup(m_personId, *state().selectedGroupId),
                "Failed to move user to another group"),
        this, [this](const ApiResult<>& done) {
            change([&](auto& next) {
                next.isBusy = false;
                next.isRefused = !done;
            });
            if (done)
                Q_EMIT moved();
        });
}
