#pragma once

#include "core/database/local_database.h"

// False when the disk doesn't take the change, or the session has ended.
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
