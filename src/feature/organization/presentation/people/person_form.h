#pragma once

#include "core/ui/validation/input_value.h"
#include "feature/organization/domain/organization_edits.h"
#include "feature/organization/presentation/people/reachable_groups.h"

// The edited data of a person. Another administrator may be editing the same person.
struct PersonForm {
    OrganizationPerson saved; // as stored by the service
    ReachableGroups reachable;
    TextInput firstName;
    TextInput surname = InputValue<QString>::optional();
    TextInput position = InputValue<QString>::optional();
    Gender gender = Gender::other;
    bool isAdmin = false;
    bool isSpecific = false; // may contact more groups than the other members of the group
    GroupIds selectedGroups;

    // Updates all fields that the user hasn't edited.
    void merge(const PersonInGroup& now);

    // `groups` are the ticked groups of the picker, without the reachable groups, which are always
    // ticked. Adds the reachable groups that the person's saved permissions contain.
    void choose(const GroupIds& groups);

    PersonForm validated() const;
    bool hasErrors() const;

    bool hasChangedData() const { return data() != dataOf(saved); }
    bool hasChangedRights() const;
    PersonData data() const { return {firstName.value, surname.value, position.value, gender}; }
    PersonRights rights() const;

    bool operator==(const PersonForm&) const = default;

private:
    GroupIds ownGroups() const { return isSpecific && !isAdmin ? selectedGroups : GroupIds(); }
};
