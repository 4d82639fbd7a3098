/*
 * Wraps an SQLite connection with encryption, a cache of prepared statements and a record of
 * changed tables. The constructor sets the key before the file's content is first read. Queries
 * and changes run through Rows, which borrows a statement from the cache, binds the values, steps
 * through the result and gives the statement back. executeWith() collects the written tables,
 * which commit() passes to onCommit and a rollback discards.
 */
#include "core/database/sql_connection.h"

#define SQLITE_HAS_CODEC
#include <sqlcipher/sqlite3.h>

using namespace std::chrono_literals;

// How long a statement waits while another connection locks the file.
static constexpr auto lockTimeout = 2s;

static DatabaseError::Kind kindOf(int resultCode)
{
    // The low byte of an extended code is its primary code: SQLITE_IOERR_READ is 266, and 266 &
    // 0xff is 10, SQLITE_IOERR.
    switch (resultCode & 0xff) {
    // A wrong password also gives this code, because the decrypted header makes no sense.
    case SQLITE_NOTADB:
    case SQLITE_CORRUPT:
        return DatabaseError::Kind::unreadable;
    case SQLITE_BUSY:
    case SQLITE_CANTOPEN:
    case SQLITE_FULL:
    case SQLITE_IOERR:
    case SQLITE_LOCKED:
    case SQLITE_NOMEM:
    case SQLITE_PERM:
    case SQLITE_READONLY:
        return DatabaseError::Kind::unavailable;
    default:
        return DatabaseError::Kind::failed;
    }
}

