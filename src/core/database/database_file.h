#pragma once

#include "core/database/sql_connection.h"

// The encrypted file with a user's data. With an empty path, the data is in memory. Used on the
// database's thread.
struct DatabaseFile {
    QString path;
    QString password;
    QString formerPath = {}; // older versions' path; open() moves this file if `path` doesn't exist

    // Creates the file if it doesn't exist. Replaces it if it can't be decrypted or is damaged.
    std::unique_ptr<SqlConnection> open() const;

    // Closes the connection. Deletes the file if it is damaged.
    void close(std::unique_ptr<SqlConnection> connection) const;

    // Like close(), but on another thread, because closing may write to the disk. open() and the
    // end of the program wait until the file is closed.
    void closeInBackground(std::unique_ptr<SqlConnection> connection) const;

    // Whether the file still contains what the connection writes. False if it is damaged, moved or
    // deleted.
    bool isIntact(const SqlConnection& connection) const;

    // Creates the file again from the rows that the connection can still read, and opens it.
    std::unique_ptr<SqlConnection> restoreFrom(SqlConnection& connection) const;

private:
    std::unique_ptr<SqlConnection> openExisting() const;
    void remove() const;
    void removeLogs() const;
    void moveFormer() const;
};
