#include "core/database/schema.h"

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
    };
    return tables;
}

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
    if (connection.first<qint64>("PRAGMA user_version") >= schemaVersion)
        return;

    connection.transaction([](SqlConnection& transaction) {
        for (const TableSchema* table : allTables())
            transaction.execute(table->createStatement);
        addMissingColumn(transaction, ConferenceMemberEntityTable::schema(), "is_admin");
        transaction.execute("PRAGMA user_version = " + QByteArray::number(schemaVersion));
    });
}
