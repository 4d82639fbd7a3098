/*
 * Saves data in the background: changed() starts a timer, and write() takes a snapshot in the
 * calling thread and leaves serializing and writing to a single worker.
 */
#include "company/data_file.h"

#include <QFile>
#include <QSaveFile>

DataFile::DataFile(const QString& path, const std::function<Serializer()>& snapshot)
    : m_path(path)
    , m_snapshot(snapshot)
{
    // With one thread, writes run in order, and an older snapshot can't replace a newer one.
    m_thread.setMaxThreadCount(1);
    m_writeTimer.setSingleShot(true);
    m_writeTimer.setInterval(200);
    m_writeTimer.callOnTimeout([this] { write(); });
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
    // A running timer isn't restarted, so a steady stream of changes can't postpone the write.
    if (!m_writeTimer.isActive())
        m_writeTimer.start();
}

void DataFile::write()
{
    m_thread.start([path = m_path, serialize = m_snapshot()] {
        const QByteArray content = serialize().toJson(QJsonDocument::Compact);
        // The old file stays in place until commit() succeeds.
        QSaveFile file(path);
        // On a full disk, commit() fails only after a failed flush().
        const bool isSaved = file.open(QFile::WriteOnly) && file.write(content) == content.size()
            && file.flush() && file.commit();
        if (!isSaved)
            qCritical("%ls could not be written", qUtf16Printable(path));
    });
}
