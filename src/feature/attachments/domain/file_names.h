#pragma once

#include <QString>

// Without the marks that turn the order of letters, and let "exe" look like "txt".
QString withoutDirectionMarks(QString name);

// The name that somebody else gave a file, as it may be used in a folder here.
QString safeFileName(const QString& name);

// The name for the second file of this name (1), the third (2) and so on; 0 is the first one's.
// It fits into the file system.
QString numberedFileName(const QString& safeName, int number);
