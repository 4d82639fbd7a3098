#pragma once

#include "media/media_server.h"
#include "rest_server.h"

#include <QTcpServer>

// Listens on one port for both HTTP services and calls. It looks at the first bytes of a connection
// without reading them, and then passes the connection to RestServer or MediaServer.
class SharedPort : public QTcpServer {
public:
    SharedPort(RestServer& rest, MediaServer& media);

    // Returns the port that it listens on, or 0 if `port` is in use.
    quint16 open(quint16 port);

protected:
    void incomingConnection(qintptr descriptor) override;

private:
    void dispatch(QTcpSocket* visitor);

    RestServer& m_rest;
    MediaServer& m_media;
};
