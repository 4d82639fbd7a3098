#pragma once

#include "await.h"
#include "core/database/local_database.h"

// Lets what was asked for come to its end.
inline void settle(LocalDatabase& database)
{
    for (int i = 0; i < 5; ++i) {
        await(database.read([](SqlConnection&) { return 0; }));
        QCoreApplication::processEvents();
    }
}
