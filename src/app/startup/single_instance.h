#pragma once

#include "core/async/stream.h"

#include <QFile>
#include <QLocalServer>

// Ensures that only one program runs for each user. Later starts send it their arguments.
class SingleInstance {
    StreamPublisher<QStringList> m_laterStarts;

public:
    // Only this user may have access to `folder`.
    explicit SingleInstance(const QString& folder);

    // Returns false if another program runs, which has then received the arguments. Otherwise
    // `laterStarts` publishes the arguments of later starts.
    bool ensureSingleInstance(const QStringList& arguments);

    // The next start opens its own window.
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
