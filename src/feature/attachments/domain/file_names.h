#pragma once

#include <QString>

// Removes Unicode characters that change the text direction. With them, the name of a program can
// look like that of a document.
QString withoutDirectionMarks(QString name);

// Converts a file name from another user into one that is safe to use in a local folder.
QString safeFileName(const QString& name);

// Adds " (1)", " (2)" and so on before the first dot, as in "backup (1).tar.gz", but nothing for 0.
// The name is shortened to the length that file systems accept.
QString numberedFileName(const QString& safeName, int number);
