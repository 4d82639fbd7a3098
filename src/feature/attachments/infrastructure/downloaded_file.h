#pragma once

#include "core/api/file_transfers.h"

#include <QFile>

// A file on its way into a folder, where nobody sees it before it is whole.
class DownloadedFile : public FileTarget {
public:
    DownloadedFile(QString folder, QString name);
    ~DownloadedFile() override;
    Q_DISABLE_COPY_MOVE(DownloadedFile)

    bool write(const QByteArray& bytes) override;

    // Under its name or a free one like it.
    bool keep() override;

private:
    bool nameForNow();

    QString m_folder;
    QString m_name;
    QString m_hiddenPath; // empty: it has no name yet, and ends with the program
    QFile m_file;
};
