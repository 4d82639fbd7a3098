#pragma once

#include "media/media_server.h"
#include "rest_server.h"

#include <QTcpServer>

// The one port for the plain services and the rooms of calls, which need their connections whole.
class FrontDoor : public QTcpServer {
public:
    FrontDoor(RestServer& rest, MediaServer& media);

    // The port; 0 when it is taken.
    quint16 open(quint16 port);

protected:
    void incomingConnection(qintptr descriptor) override;

private:
    void lead(QTcpSocket* visitor);

    RestServer& m_rest;
    MediaServer& m_media;
};
