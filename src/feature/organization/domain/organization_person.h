#pragma once

#include "core/domain/gender.h"

#include <QList>

#ifndef Q_MOC_RUN
#include <optional>
#include <vector>
#endif

// A person's permission for one group (unit) or for all groups.
enum class OrganizationPermissionType : std::uint8_t { readUnit, writeUnit, readAll, writeAll };

struct PersonPermission {
    OrganizationPermissionType type = OrganizationPermissionType::readUnit;
    std::optional<qint64> targetGroupId;

    bool operator==(const PersonPermission&) const = default;
};

using GroupIds = QList<qint64>;

// Several administrators may edit a selection of groups at once. Applies the changes between
// `before` and `edited` to `now`.
GroupIds mergedGroups(const GroupIds& edited, const GroupIds& before, const GroupIds& now);

// A person of the company, as stored by the organization service.
struct OrganizationPerson {
    qint64 id = 0;
    QString qvNumber;
    QString name;
    QString surname;
    QString profession;
    Gender gender = Gender::other;
    QString email;
    QString phone;
    bool isActive = false; // has signed in before
    std::vector<PersonPermission> permissions;
    qint64 groupId = 0;
    QString groupName;
    QString pseudonym;

    bool isOrganizationAdmin() const;

    // The groups that the person may contact in addition to the groups that the person's own group
    // may contact.
    GroupIds targetGroupIds() const;

    bool operator==(const OrganizationPerson&) const = default;
};

// The data of a person that an administrator can change.
struct PersonData {
    QString name;
    QString surname;
    QString profession;
    Gender gender = Gender::other;

    bool operator==(const PersonData&) const = default;
};

PersonData dataOf(const OrganizationPerson& person);
void setData(OrganizationPerson& person, const PersonData& data);

// An administrator may contact everyone. Other people may contact `groups`, besides the groups that
// their own group may contact.
struct PersonRights {
    bool isAdmin = false;
    GroupIds groups;

    bool operator==(const PersonRights&) const = default;
};

PersonRights rightsOf(const OrganizationPerson& person);
void setRights(OrganizationPerson& person, const PersonRights& rights);

// The data of a new person, who gets an account.
struct NewPersonForm {
    PersonData data;
    bool hasGender = false;
    QString email;
    QString phone;
    PersonRights rights;

    bool operator==(const NewPersonForm&) const = default;
};
