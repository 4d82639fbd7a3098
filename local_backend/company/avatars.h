#pragma once

#include <QDir>
#include <QSaveFile>

#include <optional>

// The pictures that people have uploaded, of themselves and their organizations. Their owners are
// named as in addresses: "user,100001".
class Avatars {
public:
    explicit Avatars(const QString& folder)
        : m_folder(folder)
    {
    }

    // Nothing when it was never changed, empty when it was deleted.
    std::optional<QByteArray> find(const QString& owner) const
    {
        QFile file(m_folder.filePath(owner));
        return file.open(QFile::ReadOnly) ? std::optional(file.readAll()) : std::nullopt;
    }

    bool store(const QString& owner, const QByteArray& picture) const
    {
        QSaveFile file(m_folder.filePath(owner));
        return m_folder.mkpath(QStringLiteral(".")) && file.open(QFile::WriteOnly)
            && file.write(picture) == picture.size() && file.commit();
    }

private:
    QDir m_folder;
};
