#pragma once

#include "core/database/sql_connection.h"

// Where a user's data is kept, encrypted; in memory where the path is empty. Used on the database's
// thread.
struct DatabaseFile {
    QString path;
    QString password;
    QString formerPath = {}; // what lies here moves to `path` if that is free

    // Makes the file where there is none. One that can't be decrypted or is damaged is replaced.
    std::unique_ptr<SqlConnection> open() const;

    // Removes a file that has turned out to be damaged.
    void close(std::unique_ptr<SqlConnection> connection) const;

    // As close(), elsewhere: closing may write. Nothing is opened meanwhile, and the program's end
    // waits for it.
    void closeInBackground(std::unique_ptr<SqlConnection> connection) const;

    // Whether what is stored now is found again.
    bool isKeptBy(const SqlConnection& connection) const;

    // Makes the file again from what the connection still reads, and opens it.
    std::unique_ptr<SqlConnection> restoreFrom(SqlConnection& connection) const;

private:
    std::unique_ptr<SqlConnection> openExisting() const;
    void remove() const;
    void removeLogs() const;
    void moveFormer() const;
};
