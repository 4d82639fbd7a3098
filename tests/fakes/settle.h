#pragma once

#include "await.h"
#include "core/database/local_database.h"

// Waits until pending database accesses and the tasks that depend on them have finished.
inline void settle(LocalDatabase& database)
{
    for (int i = 0; i < 5; ++i) {
        await(database.read([](SqlConnection&) { return 0; }));
        QCoreApplication::processEvents();
    }
}
