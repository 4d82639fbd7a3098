#pragma once

#include "services/services.h"

#include <QJsonArray>

// Lets tests disturb the servers and see what reached them, by HTTP on a port of its own:
//   POST /packets   {"type": 140, "delay": 6000}    the next such packet comes late
//   POST /packets   {"type": 140}                   the next such packet never comes
//   POST /packets   {"type": 126, "text": 5000000}  the next such text is that long
//   POST /packets   {"type": 1, "endless": true}   it comes again and again, without end
//   POST /late      {"type": 125}                   the next such packet from a client is taken
//                   after that user's next login
//   POST /requests  {"path": "/verifyDevice", "status": 503, "body": {...}}
//                   the next request to such a path is answered so; "delay" makes the usual or this
//                   answer late, "cut" breaks the answer off half-way, when nothing was changed,
//                   "size" makes it that long,
//                   "stopAfter" breaks the request off after so many bytes of its body
//   POST /cut       {"number": 12345}               closes the user's connections; without a
//                                                   number everybody's
//   POST /send      {"number": 12345, "hex": "…"}   sends these bytes as one message
//   POST /members   {"group": "1a2b", "members": [12345, 67890]}   changes who is in the group
//                   or, by "admins", who administers it: one, several or nobody
//   POST /close     {"room": "a"}                   ends a call's room for those who are in it
//   POST /extras    {"room": "a", "people": [{"number": 1001, "name": "Anna", "level": 0.5}]}
//                   who is in the call besides those who have joined it, and how loudly they speak;
//                   without a room it is the newest one. Who has joined speaks as loudly too.
//   GET  /admission/ROOM/NUMBER/SECONDS   lets somebody into a call's room, which may be new
//   GET  /received                the messages and requests since the last look
//   GET  /sent                    the SMS and e-mails since the last look
class TestControl : public QObject {
public:
    explicit TestControl(const Backend& backend);

    quint16 listen() { return m_control.listen(); }

private:
    // True when the packet or request has been dealt with.
    bool disturbPacket(Session& session, const Frame& frame);
    bool disturbRequest(const Request& request, QTcpSocket* socket);
    qint64 breakingPoint(const Request& request);

    MessagingServer& m_messaging;
    RestServer& m_rest;
    RestServer m_control{{}};
    QList<QJsonObject> m_packets;
    QList<QJsonObject> m_late;
    QList<QJsonObject> m_requests;
    QJsonArray m_received;
};
