#pragma once

#include <QByteArray>
#include <QString>

#ifndef Q_MOC_RUN
#include <optional>
#endif

// Pictures on disk, as they were downloaded. Its functions may block and run on any thread.
class PictureStore {
public:
    explicit PictureStore(QString folder);

    std::optional<QByteArray> read(const QString& key) const;

    // A picture that can't be kept is downloaded again the next time.
    void write(const QString& key, const QByteArray& picture) const;

    // Removes the oldest pictures until the others take no more than this many bytes.
    void trim(qint64 limit) const;

private:
    QString path(const QString& key) const;

    QString m_folder;
};
