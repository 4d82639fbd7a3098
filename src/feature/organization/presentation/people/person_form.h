#pragma once

#include "core/ui/validation/input_value.h"
#include "feature/organization/domain/organization_edits.h"
#include "feature/organization/presentation/people/reachable_groups.h"

// A person's data as they are edited here, while others may edit them, too.
struct PersonForm {
    OrganizationPerson saved; // as the service has it
    ReachableGroups reachable;
    TextInput firstName;
    TextInput surname = InputValue<QString>::optional();
    TextInput position = InputValue<QString>::optional();
    Gender gender = Gender::other;
    bool isAdmin = false;
    bool isSpecific = false; // may contact more groups than the own one may
    GroupIds selectedGroups;

    // Shows what the service says now. Only what has been edited here stays.
    void take(const PersonInGroup& now);

    // Takes what the picker tells: nothing of reachable groups, from which nobody can take the
    // tick.
    void choose(const GroupIds& groups);

    PersonForm validated() const;
    bool hasErrors() const;

    bool hasOtherData() const { return data() != dataOf(saved); }
    bool hasOtherRights() const;
    PersonData data() const { return {firstName.value, surname.value, position.value, gender}; }
    PersonRights rights() const;

    bool operator==(const PersonForm&) const = default;

private:
    GroupIds ownGroups() const { return isSpecific && !isAdmin ? selectedGroups : GroupIds(); }
};
