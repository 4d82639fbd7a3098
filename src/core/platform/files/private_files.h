#pragma once

#include <QDir>
#include <QFile>
#include <QFileInfo>

// The functions below create files and folders that only this user can access, whatever the umask
// is.

inline constexpr QFile::Permissions ownersFile = QFile::ReadOwner | QFile::WriteOwner;

// Creates a private folder. The permissions of its parent folders don't change.
inline bool makePrivateFolder(const QString& path)
{
    if (!QDir().mkpath(path))
        return false;
    QFile::setPermissions(path, ownersFile | QFile::ExeOwner);
    return true;
}

// Creates the file and its folder, if necessary, and makes both private. Keeps their contents.
inline void makePrivateFile(const QString& path)
{
    makePrivateFolder(QFileInfo(path).path());
    QFile file(path);
    if (file.open(QFile::Append))
        file.setPermissions(ownersFile);
}
