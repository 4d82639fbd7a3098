#pragma once

#include "core/async/stream.h"

#include <QFile>
#include <QLocalServer>

// Ensures that only one instance of the program runs for each user. Later starts send it their
// arguments.
class SingleInstance {
    StreamPublisher<QStringList> m_laterStarts;

public:
    // The lock and the socket are files whose names begin with `path`. Only this user may have
    // access to their folder.
    explicit SingleInstance(const QString& path);

    // Returns false if another instance is running, and sends it the arguments. Otherwise
    // `laterStarts` publishes the arguments of later starts.
    bool ensureSingleInstance(const QStringList& arguments);

    // Lets the next start open its own window, even while this program is still running.
    void release();

    const Stream<QStringList> laterStarts = m_laterStarts;

private:
    void listen();
    bool sendArgumentsToRunningInstance(const QStringList& arguments) const;
    void receiveArguments();

    QString m_socket;
    QFile m_lock;
    QLocalServer m_server;
};
