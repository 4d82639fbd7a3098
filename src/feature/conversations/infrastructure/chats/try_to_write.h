#pragma once

#include "core/database/local_database.h"

// Returns false if the disk can't store the change or the session has ended.
template <class Change>
Task<bool> tryToWrite(std::shared_ptr<LocalDatabase> database, Change change)
{
    try {
        co_await database->write(change);
        co_return true;
    } catch (const DatabaseError& error) {
        if (error.kind == DatabaseError::Kind::failed)
            throw;
        co_return false;
    }
}
