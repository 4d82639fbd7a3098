#pragma once

#include <QDir>
#include <QSaveFile>

#include <optional>

// Stores the uploaded pictures of users and organizations. An owner is written as in URLs, for
// example "user,100001" or "organization,1".
class Avatars {
public:
    explicit Avatars(const QString& folder)
        : m_folder(folder)
    {
    }

    // Returns null if no picture was ever uploaded, and an empty array if it was deleted.
    std::optional<QByteArray> find(const QString& owner) const
    {
        QFile file(m_folder.filePath(owner));
        return file.open(QFile::ReadOnly) ? std::optional(file.readAll()) : std::nullopt;
    }

    bool store(const QString& owner, const QByteArray& picture) const
    {
        QSaveFile file(m_folder.filePath(owner));
        return m_folder.mkpath(QStringLiteral(".")) && file.open(QFile::WriteOnly)
            && file.write(picture) == picture.size() && file.flush() && file.commit();
    }

private:
    QDir m_folder;
};
