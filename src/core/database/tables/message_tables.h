/*
 * Describes the SQL tables for messages, read marks, attachments, drafts and emojis as struct
 * templates. The parameter As wraps the type of each field, so one list of fields can give several
 * kinds of row; Table takes the template and offers them under names such as Data. In each struct,
 * table gives the SQL name and the key, and columns ties an SQL column name to each field by a
 * member pointer. A new field therefore needs an entry in columns too.
 */
#pragma once

#include "core/database/converted_columns.h"
#include "core/database/table.h"

// Messages and the data that belongs to them. Message ids are compared as texts.

// A received message. Without a conference id, it is from a conversation with one person.
template <template <class> class As>
struct IncomingMessageEntity {
    As<QDateTime> createdAt = {};
    As<QString> message = {};
    As<qint64> sequenceNumber = {};
    As<QString> sender = {};
    As<QString> conversationId = {};
    As<QString> messageId = {};
    As<QDateTime> timestamp = {};
    As<std::optional<QString>> conferenceId = {};
    As<bool> isRead = {};

    // Compares every field, createdAt included, so two rows for the same message are unequal if
    // only their creation times differ.
    bool operator==(const IncomingMessageEntity&) const = default;

    // A message id has to be unique only within its conversation: ("a", "7") and ("b", "7") are
    // different keys.
    static constexpr TableFormat table{
        .name = "incoming_message_entity", .key = "conversation_id, message_id"};
    // A field can be renamed if its quoted name stays, but a changed quoted name no longer matches
    // the tables in existing files.
    static constexpr std::tuple columns{
        Column{"created_at", &IncomingMessageEntity::createdAt},
        Column{"message", &IncomingMessageEntity::message},
        Column{"sequence_number", &IncomingMessageEntity::sequenceNumber},
        Column{"sender", &IncomingMessageEntity::sender},
        Column{"conversation_id", &IncomingMessageEntity::conversationId},
        Column{"message_id", &IncomingMessageEntity::messageId},
        Column{"timestamp", &IncomingMessageEntity::timestamp},
        Column{"conference_id", &IncomingMessageEntity::conferenceId},
        Column{"is_read", &IncomingMessageEntity::isRead, {.defaultValue = 0}},
    };
};
using IncomingMessageEntityTable = Table<IncomingMessageEntity>;
using IncomingMessageEntityData = IncomingMessageEntityTable::Data;
using IncomingMessageEntityCompanion = IncomingMessageEntityTable::Companion;

// A message that the server has acknowledged. It has either a receiver or a conference id.
template <template <class> class As>
struct SentMessageEntity {
    As<QDateTime> createdAt = {};
    As<QString> message = {};
    As<qint64> sequenceNumber = {};
    As<std::optional<QString>> receiver = {};
    As<std::optional<QString>> conferenceId = {};
    // Can't be null, unlike receiver and conferenceId, so it identifies the conversation in the
    // key for both kinds of message.
    As<QString> conversationId = {};
    As<QString> messageId = {};
    As<QDateTime> timestamp = {};

    bool operator==(const SentMessageEntity&) const = default;

    // The key has the same columns as in incoming_message_entity, but the tables are independent:
    // both can hold the same pair.
    static constexpr TableFormat table{
        .name = "sent_message_entity", .key = "conversation_id, message_id"};
    static constexpr std::tuple columns{
        Column{"created_at", &SentMessageEntity::createdAt},
        Column{"message", &SentMessageEntity::message},
        Column{"sequence_number", &SentMessageEntity::sequenceNumber},
        Column{"receiver", &SentMessageEntity::receiver},
        Column{"conference_id", &SentMessageEntity::conferenceId},
        Column{"conversation_id", &SentMessageEntity::conversationId},
        Column{"message_id", &SentMessageEntity::messageId},
        Column{"timestamp", &SentMessageEntity::timestamp},
    };
};
using SentMessageEntityTable = Table<SentMessageEntity>;
using SentMessageEntityData = SentMessageEntityTable::Data;
using SentMessageEntityCompanion = SentMessageEntityTable::Companion;

// The last message that a reader has read in a conversation.
template <template <class> class As>
struct ReadMessageEntity {
    As<QDateTime> createdAt = {};
    As<QString> reader = {};
    As<QString> messageId = {};
    As<QString> interlocutorId = {};
    // A plain number, so the compiler also accepts values that aren't an Interlocutor::Type.
    As<qint64> interlocutorType = {};
    As<std::optional<QDateTime>> timestamp = {};

    bool operator==(const ReadMessageEntity&) const = default;

    // One row per reader and conversation: if two people read in conference 15, there are two
    // rows. The message id isn't part of the key, so a newer read mark has to replace the row. As
    // the reader comes last, an index in this order finds all readers of a conversation by its
    // first two columns.
    static constexpr TableFormat table{
        .name = "read_message_entity", .key = "interlocutor_type, interlocutor_id, reader"};
    static constexpr std::tuple columns{
        Column{"created_at", &ReadMessageEntity::createdAt},
        Column{"reader", &ReadMessageEntity::reader},
        Column{"message_id", &ReadMessageEntity::messageId},
        Column{"interlocutor_id", &ReadMessageEntity::interlocutorId},
        Column{"interlocutor_type", &ReadMessageEntity::interlocutorType},
        Column{"timestamp", &ReadMessageEntity::timestamp},
    };
};
using ReadMessageEntityTable = Table<ReadMessageEntity>;
using ReadMessageEntityData = ReadMessageEntityTable::Data;
using ReadMessageEntityCompanion = ReadMessageEntityTable::Companion;

