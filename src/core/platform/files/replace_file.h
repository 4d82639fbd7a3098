#pragma once

#include "core/platform/files/private_files.h"

#include <QSaveFile>

// Replaces the content of the file, which only its owner may read. If that fails, the old content
// stays.
inline bool replaceFile(const QString& path, const QByteArray& content)
{
    QSaveFile file(path);
    // QSaveFile::commit() reports success even if the disk had no space for the last bytes; flush()
    // doesn't.
    return file.open(QIODevice::WriteOnly) && file.setPermissions(ownersFile)
        && file.write(content) == content.size() && file.flush() && file.commit();
}
