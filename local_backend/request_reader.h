#pragma once

#include "rest_server.h"

#include <QTcpSocket>

// Reads the HTTP requests of one connection.
class RequestReader {
public:
    RequestReader(QTcpSocket& socket, QString folder)
        : m_socket(socket)
        , m_folder(std::move(folder))
    {
    }

    // Returns the next request, or null if it hasn't arrived completely.
    std::optional<Request> next();

    std::function<qint64(const Request&)> abortAfter;

private:
    bool readHead();
    void readBody();

    QTcpSocket& m_socket;
    QString m_folder;
    std::optional<Request> m_request; // being read
    qint64 m_missing = 0; // bytes of the request's body that haven't arrived
    qint64 m_abortAt = -1; // the connection is closed at this value of m_missing; -1: never
};
