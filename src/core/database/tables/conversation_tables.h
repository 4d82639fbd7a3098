/*
 * Describes the tables behind the conversation list and the group conversations.
 * LastConversationEntity and NewestMessageEntity are matched by interlocutor and type,
 * ConferenceInfoEntity and ConferenceMemberEntity by conference_id. No table here declares a
 * REFERENCES constraint, so their rows can be written in any order, and removing a row from one
 * leaves the others as they are.
 */
#pragma once

#include "core/database/table.h"

// The last known conversation with an interlocutor, and the time of its last message.
template <template <class> class As>
struct LastConversationEntity {
    As<QDateTime> createdAt = {};
    As<QString> conversationId = {};
    As<QString> interlocutorId = {};
    As<QDateTime> lastMessageTime = {};
    As<QString> type = {}; // "p2p" or "conference"

    bool operator==(const LastConversationEntity&) const = default;

    // The type isn't part of the key: a row with another conversation_id or type for the same
    // interlocutor conflicts with the stored one.
    static constexpr TableFormat table{
        .name = "last_conversation_entity", .key = "interlocutor_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &LastConversationEntity::createdAt},
        Column{"conversation_id", &LastConversationEntity::conversationId},
        Column{"interlocutor_id", &LastConversationEntity::interlocutorId},
        Column{"last_message_time", &LastConversationEntity::lastMessageTime},
        Column{"type", &LastConversationEntity::type},
    };
};
using LastConversationEntityTable = Table<LastConversationEntity>;
using LastConversationEntityData = LastConversationEntityTable::Data;
using LastConversationEntityCompanion = LastConversationEntityTable::Companion;

// The newest stored message of each conversation, so that the list of conversations can be shown
// without reading the messages. Written by triggers.
template <template <class> class As>
struct NewestMessageEntity {
    // Triggers bypass TableSchema::completed(), which sets missing times, and the column is NOT
    // NULL without an SQL default. They have to supply this value themselves.
    As<QDateTime> createdAt = {};
    As<QString> interlocutorId = {};
    As<QString> type = {}; // as in LastConversationEntity
    As<QString> messageId = {};
    As<QDateTime> timestamp = {};
    // The column has a CHECK for 0 or 1, which applies to triggers as well.
    As<bool> isUnread = {}; // received, but not read by the user

    bool operator==(const NewestMessageEntity&) const = default;

    // Unlike in LastConversationEntity, the type belongs to the key, so one interlocutor id can
    // have a row for "p2p" and another for "conference".
    static constexpr TableFormat table{
        .name = "newest_message_entity", .key = "interlocutor_id, type"};
    static constexpr std::tuple columns{
        Column{"created_at", &NewestMessageEntity::createdAt},
        Column{"interlocutor_id", &NewestMessageEntity::interlocutorId},
        Column{"type", &NewestMessageEntity::type},
        Column{"message_id", &NewestMessageEntity::messageId},
        Column{"timestamp", &NewestMessageEntity::timestamp},
        Column{"is_unread", &NewestMessageEntity::isUnread},
    };
};
using NewestMessageEntityTable = Table<NewestMessageEntity>;

// A group conversation as the server last announced it.
template <template <class> class As>
struct ConferenceInfoEntity {
    As<QDateTime> createdAt = {};
    As<QString> conferenceId = {};
    As<qint64> sequenceNumber = {};
    As<qint64> versionNumber = {};

    bool operator==(const ConferenceInfoEntity&) const = default;

    // Replacing the row of a conference doesn't change its members. Those who have left need to be
    // removed from ConferenceMemberEntity separately.
    static constexpr TableFormat table{.name = "conference_info_entity", .key = "conference_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &ConferenceInfoEntity::createdAt},
        Column{"conference_id", &ConferenceInfoEntity::conferenceId},
        Column{"sequence_number", &ConferenceInfoEntity::sequenceNumber},
        Column{"version_number", &ConferenceInfoEntity::versionNumber},
    };
};
using ConferenceInfoEntityTable = Table<ConferenceInfoEntity>;
using ConferenceInfoEntityData = ConferenceInfoEntityTable::Data;
using ConferenceInfoEntityCompanion = ConferenceInfoEntityTable::Companion;

// One member of a group conversation. The same user has a row for each conference, with its own
// isAdmin.
template <template <class> class As>
struct ConferenceMemberEntity {
    As<QDateTime> createdAt = {};
    As<qint64> userId = {};
    As<QString> conferenceId = {};
    As<bool> isAdmin = {};

    bool operator==(const ConferenceMemberEntity&) const = default;

    // There is no primary key, but OnConflict works with the UNIQUE constraint, too: a second row
    // for user 5 in the same conference conflicts. As user_id is no row id, omitting it is an
    // error.
    static constexpr TableFormat table{
        .name = "conference_member_entity", .uniqueKey = "conference_id, user_id"};
    // A companion without isAdmin stores 0, an ordinary member.
    static constexpr std::tuple columns{
        Column{"created_at", &ConferenceMemberEntity::createdAt},
        Column{"user_id", &ConferenceMemberEntity::userId},
        Column{"conference_id", &ConferenceMemberEntity::conferenceId},
        Column{"is_admin", &ConferenceMemberEntity::isAdmin, {.defaultValue = 0}},
    };
};
using ConferenceMemberEntityTable = Table<ConferenceMemberEntity>;
using ConferenceMemberEntityData = ConferenceMemberEntityTable::Data;
using ConferenceMemberEntityCompanion = ConferenceMemberEntityTable::Companion;
