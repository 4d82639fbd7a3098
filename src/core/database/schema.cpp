#include "core/database/schema.h"

#include "core/database/tables/chat_tables.h"
#include "core/database/tables/contact_tables.h"
#include "core/database/tables/conversation_tables.h"
#include "core/database/tables/message_tables.h"

std::span<const TableSchema* const> allTables()
{
    static const std::array tables{
        &ContactListEntityTable::schema(),
        &ContactEntityTable::schema(),
        &ContactGroupEntityTable::schema(),
        &ContactGroupContactEntityTable::schema(),
        &ContactAttributeEntityTable::schema(),
        &ContactAvatarEntityTable::schema(),
        &TemporaryContactEntityTable::schema(),
        &TemporaryContactAttributeEntityTable::schema(),
        &BotContactEntityTable::schema(),
        &TemporaryContactProfileVersionEntityTable::schema(),
        &PersonApplicationVersionEntityTable::schema(),
        &IncomingMessageEntityTable::schema(),
        &SentMessageEntityTable::schema(),
        &ReadMessageEntityTable::schema(),
        &AttachmentPeekEntityTable::schema(),
        &AttachmentEntityTable::schema(),
        &MessageDraftEntityTable::schema(),
        &RecentEmojiEntityTable::schema(),
        &LastConversationEntityTable::schema(),
        &ConferenceInfoEntityTable::schema(),
        &ConferenceMemberEntityTable::schema(),
        &UnsentTextEntityTable::schema(),
        &RefusedTextEntityTable::schema(),
        &UnsentReadMarkEntityTable::schema(),
        &WholeHistoryEntityTable::schema(),
        &LastReceivedMessageEntityTable::schema(),
        &BegunRemovalEntityTable::schema(),
        &UnfinishedUploadEntityTable::schema(),
    };
    return tables;
}

// The first six give the newest message of a conversation, and of all, without reading the others;
// their last columns are there so that the messages themselves needn't be read. The others find a
// contact.
static constexpr std::array indexes{
    "CREATE INDEX IF NOT EXISTS incoming_message_by_id ON incoming_message_entity (message_id)",
    "CREATE INDEX IF NOT EXISTS incoming_message_by_sender ON incoming_message_entity "
    "(sender, message_id, timestamp, is_read, conference_id) WHERE conference_id IS NULL",
    "CREATE INDEX IF NOT EXISTS incoming_message_by_conference ON incoming_message_entity "
    "(conference_id, message_id, timestamp, is_read) WHERE conference_id IS NOT NULL",
    "CREATE INDEX IF NOT EXISTS sent_message_by_id ON sent_message_entity (message_id)",
    "CREATE INDEX IF NOT EXISTS sent_message_by_receiver ON sent_message_entity "
    "(receiver, message_id, timestamp, conference_id) WHERE conference_id IS NULL",
    "CREATE INDEX IF NOT EXISTS sent_message_by_conference ON sent_message_entity "
    "(conference_id, message_id, timestamp) WHERE conference_id IS NOT NULL",
    "CREATE INDEX IF NOT EXISTS contact_attribute_by_value ON contact_attribute_entity "
    "(value, type)",
    "CREATE INDEX IF NOT EXISTS contact_attribute_by_contact ON contact_attribute_entity "
    "(contact_id)",
    "CREATE INDEX IF NOT EXISTS contact_group_contact_by_contact ON contact_group_contact_entity "
    "(contact_id)",
    "CREATE INDEX IF NOT EXISTS temporary_contact_attribute_by_contact ON "
    "temporary_contact_attribute_entity (contact_id)",
};

static void addMissingColumn(
    SqlConnection& connection, const TableSchema& table, const QByteArray& name)
{
    if (connection.query("SELECT * FROM " + table.name).columnOf(name) >= 0)
        return;
    const auto column = std::ranges::find(table.columns, name, &ColumnRules::name);
    connection.execute("ALTER TABLE " + table.name + " ADD COLUMN " + column->declaration);
}

void bringToCurrentSchema(SqlConnection& connection)
{
    const auto version = connection.first<qint64>("PRAGMA user_version");

    // Nothing is written where nothing is missing.
    connection.transaction([&](SqlConnection& transaction) {
        for (const TableSchema* table : allTables())
            transaction.execute(table->createStatement);
        if (version > schemaVersion)
            return;
        addMissingColumn(transaction, ConferenceMemberEntityTable::schema(), "is_admin");
        for (const char* index : indexes)
            transaction.execute(index);
        if (version < schemaVersion)
            transaction.execute("PRAGMA user_version = " + QByteArray::number(schemaVersion));
    });
}
