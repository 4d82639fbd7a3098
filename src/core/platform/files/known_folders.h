#pragma once

#include <QString>

// The folders for this user's files. All of them exist.
struct KnownFolders {
    QString downloads;
    QString temporary;
    QString support;
    QString cache;
};
