/*
 * Brings a database file to the current schema in one transaction. Tables come first, since the
 * fills, triggers, column and indexes after them need the tables to exist. newest_message_entity
 * holds one row for each conversation: fillNewestMessages() computes the rows once when the table
 * is new, and from then on triggers in the file update them. Both build their SQL with
 * ConversationColumns, so that they assign a message to the same conversation.
 */
#include "core/database/schema.h"

#include "core/database/tables/chat_tables.h"
#include "core/database/tables/contact_tables.h"
#include "core/database/tables/conversation_tables.h"
#include "core/database/tables/message_tables.h"

std::span<const TableSchema* const> allTables()
{
    // Static because the returned span only points to the array, which must outlive the call.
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
        &NewestMessageEntityTable::schema(),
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

// The first six indexes find the newest message of one or all conversations. They contain all
// columns that the queries need, so that SQLite doesn't read the messages themselves. The other
// indexes find contacts.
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

// `name` must be a column in `table`, because the result of the search is used without a check.
static void addMissingColumn(
    SqlConnection& connection, const TableSchema& table, const QByteArray& name)
{
    // Checked even if the column exists. Otherwise a developer, whose file is new, wouldn't notice
    // that the upgrade of users' older files fails.
    const auto column = std::ranges::find(table.columns, name, &ColumnRules::name);
    if (!column->valueWhenAbsent) {
        throw DatabaseError(DatabaseError::Kind::failed,
            QStringLiteral("%1.%2 needs a default value for the rows that users have already")
                .arg(QLatin1StringView(table.name), QLatin1StringView(name)));
    }
    // SQLite refuses to add a column that exists, so the file's actual columns are looked up
    // first. A newly created table already has it.
    if (connection.query("SELECT * FROM " + table.name).columnOf(name) >= 0)
        return;
    connection.execute("ALTER TABLE " + table.name + " ADD COLUMN " + column->declaration);
}

// SQL expressions that compute a message's conversation: the values of the columns interlocutor_id
// and type in newest_message_entity.
struct ConversationColumns {
    // The conference wins over the person: with the row prefix "NEW." and the person "sender",
    // this is coalesce(NEW.conference_id, NEW.sender). An empty prefix suits a plain SELECT.
    QByteArray id;
    QByteArray type;

    ConversationColumns(const QByteArray& row, const QByteArray& person)
        : id("coalesce(" + row + "conference_id, " + row + person + ")")
        , type("CASE WHEN " + row + "conference_id IS NULL THEN 'p2p' ELSE 'conference' END")
    {
    }

    // A condition on a row of newest_message_entity. The type is compared too, so that a person
    // and a conference with the same id stay apart.
    QByteArray matches() const { return "interlocutor_id = " + id + " AND type = " + type; }
};

// Creates the triggers that update newest_message_entity when messages are stored or read. Code
// that removes a conversation's messages must itself remove the conversation's row.
static void createNewestMessageTriggers(SqlConnection& connection)
{
    // The UPDATE handles a conversation that has a row, the INSERT one that has none. If the row
    // holds message 5 and message 3 is stored later, the UPDATE skips it because 5 <= 3 is false,
    // and the INSERT skips it because the row exists. Message 7 replaces 5, but created_at keeps
    // its old value. An equal id passes too and refreshes the timestamp and unread state.
    const auto createTrigger
        = [&](const QByteArray& table, const QByteArray& person, const QByteArray& isUnread) {
              const ConversationColumns conversation("NEW.", person);
              connection.execute("CREATE TRIGGER IF NOT EXISTS newest_" + table
                  + " AFTER INSERT ON " + table
                  + " BEGIN UPDATE newest_message_entity SET message_id = NEW.message_id, "
                    "timestamp = NEW.timestamp, is_unread = "
                  + isUnread + " WHERE " + conversation.matches()
                  + " AND message_id <= NEW.message_id; "
                    "INSERT INTO newest_message_entity "
                    "(interlocutor_id, type, created_at, message_id, timestamp, is_unread) "
                    "SELECT "
                  + conversation.id + ", " + conversation.type
                  + ", NEW.created_at, NEW.message_id, NEW.timestamp, " + isUnread
                  + " WHERE NOT EXISTS (SELECT 1 FROM newest_message_entity WHERE "
                  + conversation.matches() + "); END");
          };
    createTrigger("incoming_message_entity", "sender", "NEW.is_read = 0");
    createTrigger("sent_message_entity", "receiver", "0");
    // In the SET clause, the first = assigns and the second compares: is_read 1 gives is_unread 0.
    // Since the ids must be equal, reading an older message doesn't change the row.
    connection.execute("CREATE TRIGGER IF NOT EXISTS newest_message_read "
                       "AFTER UPDATE OF is_read ON incoming_message_entity BEGIN "
                       "UPDATE newest_message_entity SET is_unread = NEW.is_read = 0 WHERE "
        + ConversationColumns("NEW.", "sender").matches()
        + " AND message_id = NEW.message_id; END");
}

// Older files lack the tables that these two functions fill from the stored messages.
static void fillNewestMessages(SqlConnection& connection)
{
    // The selected columns must stay in the order of the names in the WITH clause below, which
    // matches them by position.
    const auto messages
        = [](const QByteArray& table, const QByteArray& person, const QByteArray& isUnread) {
              const ConversationColumns conversation({}, person);
              return "SELECT " + conversation.id + ", " + conversation.type
                  + ", created_at, message_id, timestamp, " + isUnread + " FROM " + table;
          };
    // With a lone max(), SQLite takes the ungrouped columns from the row that has the maximum. So
    // messages 3 and 5 of a conversation give one row with the timestamp and unread state of 5.
    connection.execute("WITH message (id, type, created_at, message_id, timestamp, is_unread) AS ("
        + messages("incoming_message_entity", "sender", "is_read = 0") + " UNION ALL "
        + messages("sent_message_entity", "receiver", "0")
        + ") INSERT INTO newest_message_entity "
          "(interlocutor_id, type, created_at, message_id, timestamp, is_unread) "
          "SELECT id, type, created_at, max(message_id), timestamp, is_unread "
          "FROM message GROUP BY id, type");
}

// Stores at most one row, with the fixed id 1. Without a suitable message, the SELECT is empty and
// nothing is inserted.
static void fillLastReceivedMessage(SqlConnection& connection)
{
    // Messages from the history have sequence number -1.
    connection.execute("INSERT INTO last_received_message_entity (id, created_at, message_id) "
                       "SELECT 1, created_at, message_id FROM incoming_message_entity "
                       "WHERE sequence_number >= 0 ORDER BY message_id DESC LIMIT 1");
}

void bringToCurrentSchema(SqlConnection& connection)
{
    // SQLite gives a new file the version 0, so it counts as older than the current schema.
    const auto version = connection.first<qint64>("PRAGMA user_version");

    // Writes nothing if the schema is current.
    connection.transaction([&](SqlConnection& transaction) {
        // Asked before the loop, which creates the missing tables. Afterwards, nothing would show
        // that they still need to be filled.
        const bool hasLastReceived = transaction.hasTable("last_received_message_entity");
        const bool hasNewest = transaction.hasTable("newest_message_entity");
        for (const TableSchema* table : allTables())
            transaction.execute(table->createStatement);
        if (!hasLastReceived)
            fillLastReceivedMessage(transaction);
        if (!hasNewest)
            fillNewestMessages(transaction);
        createNewestMessageTriggers(transaction);
        // A file at version 24, say, stops here and keeps its columns, indexes and number. The
        // tables and triggers above are handled for it too.
        if (version > schemaVersion)
            return;
        addMissingColumn(transaction, ConferenceMemberEntityTable::schema(), "is_admin");
        for (const char* index : indexes)
            transaction.execute(index);
        // Part of the same transaction as the changes, so that the file doesn't claim the new
        // version without them.
        if (version < schemaVersion)
            transaction.execute("PRAGMA user_version = " + QByteArray::number(schemaVersion));
    });
}
