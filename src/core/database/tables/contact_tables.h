/*
 * Describes the tables for contacts, their groups, attributes and avatars, and for people known
 * only temporarily. Each struct pairs its fields with SQL columns, and Table turns that into the
 * schema, the inserts and the reading of rows. The tables are joined by contact_id and group_id,
 * but only group memberships and bot marks declare this with REFERENCES. Where SQLite enforces
 * foreign keys, contacts and groups must therefore be inserted before those rows and deleted after
 * them.
 */
#pragma once

#include "core/database/table.h"

// The local copy of the contact list, and data about people who aren't on it.

// One row: the version of the stored list.
template <template <class> class As>
struct ContactListEntity {
    // As in the other tables, an insert with a missing or null time stores the current one.
    As<QDateTime> createdAt = {};
    // A companion that omits this gets 0, and a new Data row starts with 0. As it is the key, a
    // second such row conflicts with the first, so a new version has to be written with
    // OnConflict::replace or after a removal.
    As<qint64> staticId = {};
    As<qint64> contactListVersion = {};

    // The comparison includes createdAt: rows with equal contents that were stored at different
    // times are not equal.
    bool operator==(const ContactListEntity&) const = default;

    static constexpr TableFormat table{.name = "contact_list_entity", .key = "static_id"};
    // A field without an entry here would be neither written nor read. Rows are read by these
    // names, and existing tables aren't altered, so after a rename a non-optional field of an old
    // table throws when it is read.
    static constexpr std::tuple columns{
        Column{"created_at", &ContactListEntity::createdAt},
        Column{"static_id", &ContactListEntity::staticId, {.defaultValue = 0}},
        Column{"contact_list_version", &ContactListEntity::contactListVersion},
    };
};
using ContactListEntityTable = Table<ContactListEntity>;
using ContactListEntityData = ContactListEntityTable::Data;

// A contact on the list. Its names and other details are rows of ContactAttributeEntity, and its
// groups are rows of ContactGroupContactEntity.
template <template <class> class As>
struct ContactEntity {
    As<QDateTime> createdAt = {};
    // A single integer key counts as a row id, so a companion without it isn't refused: SQLite
    // would make up a contact id.
    As<qint64> contactId = {};
    As<std::optional<QString>> externalId = {};

    bool operator==(const ContactEntity&) const = default;

    static constexpr TableFormat table{.name = "contact_entity", .key = "contact_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &ContactEntity::createdAt},
        Column{"contact_id", &ContactEntity::contactId},
        Column{"external_id", &ContactEntity::externalId},
    };
};
using ContactEntityTable = Table<ContactEntity>;
using ContactEntityData = ContactEntityTable::Data;

// A group of the contact list. The members are kept apart, in ContactGroupContactEntity.
template <template <class> class As>
struct ContactGroupEntity {
    As<QDateTime> createdAt = {};
    As<qint64> groupId = {};
    As<QString> name = {};
    As<QString> type = {}; // "special" or "custom"
    // There is no REFERENCES for the parent, so groups can be inserted in any order, a child
    // before its parent included.
    As<std::optional<qint64>> parentGid = {};
    // This is an SQL keyword. The generated statements quote it, and handwritten conditions have
    // to do the same.
    As<std::optional<qint64>> order = {};

    bool operator==(const ContactGroupEntity&) const = default;

    static constexpr TableFormat table{.name = "contact_group_entity", .key = "group_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &ContactGroupEntity::createdAt},
        Column{"group_id", &ContactGroupEntity::groupId},
        Column{"name", &ContactGroupEntity::name},
        Column{"type", &ContactGroupEntity::type},
        Column{"parent_gid", &ContactGroupEntity::parentGid},
        Column{"order", &ContactGroupEntity::order},
    };
};
using ContactGroupEntityTable = Table<ContactGroupEntity>;
using ContactGroupEntityData = ContactGroupEntityTable::Data;

// Puts a contact into a group. A contact can be in several groups, but only once in each: (1, 7)
// and (2, 7) can both be stored, while a second (1, 7) conflicts.
template <template <class> class As>
struct ContactGroupContactEntity {
    As<QDateTime> createdAt = {};
    As<qint64> groupId = {};
    As<qint64> contactId = {};
    As<std::optional<QString>> externalId = {};

    bool operator==(const ContactGroupContactEntity&) const = default;

