#pragma once

#include "core/platform/files/private_files.h"

#include <QSaveFile>

// Gives the file this content or, where that fails, leaves it as it was. Only its owner may read
// it.
inline bool replaceFile(const QString& path, const QByteArray& content)
{
    QSaveFile file(path);
    // Qt's commit() overlooks that the disk had no room for the last bytes; flush() doesn't.
    return file.open(QIODevice::WriteOnly) && file.setPermissions(ownersFile)
        && file.write(content) == content.size() && file.flush() && file.commit();
}
