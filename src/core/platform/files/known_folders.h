#pragma once

#include <QString>

// Where this user's files belong. Each folder exists.
struct KnownFolders {
    QString downloads;
    QString temporary;
    QString support;
    QString cache;
};
