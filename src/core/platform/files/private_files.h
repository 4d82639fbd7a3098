#pragma once

#include <QDir>
#include <QFile>
#include <QFileInfo>

// What belongs to this user alone, whatever the umask lets others see of new files.

inline constexpr QFile::Permissions ownersFile = QFile::ReadOwner | QFile::WriteOwner;

// Makes a folder of the program's own. Those above it are shared and stay as they are.
inline bool makePrivateFolder(const QString& path)
{
    if (!QDir().mkpath(path))
        return false;
    QFile::setPermissions(path, ownersFile | QFile::ExeOwner);
    return true;
}

// Makes the file and its folder, or leaves what they contain.
inline void makePrivateFile(const QString& path)
{
    makePrivateFolder(QFileInfo(path).path());
    QFile file(path);
    if (file.open(QFile::Append))
        file.setPermissions(ownersFile);
}
