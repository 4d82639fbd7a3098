#pragma once

#include "core/domain/gender.h"

#include <QList>

#ifndef Q_MOC_RUN
#include <optional>
#include <vector>
#endif

// What somebody may do with a group, or with all of them.
enum class OrganizationPermissionType : std::uint8_t { readUnit, writeUnit, readAll, writeAll };

struct PersonPermission {
    OrganizationPermissionType type = OrganizationPermissionType::readUnit;
    std::optional<qint64> targetGroupId;

    bool operator==(const PersonPermission&) const = default;
};

using GroupIds = QList<qint64>;

// Several administrators may tick groups at once: what one has changed goes into what holds now.
GroupIds mergedGroups(const GroupIds& edited, const GroupIds& before, const GroupIds& now);

// What the service knows of a person of the company.
struct OrganizationPerson {
    qint64 id = 0;
    QString qvNumber;
    QString name;
    QString surname;
    QString profession;
    Gender gender = Gender::other;
    QString email;
    QString phone;
    bool isActive = false; // has signed in already
    std::vector<PersonPermission> permissions;
    qint64 groupId = 0;
    QString groupName;
    QString pseudonym;

    bool isOrganizationAdmin() const;

    // Whom the person may contact beside those of the own group.
    GroupIds targetGroupIds() const;

    bool operator==(const OrganizationPerson&) const = default;
};

// What an administrator can change of a person.
struct PersonData {
    QString name;
    QString surname;
    QString profession;
    Gender gender = Gender::other;

    bool operator==(const PersonData&) const = default;
};

PersonData dataOf(const OrganizationPerson& person);
void setData(OrganizationPerson& person, const PersonData& data);

// An administrator may contact everybody; others the groups listed here, beside those that their
// own group may contact.
struct PersonRights {
    bool isAdmin = false;
    GroupIds groups;

    bool operator==(const PersonRights&) const = default;
};

PersonRights rightsOf(const OrganizationPerson& person);
void setRights(OrganizationPerson& person, const PersonRights& rights);

// A new person, who gets an account.
struct NewPersonForm {
    PersonData data;
    bool hasGender = false;
    QString email;
    QString phone;
    PersonRights rights;

    bool operator==(const NewPersonForm&) const = default;
};
