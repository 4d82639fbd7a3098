#pragma once

#include "core/api/file_transfers.h"

#include <QFile>

// A file that is being downloaded. It becomes visible in its folder only when it is complete.
class DownloadedFile : public FileTarget {
public:
    DownloadedFile(QString folder, QString name);
    ~DownloadedFile() override;
    Q_DISABLE_COPY_MOVE(DownloadedFile)

    bool write(const QByteArray& bytes) override;

    // Gives the file its name, or a numbered one if that name is taken.
    bool keep() override;

private:
    bool linkToHiddenPath();

    QString m_folder;
    QString m_name;
    QString m_hiddenPath; // empty: the file has no name yet, so that closing deletes it
    QFile m_file;
};