    // Neither column's name equals this whole list, so neither counts as a row id. An insert that
    // omits one of the ids is refused instead of getting a generated number.
    static constexpr TableFormat table{
        .name = "contact_group_contact_entity", .key = "group_id, contact_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &ContactGroupContactEntity::createdAt},
        Column{"group_id", &ContactGroupContactEntity::groupId,
            {.constraint = "REFERENCES contact_group_entity (group_id)"}},
        Column{"contact_id", &ContactGroupContactEntity::contactId,
            {.constraint = "REFERENCES contact_entity (contact_id)"}},
        Column{"external_id", &ContactGroupContactEntity::externalId},
    };
};
using ContactGroupContactEntityTable = Table<ContactGroupContactEntity>;
using ContactGroupContactEntityData = ContactGroupContactEntityTable::Data;

// One attribute of a contact. Only attribute_id is unique, so a contact can have several rows of
// the same type.
template <template <class> class As>
struct ContactAttributeEntity {
    As<QDateTime> createdAt = {};
    // A companion can omit this to let SQLite choose the id. A Data row always passes the value of
    // the field.
    As<qint64> attributeId = {};
    // Without REFERENCES, the table also accepts attributes of a contact that isn't stored.
    As<qint64> contactId = {};
    As<QString> type = {}; // the attribute's kind, such as "ShowName" or "QVNumber"
    As<QString> value = {};

    bool operator==(const ContactAttributeEntity&) const = default;

    static constexpr TableFormat table{.name = "contact_attribute_entity", .key = "attribute_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &ContactAttributeEntity::createdAt},
        Column{"attribute_id", &ContactAttributeEntity::attributeId},
        Column{"contact_id", &ContactAttributeEntity::contactId},
        Column{"type", &ContactAttributeEntity::type},
        Column{"value", &ContactAttributeEntity::value},
    };
};
using ContactAttributeEntityTable = Table<ContactAttributeEntity>;
using ContactAttributeEntityData = ContactAttributeEntityTable::Data;
using ContactAttributeEntityCompanion = ContactAttributeEntityTable::Companion;

// The avatar addresses of one interlocutor, in three sizes. The id is unique only together with
// the type: "5" with type 1 and "5" with type 2 are two rows.
template <template <class> class As>
struct ContactAvatarEntity {
    As<QDateTime> createdAt = {};
    As<QString> interlocutorId = {};
    As<qint64> interlocutorType = {};
    // None of the three addresses is optional, so a companion has to set them all.
    As<QString> smallAvatarUrl = {};
    As<QString> bigAvatarUrl = {};
    As<QString> largeAvatarUrl = {};

    bool operator==(const ContactAvatarEntity&) const = default;

    static constexpr TableFormat table{
        .name = "contact_avatar_entity", .key = "interlocutor_id, interlocutor_type"};
    static constexpr std::tuple columns{
        Column{"created_at", &ContactAvatarEntity::createdAt},
        Column{"interlocutor_id", &ContactAvatarEntity::interlocutorId},
        Column{"interlocutor_type", &ContactAvatarEntity::interlocutorType},
        Column{"small_avatar_url", &ContactAvatarEntity::smallAvatarUrl},
        Column{"big_avatar_url", &ContactAvatarEntity::bigAvatarUrl},
        Column{"large_avatar_url", &ContactAvatarEntity::largeAvatarUrl},
    };
};
using ContactAvatarEntityTable = Table<ContactAvatarEntity>;

// Has the fields of ContactEntity, but in a table of its own, so that the same contact id can be
// in both without a conflict.
template <template <class> class As>
struct TemporaryContactEntity {
    As<qint64> contactId = {};
    As<std::optional<QString>> externalId = {};
    // The position at the end doesn't matter to SQL, because reading goes by column names and
    // writing by `columns`. It does matter to positional initializers, which start with contactId
    // here.
    As<QDateTime> createdAt = {};

    bool operator==(const TemporaryContactEntity&) const = default;

    static constexpr TableFormat table{.name = "temporary_contact_entity", .key = "contact_id"};
    static constexpr std::tuple columns{
        Column{"contact_id", &TemporaryContactEntity::contactId},
        Column{"external_id", &TemporaryContactEntity::externalId},
        Column{"created_at", &TemporaryContactEntity::createdAt},
    };
};
using TemporaryContactEntityTable = Table<TemporaryContactEntity>;
using TemporaryContactEntityData = TemporaryContactEntityTable::Data;

// Like ContactAttributeEntity, for the people in TemporaryContactEntity.
template <template <class> class As>
struct TemporaryContactAttributeEntity {
    As<QDateTime> createdAt = {};
    As<qint64> attributeId = {};
    As<qint64> contactId = {};
    As<QString> type = {};
    As<QString> value = {};

    bool operator==(const TemporaryContactAttributeEntity&) const = default;

