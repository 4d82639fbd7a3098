#pragma once

#include "core/database/converted_columns.h"
#include "core/database/table.h"

// Other releases of the program don't know these tables and leave them unchanged.

// A text that the server hasn't acknowledged yet. If only the acknowledgement was lost, the history
// contains the text after the message `newestKnownId`.
template <template <class> class As>
struct UnsentTextEntity {
    As<QDateTime> createdAt = {};
    As<qint64> id = {}; // increases in the order of writing
    As<QString> message = {};
    As<Interlocutor> interlocutor = {};
    As<std::optional<QString>> newestKnownId = {}; // null until the text is sent

    bool operator==(const UnsentTextEntity&) const = default;

    static constexpr TableFormat table{.name = "unsent_text_entity", .key = "id"};
    static constexpr std::tuple columns{
        Column{"created_at", &UnsentTextEntity::createdAt},
        Column{"id", &UnsentTextEntity::id},
        Column{"message", &UnsentTextEntity::message},
        Column{"interlocutor", &UnsentTextEntity::interlocutor},
        Column{"newest_known_id", &UnsentTextEntity::newestKnownId},
    };
};
using UnsentTextEntityTable = Table<UnsentTextEntity>;
using UnsentTextEntityData = UnsentTextEntityTable::Data;

// A text that the server refused. The row is removed when the text is back in its chat's composer.
template <template <class> class As>
struct RefusedTextEntity {
    As<QDateTime> createdAt = {};
    As<qint64> id = {};
    As<Interlocutor> interlocutor = {};
    As<QString> message = {};
    As<QDateTime> writtenAt = {};
    As<bool> isByStrangerRule = {};

    bool operator==(const RefusedTextEntity&) const = default;

    static constexpr TableFormat table{.name = "refused_text_entity", .key = "id"};
    static constexpr std::tuple columns{
        Column{"created_at", &RefusedTextEntity::createdAt},
        Column{"id", &RefusedTextEntity::id},
        Column{"interlocutor", &RefusedTextEntity::interlocutor},
        Column{"message", &RefusedTextEntity::message},
        Column{"written_at", &RefusedTextEntity::writtenAt},
        Column{"is_by_stranger_rule", &RefusedTextEntity::isByStrangerRule},
    };
};
using RefusedTextEntityTable = Table<RefusedTextEntity>;
using RefusedTextEntityCompanion = RefusedTextEntityTable::Companion;

// The last message that the user has read in a conversation. The row is removed when the server
// knows that the message was read.
template <template <class> class As>
struct UnsentReadMarkEntity {
    As<QDateTime> createdAt = {};
    As<Interlocutor> interlocutor = {};
    As<QString> messageId = {};

    bool operator==(const UnsentReadMarkEntity&) const = default;

    static constexpr TableFormat table{.name = "unsent_read_mark_entity", .key = "interlocutor"};
    static constexpr std::tuple columns{
        Column{"created_at", &UnsentReadMarkEntity::createdAt},
        Column{"interlocutor", &UnsentReadMarkEntity::interlocutor},
        Column{"message_id", &UnsentReadMarkEntity::messageId},
    };
};
using UnsentReadMarkEntityTable = Table<UnsentReadMarkEntity>;
using UnsentReadMarkEntityData = UnsentReadMarkEntityTable::Data;

// All messages of a conversation from `oldestMessageId` to `newestMessageId` are stored.
template <template <class> class As>
struct WholeHistoryEntity {
    As<QDateTime> createdAt = {};
    As<Interlocutor> interlocutor = {};
    As<QString> oldestMessageId = {}; // empty: the conversation's first message
    As<QString> oldestConversationId = {};
    As<std::optional<QString>> newestMessageId = {}; // null: new messages are stored as they arrive

    bool operator==(const WholeHistoryEntity&) const = default;

    static constexpr TableFormat table{.name = "whole_history_entity", .key = "interlocutor"};
    static constexpr std::tuple columns{
        Column{"created_at", &WholeHistoryEntity::createdAt},
        Column{"interlocutor", &WholeHistoryEntity::interlocutor},
        Column{"oldest_message_id", &WholeHistoryEntity::oldestMessageId},
        Column{"oldest_conversation_id", &WholeHistoryEntity::oldestConversationId},
        Column{"newest_message_id", &WholeHistoryEntity::newestMessageId},
    };
};
using WholeHistoryEntityTable = Table<WholeHistoryEntity>;
using WholeHistoryEntityData = WholeHistoryEntityTable::Data;

// One row: the last text that the server has sent. The next login contains its id.
template <template <class> class As>
struct LastReceivedMessageEntity {
    As<QDateTime> createdAt = {};
    As<qint64> id = {};
    As<QString> messageId = {};

    bool operator==(const LastReceivedMessageEntity&) const = default;

    static constexpr TableFormat table{.name = "last_received_message_entity", .key = "id"};
    static constexpr std::tuple columns{
        Column{"created_at", &LastReceivedMessageEntity::createdAt},
        Column{"id", &LastReceivedMessageEntity::id},
        Column{"message_id", &LastReceivedMessageEntity::messageId},
    };
};
using LastReceivedMessageEntityTable = Table<LastReceivedMessageEntity>;
using LastReceivedMessageEntityCompanion = LastReceivedMessageEntityTable::Companion;

// A chat with uploads that are in progress, or that have failed without the user knowing it yet.
template <template <class> class As>
struct UnfinishedUploadEntity {
    As<QDateTime> createdAt = {};
    As<Interlocutor> interlocutor = {};

    bool operator==(const UnfinishedUploadEntity&) const = default;

    static constexpr TableFormat table{.name = "unfinished_upload_entity", .key = "interlocutor"};
    static constexpr std::tuple columns{
        Column{"created_at", &UnfinishedUploadEntity::createdAt},
        Column{"interlocutor", &UnfinishedUploadEntity::interlocutor},
    };
};
using UnfinishedUploadEntityTable = Table<UnfinishedUploadEntity>;
using UnfinishedUploadEntityCompanion = UnfinishedUploadEntityTable::Companion;

// A conversation that the user has removed, but the server hasn't removed completely. The row is
// ignored when the conversation has a message later than `lastMessageTime`.
template <template <class> class As>
struct BegunRemovalEntity {
    As<QDateTime> createdAt = {};
    As<QString> interlocutorId = {};
    As<QDateTime> lastMessageTime = {};

    bool operator==(const BegunRemovalEntity&) const = default;

    static constexpr TableFormat table{.name = "begun_removal_entity", .key = "interlocutor_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &BegunRemovalEntity::createdAt},
        Column{"interlocutor_id", &BegunRemovalEntity::interlocutorId},
        Column{"last_message_time", &BegunRemovalEntity::lastMessageTime},
    };
};
using BegunRemovalEntityTable = Table<BegunRemovalEntity>;
