#include "core/ui/avatars/picture_store.h"

#include "core/platform/files/replace_file.h"

#include <QCryptographicHash>

PictureStore::PictureStore(QString folder)
    : m_folder(std::move(folder))
{
}

std::optional<QByteArray> PictureStore::read(const QString& key) const
{
    QFile file(path(key));
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    return file.readAll();
}

void PictureStore::write(const QString& key, const QByteArray& picture) const
{
    makePrivateFolder(m_folder);
    replaceFile(path(key), picture);
}

void PictureStore::trim(qint64 limit) const
{
    qint64 total = 0;
    for (const QFileInfo& file : QDir(m_folder).entryInfoList(QDir::Files, QDir::Time)) {
        total += file.size();
        if (total > limit)
            QFile::remove(file.filePath());
    }
}

QString PictureStore::path(const QString& key) const
{
    const auto name = QCryptographicHash::hash(key.toUtf8(), QCryptographicHash::Sha256);
    return m_folder + u'/' + QString::fromLatin1(name.toHex());
}
