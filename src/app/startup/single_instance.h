#pragma once

#include "core/async/stream.h"

#include <QFile>
#include <QLocalServer>

// Lets one program run for each user. Those started later hand their arguments to it.
class SingleInstance {
public:
    // The folder is this user's own.
    explicit SingleInstance(const QString& folder);

    // False when another one runs. From then on `laterStarts` tells of the others.
    bool ensureSingleInstance();

    void sendArgumentsToRunningInstance(const QStringList& arguments) const;

    // Another start gets its own window from here on.
    void release();

    const Stream<QStringList> laterStarts;

private:
    void receiveArguments();

    QString m_socket;
    QFile m_lock;
    QLocalServer m_server;
};
