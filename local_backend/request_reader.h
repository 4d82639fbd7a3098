#pragma once

#include "rest_server.h"

#include <QTcpSocket>

// Reads the requests that come on one connection, one after another.
class RequestReader {
public:
    RequestReader(QTcpSocket& socket, QString folder)
        : m_socket(socket)
        , m_folder(std::move(folder))
    {
    }

    // The next request, once all of it is here.
    std::optional<Request> next();

    std::function<qint64(const Request&)> breakingPoint;

private:
    bool readHead();
    void readBody();

    QTcpSocket& m_socket;
    QString m_folder;
    std::optional<Request> m_request; // the one that is coming
    qint64 m_missing = 0; // so much of its body
    qint64 m_breakAt = -1; // what is missing when it is broken off
};
