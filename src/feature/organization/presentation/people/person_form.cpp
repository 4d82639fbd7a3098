/*
 * Merges newly read data of a person into a form that is being edited, and derives from the form
 * what to send. A field counts as edited when it differs from the data stored before, so no
 * separate marks are needed.
 */
#include "feature/organization/presentation/people/person_form.h"

#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

static void updateUnedited(TextInput& input, const QString& before, const QString& now)
{
    // With Anna stored before and Anne now, an untouched Anna becomes Anne, while a typed Ania
    // stays. Equal stored values leave the input as it is.
    if (input.value == before && before != now)
        input = input.edited(now);
}

template <class T>
static void updateUnedited(T& shown, const T& before, const T& now)
{
    if (shown == before)
        shown = now;
}

void PersonForm::merge(const PersonInGroup& now)
{
    // The old data is needed below to recognize edits, so it is taken out in the same step that
    // stores the new data.
    const OrganizationPerson before = std::exchange(saved, now.person);
    reachable = ReachableGroups::of(saved.groupId, now.permissions);
    updateUnedited(firstName, before.name, saved.name);
    updateUnedited(surname, before.surname, saved.surname);
    updateUnedited(position, before.profession, saved.profession);
    updateUnedited(gender, before.gender, saved.gender);
    updateUnedited(isAdmin, before.isOrganizationAdmin(), saved.isOrganizationAdmin());

    const GroupIds groupsBefore = before.targetGroupIds();
    const GroupIds groupsNow = saved.targetGroupIds();
    GroupIds edited;
    for (const qint64 id : std::as_const(selectedGroups)) {
        // Drops ticks for groups that have become reachable anyway, unless the saved permissions
        // contained them.
        if (groupsBefore.contains(id) || !reachable.ids.contains(id))
            edited.append(id);
    }
    selectedGroups = mergedGroups(edited, groupsBefore, groupsNow);
    const bool hadGroups = !groupsBefore.isEmpty();
    // The switch follows the service only if the user hasn't changed it and the stored list went
    // from empty to filled or back. For example, with no groups before, the switch off and group 7
    // stored now, it turns on if any group is selected after the merge.
    if (isSpecific == hadGroups && hadGroups == groupsNow.isEmpty())
        isSpecific = !selectedGroups.isEmpty();
}

void PersonForm::choose(const GroupIds& groups)
{
    selectedGroups = groups;
    for (const qint64 id : saved.targetGroupIds()) {
        // Without these, the saved permissions would look changed although the user has unticked
        // nothing.
        if (reachable.ids.contains(id))
            selectedGroups.append(id);
    }
}

PersonForm PersonForm::validated() const
{
    PersonForm next = *this;
    next.firstName = validateInput(firstName, FirstNameValidator());
    next.surname = validateInput(surname, SurnameValidator());
    next.position = validateInput(position, JobTitleValidator());
    return next;
}

bool PersonForm::hasErrors() const
{
    return hasInputErrors(firstName) || hasInputErrors(surname) || hasInputErrors(position);
}

bool PersonForm::hasChangedRights() const
{
    // Compares sets, so ticking the same groups in another order isn't a change.
    const auto inAnyOrder = [](const GroupIds& ids) { return QSet(ids.begin(), ids.end()); };
    return isAdmin != saved.isOrganizationAdmin()
        || inAnyOrder(ownGroups()) != inAnyOrder(saved.targetGroupIds());
}

PersonRights PersonForm::rights() const
{
    PersonRights rights{.isAdmin = isAdmin};
    for (const qint64 id : ownGroups()) {
        // Reachable groups need no permission of their own, so they aren't sent.
        if (!reachable.ids.contains(id))
            rights.groups.append(id);
    }
    return rights;
}
