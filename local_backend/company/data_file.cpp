#include "company/data_file.h"

#include <QFile>
#include <QSaveFile>

DataFile::DataFile(const QString& path, const std::function<Words()>& copy)
    : m_path(path)
    , m_copy(copy)
{
    m_thread.setMaxThreadCount(1);
    m_soon.setSingleShot(true);
    m_soon.setInterval(200);
    m_soon.callOnTimeout([this] { write(); });
}

DataFile::~DataFile()
{
    write();
    m_thread.waitForDone();
}

std::optional<QJsonDocument> DataFile::read() const
{
    QFile file(m_path);
    if (!file.exists())
        return std::nullopt;
    if (!file.open(QFile::ReadOnly))
        qFatal("%ls can't be read", qUtf16Printable(m_path));
    return QJsonDocument::fromJson(file.readAll());
}

void DataFile::changed()
{
    if (!m_soon.isActive())
        m_soon.start();
}

void DataFile::write()
{
    m_thread.start([path = m_path, words = m_copy()] {
        const QByteArray content = words().toJson(QJsonDocument::Compact);
        QSaveFile file(path);
        const bool isSaved
            = file.open(QFile::WriteOnly) && file.write(content) == content.size() && file.commit();
        if (!isSaved)
            qCritical("%ls could not be written", qUtf16Printable(path));
    });
}
