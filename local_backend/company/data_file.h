#pragma once

#include <QJsonDocument>
#include <QThreadPool>
#include <QTimer>

// A JSON file that is written 200 ms after a change and in the destructor. Data is serialized and
// written in another thread, so that a large company doesn't block the services.
class DataFile {
public:
    using Serializer = std::function<QJsonDocument()>;

    // `snapshot` copies the data and returns a function that serializes the copy in the other
    // thread.
    DataFile(const QString& path, const std::function<Serializer()>& snapshot);
    ~DataFile();
    Q_DISABLE_COPY_MOVE(DataFile)

    // Returns null if there is no file yet.
    std::optional<QJsonDocument> read() const;

    void changed();

private:
    void write();

    QString m_path;
    std::function<Serializer()> m_snapshot;
    QTimer m_writeTimer;
    QThreadPool m_thread;
};
