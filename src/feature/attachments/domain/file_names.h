#pragma once

#include <QString>

// The name that somebody else gave a file, as it may be used in a folder here.
QString safeFileName(const QString& name);

// The name for the second file of this name (1), the third (2) and so on; 0 is the first one's.
// It fits into the file system.
QString numberedFileName(const QString& safeName, int number);