    // The key is missing here because the constraint of attribute_id declares it. SQLite refuses a
    // table with two primary keys.
    static constexpr TableFormat table{.name = "temporary_contact_attribute_entity"};
    // With AUTOINCREMENT, SQLite doesn't reuse the ids of deleted rows, as it may do for the plain
    // key of ContactAttributeEntity.
    static constexpr std::tuple columns{
        Column{"created_at", &TemporaryContactAttributeEntity::createdAt},
        Column{"attribute_id", &TemporaryContactAttributeEntity::attributeId,
            {.constraint = "PRIMARY KEY AUTOINCREMENT"}},
        Column{"contact_id", &TemporaryContactAttributeEntity::contactId},
        Column{"type", &TemporaryContactAttributeEntity::type},
        Column{"value", &TemporaryContactAttributeEntity::value},
    };
};
using TemporaryContactAttributeEntityTable = Table<TemporaryContactAttributeEntity>;
using TemporaryContactAttributeEntityData = TemporaryContactAttributeEntityTable::Data;
using TemporaryContactAttributeEntityCompanion = TemporaryContactAttributeEntityTable::Companion;

// Marks a contact of the list as a bot.
template <template <class> class As>
struct BotContactEntity {
    As<QDateTime> createdAt = {};
    As<qint64> id = {};
    As<qint64> contactId = {};

    bool operator==(const BotContactEntity&) const = default;

    static constexpr TableFormat table{.name = "bot_contact_entity"};
    // UNIQUE allows one mark for each contact. If contact 7 is already marked by the only row,
    // with id 1, OnConflict::ignore keeps that row, while OnConflict::replace deletes it and a
    // companion without an id gets id 2.
    static constexpr std::tuple columns{
        Column{"created_at", &BotContactEntity::createdAt},
        Column{"id", &BotContactEntity::id, {.constraint = "PRIMARY KEY AUTOINCREMENT"}},
        Column{"contact_id", &BotContactEntity::contactId,
            {.constraint = "UNIQUE REFERENCES contact_entity (contact_id)"}},
    };
};
using BotContactEntityTable = Table<BotContactEntity>;
using BotContactEntityData = BotContactEntityTable::Data;
using BotContactEntityCompanion = BotContactEntityTable::Companion;

// The stored profile version of a temporary contact. The contact is the key, so a newer version
// has to replace the old row.
template <template <class> class As>
struct TemporaryContactProfileVersionEntity {
    As<QDateTime> createdAt = {};
    // This has to be set even in a companion: as a single integer key, it would get a generated
    // number instead of an error.
    As<qint64> contactId = {};
    As<qint64> version = {};

    bool operator==(const TemporaryContactProfileVersionEntity&) const = default;

    static constexpr TableFormat table{
        .name = "temporary_contact_profile_version_entity", .key = "contact_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &TemporaryContactProfileVersionEntity::createdAt},
        Column{"contact_id", &TemporaryContactProfileVersionEntity::contactId},
        Column{"version", &TemporaryContactProfileVersionEntity::version},
    };
};
using TemporaryContactProfileVersionEntityTable = Table<TemporaryContactProfileVersionEntity>;
using TemporaryContactProfileVersionEntityData = TemporaryContactProfileVersionEntityTable::Data;
using TemporaryContactProfileVersionEntityCompanion
    = TemporaryContactProfileVersionEntityTable::Companion;

// The last known version of each part of a person's profile.
template <template <class> class As>
struct PersonApplicationVersionEntity {
    As<QDateTime> createdAt = {};
    As<QString> qvNumber = {};
    As<QString> applicationType = {};
    As<qint64> applicationVersion = {};
    As<QString> data = {};

    bool operator==(const PersonApplicationVersionEntity&) const = default;

    // There is one row for each pair of person and part, so a part can be replaced without
    // touching the person's other parts. Both columns are required.
    static constexpr TableFormat table{
        .name = "person_application_version_entity", .key = "qv_number, application_type"};
    static constexpr std::tuple columns{
        Column{"created_at", &PersonApplicationVersionEntity::createdAt},
        Column{"qv_number", &PersonApplicationVersionEntity::qvNumber},
        Column{"application_type", &PersonApplicationVersionEntity::applicationType},
        Column{"application_version", &PersonApplicationVersionEntity::applicationVersion},
        Column{"data", &PersonApplicationVersionEntity::data},
    };
};
using PersonApplicationVersionEntityTable = Table<PersonApplicationVersionEntity>;
using PersonApplicationVersionEntityData = PersonApplicationVersionEntityTable::Data;
