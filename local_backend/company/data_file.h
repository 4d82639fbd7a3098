#pragma once

#include <QJsonDocument>
#include <QThreadPool>
#include <QTimer>

// A JSON file that is written soon after a change, and once more at the end. The large company
// takes its time, in which the services must answer: it is put into words beside their work.
class DataFile {
public:
    using Words = std::function<QJsonDocument()>;

    // What is to be written is copied first.
    DataFile(const QString& path, const std::function<Words()>& copy);
    ~DataFile();
    Q_DISABLE_COPY_MOVE(DataFile)

    // Nothing when there is no file yet.
    std::optional<QJsonDocument> read() const;

    void changed();

private:
    void write();

    QString m_path;
    std::function<Words()> m_copy;
    QTimer m_soon;
    QThreadPool m_thread;
};