// Details of one link in a message, such as its title, description and image. The optional ones
// may be unknown, while the link, its host and its type are expected in every row.
template <template <class> class As>
struct AttachmentPeekEntity {
    As<QDateTime> createdAt = {};
    As<QString> link = {};
    As<QString> host = {};
    As<std::optional<QString>> title = {};
    As<std::optional<QString>> description = {};
    As<std::optional<QString>> imageUrl = {};
    As<std::optional<QString>> fileName = {};
    As<std::optional<QString>> directDownloadLink = {};
    // Has three states: null is different from false, so check that there is a value before using
    // it.
    As<std::optional<bool>> fromGifApi = {};
    // Where As leaves the type as it is, the empty initialiser gives PeekType::image, the first
    // enumerator, and not unknown.
    As<PeekType> type = {};
    As<QString> messageId = {};

    bool operator==(const AttachmentPeekEntity&) const = default;

    // The same link twice in one message gives the same key, so it has one row.
    static constexpr TableFormat table{.name = "attachment_peek_entity", .key = "message_id, link"};
    static constexpr std::tuple columns{
        Column{"created_at", &AttachmentPeekEntity::createdAt},
        Column{"link", &AttachmentPeekEntity::link},
        Column{"host", &AttachmentPeekEntity::host},
        Column{"title", &AttachmentPeekEntity::title},
        Column{"description", &AttachmentPeekEntity::description},
        Column{"image_url", &AttachmentPeekEntity::imageUrl},
        Column{"file_name", &AttachmentPeekEntity::fileName},
        Column{"direct_download_link", &AttachmentPeekEntity::directDownloadLink},
        Column{"from_gif_api", &AttachmentPeekEntity::fromGifApi},
        Column{"type", &AttachmentPeekEntity::type},
        Column{"message_id", &AttachmentPeekEntity::messageId,
            {.constraint = "REFERENCES incoming_message_entity (message_id)"}},
    };
};
using AttachmentPeekEntityTable = Table<AttachmentPeekEntity>;
using AttachmentPeekEntityData = AttachmentPeekEntityTable::Data;

// An attachment of an incoming or sent message. SQLite doesn't enforce the reference.
template <template <class> class As>
struct AttachmentEntity {
    As<QDateTime> createdAt = {};
    As<QString> link = {};
    As<QString> messageId = {};
    As<PeekType> peekType = {};

    bool operator==(const AttachmentEntity&) const = default;

    // The key has the same columns as in attachment_peek_entity, so message id and link together
    // lead from an attachment to its peek.
    static constexpr TableFormat table{.name = "attachment_entity", .key = "message_id, link"};
    static constexpr std::tuple columns{
        Column{"created_at", &AttachmentEntity::createdAt},
        Column{"link", &AttachmentEntity::link},
        Column{"message_id", &AttachmentEntity::messageId,
            {.constraint = "REFERENCES incoming_message_entity (message_id)"}},
        Column{"peek_type", &AttachmentEntity::peekType},
    };
};
using AttachmentEntityTable = Table<AttachmentEntity>;
using AttachmentEntityData = AttachmentEntityTable::Data;
using AttachmentEntityCompanion = AttachmentEntityTable::Companion;

// Text that the user has typed in a conversation but not sent yet.
template <template <class> class As>
struct MessageDraftEntity {
    As<QDateTime> createdAt = {};
    As<QString> message = {};
    // Id and type share one column here, while ReadMessageEntity has a column for each.
    As<Interlocutor> interlocutor = {};
    As<std::optional<QDateTime>> timestamp = {};

    bool operator==(const MessageDraftEntity&) const = default;

    // There is one draft per conversation, so saving another has to replace the row.
    static constexpr TableFormat table{.name = "message_draft_entity", .key = "interlocutor"};
    static constexpr std::tuple columns{
        Column{"created_at", &MessageDraftEntity::createdAt},
        Column{"message", &MessageDraftEntity::message},
        Column{"interlocutor", &MessageDraftEntity::interlocutor},
        Column{"timestamp", &MessageDraftEntity::timestamp},
    };
};
using MessageDraftEntityTable = Table<MessageDraftEntity>;
using MessageDraftEntityData = MessageDraftEntityTable::Data;
using MessageDraftEntityCompanion = MessageDraftEntityTable::Companion;

template <template <class> class As>
struct RecentEmojiEntity {
    As<QDateTime> createdAt = {};
    As<QString> assetPath = {};
    As<QString> name = {};
    As<QString> value = {};
    As<bool> hidden = {};
    As<qint64> count = {};

    bool operator==(const RecentEmojiEntity&) const = default;

    // The path identifies the emoji, so two rows may have the same name or value.
    static constexpr TableFormat table{.name = "recent_emoji_entity", .key = "asset_path"};
    // With the default 0 for hidden and count, a new emoji is visible and hasn't been counted yet.
    static constexpr std::tuple columns{
        Column{"created_at", &RecentEmojiEntity::createdAt},
        Column{"asset_path", &RecentEmojiEntity::assetPath},
        Column{"name", &RecentEmojiEntity::name},
        Column{"value", &RecentEmojiEntity::value},
        Column{"hidden", &RecentEmojiEntity::hidden, {.defaultValue = 0}},
        Column{"count", &RecentEmojiEntity::count, {.defaultValue = 0}},
    };
};
using RecentEmojiEntityTable = Table<RecentEmojiEntity>;
using RecentEmojiEntityData = RecentEmojiEntityTable::Data;
using RecentEmojiEntityCompanion = RecentEmojiEntityTable::Companion;