SqlConnection::SqlConnection(const QString& path, const QString& password, int pageSize)
    : m_handle(nullptr, sqlite3_close_v2)
{
    sqlite3* handle = nullptr;
    const QByteArray file = path.isEmpty() ? QByteArrayLiteral(":memory:") : path.toUtf8();
    const int opened = sqlite3_open_v2(file.constData(), &handle,
        SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    // SQLite usually returns a handle even on failure. It is stored before check() throws, which
    // needs it for the message, and is then closed.
    m_handle.reset(handle);
    check(opened);
    sqlite3_extended_result_codes(handle, true);
    sqlite3_busy_timeout(handle, std::chrono::milliseconds(lockTimeout).count());

    // SQLite calls this while it compiles a statement, not for each run. It may compile one again
    // during sqlite3_step(); the pointer is null then, and the tables found the first time remain.
    sqlite3_set_authorizer(
        handle,
        [](void* connection, int action, const char* table, const char*, const char*, const char*) {
            const auto written = static_cast<SqlConnection*>(connection)->m_writtenByPrepared;
            if (written
                && (action == SQLITE_INSERT || action == SQLITE_UPDATE || action == SQLITE_DELETE))
                written->insert(table);
            return SQLITE_OK;
        },
        this);

    if (!path.isEmpty())
        applyDatabaseKey(password, pageSize);
    // A crash of the program loses no commit. A power failure may lose the last commits but doesn't
    // damage the file. The server then sends the lost messages again.
    execute("PRAGMA journal_mode = WAL");
    execute("PRAGMA synchronous = NORMAL");
    // Temporary data must not be written to the disk without encryption.
    execute("PRAGMA temp_store = MEMORY");
    // A negative size is in KiB instead of pages, so this is about 4 MB with any page size.
    execute("PRAGMA cache_size = -4000");
}

SqlConnection::~SqlConnection() = default;

void SqlConnection::applyDatabaseKey(const QString& password, int pageSize)
{
    if (!query("PRAGMA cipher_version").next()) {
        throw DatabaseError(DatabaseError::Kind::unavailable,
            QStringLiteral("This database needs to run with SQLCipher, but that library is not "
                           "available!"));
    }
    const QByteArray key = password.toUtf8();
    // Succeeds even with a wrong password, which shows when the file is first read.
    check(sqlite3_key(m_handle.get(), key.constData(), int(key.size())));

    // Sets the file's format, so that it still opens when the library's defaults change. Version 4
    // of the library needs the first line; version 3 ignores it.
    execute("PRAGMA cipher_compatibility = 3");
    // Must follow cipher_compatibility, which would reset the page size to the default of version
    // 3.
    execute("PRAGMA cipher_page_size = " + QByteArray::number(pageSize));
    execute("PRAGMA kdf_iter = 64000");
    execute("PRAGMA cipher_use_hmac = ON");
}

void SqlConnection::check(int resultCode)
{
    if (resultCode == SQLITE_OK || resultCode == SQLITE_ROW || resultCode == SQLITE_DONE)
        return;
    const DatabaseError::Kind kind = kindOf(resultCode);
    m_isDamaged |= kind == DatabaseError::Kind::unreadable;
    throw DatabaseError(kind, QString::fromUtf8(sqlite3_errmsg(m_handle.get())));
}

void SqlConnection::returnMemory()
{
    // Statements that a Rows object is using aren't in this cache and stay valid.
    m_idleStatements.clear();
    sqlite3_db_release_memory(m_handle.get());
}

bool SqlConnection::hasMoved() const
{
    // Stays 0, and so the answer false, if SQLite can't tell.
    int hasMoved = 0;
    sqlite3_file_control(m_handle.get(), nullptr, SQLITE_FCNTL_HAS_MOVED, &hasMoved);
    return hasMoved != 0;
}

void SqlConnection::keepLogsOnClose()
{
    int isPersistent = 1;
    sqlite3_file_control(m_handle.get(), nullptr, SQLITE_FCNTL_PERSIST_WAL, &isPersistent);
}

SqlStatement SqlConnection::prepare(const QByteArray& sql)
{
    // Taken out of the cache, so that two Rows with the same SQL at the same time never share a
    // statement.
    if (auto idle = m_idleStatements.extract(sql))
        return std::move(idle.mapped());

    SqlStatement statement{.handle{nullptr, sqlite3_finalize}, .written{}};
    sqlite3_stmt* handle = nullptr;
    m_writtenByPrepared = &statement.written;
    const int prepared
        = sqlite3_prepare_v2(m_handle.get(), sql.constData(), int(sql.size()), &handle, nullptr);
    // Reset before check() can throw, because it points into a local variable.
    m_writtenByPrepared = nullptr;
    check(prepared);
    statement.handle.reset(handle);
    return statement;
}

SqlConnection::Rows::Rows(SqlConnection& connection, const QByteArray& sql, const SqlValues& values)
    : m_connection(connection)
    , m_sql(sql)
    , m_statement(connection.prepare(sql))
{
    sqlite3_stmt* statement = m_statement.handle.get();
    // SQLite would silently treat a parameter without a value as null. When this constructor
    // throws, ~Rows() doesn't run, so the statement is finalized instead of cached.
    if (int(values.size()) != sqlite3_bind_parameter_count(statement)) {
        throw DatabaseError(DatabaseError::Kind::failed,
            QStringLiteral("The statement has another number of parameters"));
    }
    // SQLite counts parameters from 1, so values[0] belongs to parameter 1.
    for (int i = 0; i < int(values.size()); ++i) {
        if (const auto* number = std::get_if<qint64>(&values[i])) {
            connection.check(sqlite3_bind_int64(statement, i + 1, *number));
        } else if (const auto* text = std::get_if<QString>(&values[i])) {
            // In UTF-16, SQLite would take U+FFFE at the beginning for a byte order mark.
            const QByteArray bytes = text->toUtf8();
            // SQLITE_TRANSIENT makes SQLite copy the text, since these bytes end with this block
            // but are needed in next().
            connection.check(sqlite3_bind_text(
                statement, i + 1, bytes.constData(), int(bytes.size()), SQLITE_TRANSIENT));
        } else if (const auto* bytes = std::get_if<QByteArray>(&values[i])) {
            connection.check(sqlite3_bind_blob(
                statement, i + 1, bytes->constData(), int(bytes->size()), SQLITE_TRANSIENT));
        } else {
            connection.check(sqlite3_bind_null(statement, i + 1));
        }
    }
}

SqlConnection::Rows::~Rows()
{
    // Ends the read, which would otherwise stay open while the statement waits in the cache.
    sqlite3_reset(m_statement.handle.get());
    sqlite3_clear_bindings(m_statement.handle.get());
    // If a second Rows with the same SQL was faster, its statement stays in the cache and this one
    // is finalized.
    m_connection.m_idleStatements.try_emplace(m_sql, std::move(m_statement));
}

bool SqlConnection::Rows::next()
{
    // Don't call this again after it has returned false: SQLite would run the statement from the
    // start.
    const int stepped = sqlite3_step(m_statement.handle.get());
    m_connection.check(stepped);
    return stepped == SQLITE_ROW;
}

SqlValue SqlConnection::Rows::value(int column) const
{
    sqlite3_stmt* statement = m_statement.handle.get();
    switch (sqlite3_column_type(statement, column)) {
    case SQLITE_NULL:
        return {};
    case SQLITE_INTEGER:
        return qint64(sqlite3_column_int64(statement, column));
    default: {
        // The text must be fetched before its length, because this call may convert the value to
        // UTF-8.
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
        const QByteArrayView bytes(text, sqlite3_column_bytes(statement, column));
        const QString value = QString::fromUtf8(bytes);
        // fromUtf8() drops U+FEFF at the beginning as a byte order mark, but here it is part of the
        // text.
        return bytes.startsWith("\xEF\xBB\xBF") ? QChar(QChar::ByteOrderMark) + value : value;
    }
    }
}

QByteArray SqlConnection::Rows::bytes(int column) const
{
    sqlite3_stmt* statement = m_statement.handle.get();
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
    // Copies the bytes, as SQLite's pointer is invalid after the next step. Null and an empty blob
    // both give an empty array.
    return {bytes, sqlite3_column_bytes(statement, column)};
}

int SqlConnection::Rows::columnOf(const QByteArray& name) const
{
    for (int i = 0; i < sqlite3_column_count(m_statement.handle.get()); ++i) {
        if (name == sqlite3_column_name(m_statement.handle.get(), i))
            return i;
    }
    return -1;
}

bool SqlConnection::hasTable(const QByteArray& name)
{
    return first<qint64>("SELECT 1 FROM (SELECT name FROM sqlite_master UNION ALL "
                         "SELECT name FROM sqlite_temp_master) WHERE name = ?",
        QString::fromLatin1(name))
        .has_value();
}

int SqlConnection::executeWith(const QByteArray& sql, const SqlValues& values)
{
    // sqlite3_changes() keeps its old number when a statement changes no rows by its nature: after
    // an UPDATE of 3 rows, a BEGIN would seem to change 3. The total reveals this.
    const int before = sqlite3_total_changes(m_handle.get());
    Rows statement(*this, sql, values);
    while (statement.next()) { }
    if (sqlite3_total_changes(m_handle.get()) == before)
        return 0;
    m_changedTables += statement.m_statement.written;
    return sqlite3_changes(m_handle.get());
}

void SqlConnection::commit(Rollback& rollback)
{
    execute("COMMIT");
    // If COMMIT throws, this line isn't reached and the transaction is rolled back.
    rollback.isNeeded = false;
    // Emptied before the callback, so that a transaction started there begins with no tables.
    const TableNames changed = std::exchange(m_changedTables, {});
    if (onCommit && !changed.isEmpty())
        onCommit(changed);
}

// May run while an exception is on its way, so ROLLBACK avoids execute(), which could throw a
// second one and end the program.
SqlConnection::Rollback::~Rollback()
{
    if (!isNeeded)
        return;
    connection.m_changedTables.clear();
    // Some failures, such as a full disk, have already rolled the transaction back.
    if (!sqlite3_get_autocommit(connection.m_handle.get()))
        sqlite3_exec(connection.m_handle.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}
