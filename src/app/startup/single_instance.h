#pragma once

#include "core/async/stream.h"

#include <QFile>
#include <QLocalServer>

// Lets one program run for each user. Those started later hand their arguments to it.
class SingleInstance {
    StreamPublisher<QStringList> m_laterStarts;

public:
    // The folder is this user's own.
    explicit SingleInstance(const QString& folder);

    // False when another one runs: it has the arguments then. Otherwise `laterStarts` tells of
    // the others from here on.
    bool ensureSingleInstance(const QStringList& arguments);

    // Another start gets its own window from here on.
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
