#pragma once

#include "services/services.h"

#include <QJsonArray>

// An HTTP server with which tests inject faults and read what the other servers have received. Each
// fault happens once, at the next packet or request that matches:
//   POST /packets   {"type": 140}                   drops the server's packet of this type
//   POST /packets   {"type": 140, "delay": 6000}    sends it after 6000 ms
//   POST /packets   {"type": 126, "text": 5000000}  replaces its text by a text of this length
//   POST /packets   {"type": 1, "endless": true}    repeats it until the connection closes
//   POST /late      {"type": 125}                   handles the client's packet of this type only
//                   after the user's next login
//   POST /requests  {"path": "/verifyDevice", "status": 503, "body": {...}}
//                   answers a request whose path ends like this with this status and body. Other
//                   fields: "delay" sends the reply after so many ms, "size" replaces its body by
//                   so many spaces, "cut" closes the connection after half of the reply and makes
//                   no changes, "stopAfter" closes it after so many bytes of the request's body
// Other commands:
//   POST /cut       {"number": 12345}               closes the user's connections or, without a
//                   number, all connections
//   POST /send      {"number": 12345, "hex": "…"}   sends these bytes as one message
//   POST /members   {"conference": "1a2b", "members": [12345, 67890], "admins": [12345]}
//                   replaces the members and the administrators of a conference. Lists that are
//                   left out stay as they are
//   POST /close     {"room": "a"}                   closes a call's room
//   POST /extras    {"room": "a", "people": [{"number": 1001, "name": "Anna", "level": 0.5}]}
//                   adds simulated participants to a call, sets how loudly they speak, and removes
//                   participants who are no longer listed. For a user who has joined, it only sets
//                   the level. Without "room", it uses the room that was joined last
//   GET  /admission/ROOM/NUMBER/SECONDS             returns a token with which the user can join a
//                   call's room for so many seconds; the room needn't exist
//   GET  /received  returns the messages and requests received since the last call
//   GET  /sent      returns the SMS and e-mails sent since the last call
class TestControl : public QObject {
public:
    explicit TestControl(const Backend& backend);

    quint16 listen() { return m_control.listen(); }

private:
    // Both functions return true if they have handled the packet or request.
    bool disturbPacket(Session& session, const Frame& frame);
    bool disturbRequest(const Request& request, QTcpSocket* socket);
    qint64 abortAfter(const Request& request);

    MessagingServer& m_messaging;
    RestServer& m_rest;
    RestServer m_control{{}};
    QList<QJsonObject> m_packets;
    QList<QJsonObject> m_deferred;
    QList<QJsonObject> m_requests;
    QJsonArray m_received;
};
