#pragma once

#include "access_token.h"
#include "guest.h"

#include <QTimer>
#include <QWebSocketServer>

// A simulated participant without a client.
struct Extra {
    QString identity;
    QString name;
    std::optional<float> level; // loudness of the voice, from 0 to 1
};

// A media server for clients on the same computer. It forwards sound and video between the
// participants of a room without converting them, so all clients must support Opus and VP8. Lost
// packets aren't sent again.
class MediaServer : public QObject {
public:
    explicit MediaServer(QByteArray secret);

    // Takes ownership of a connection whose HTTP request has arrived but hasn't been read yet.
    void acceptConnection(QTcpSocket* socket);

    QByteArray tokenFor(const Admission& admission, qint64 validSeconds = 3600) const
    {
        return tokenOf(admission, m_secret, validSeconds);
    }

    // Disconnects all participants of the room.
    void closeRoom(const QString& room);

    // Replaces the simulated participants of the room or, if `room` is empty, of the room that was
    // joined last. For a participant with a client, only `level` is used.
    void setExtras(const QString& room, const QList<Extra>& extras);

    std::function<void(const QString& room)> onEmptied; // called when an empty room closes

private:
    void admit();
    static void disconnectClient(
        QWebSocket& socket, int reason, media_signal::Leave::Action action);
    Guest& add(const Admission& admission);
    void sendJoin(Guest& guest);
    void remove(Guest& guest, std::chrono::seconds openTime = {});
    void closeEmptyRooms();
    void receive(Guest& guest, const media_signal::FromClient& message);
    void handleOffer(Guest& guest, const QByteArray& sdp);
    void pause(Guest& guest, const media_signal::TrackSettings& settings);
    void addTrack(Guest& guest, const media_signal::AddTrack& request);
    void offerTracks(Guest& guest);
    void openTracks(Guest& guest);
    void announceSpeakers();
    void dropTimedOut();
    void announce(const Guest& guest);
    std::vector<Guest*> othersOf(const Guest& guest) const;
    static void send(const Guest& guest, const media_signal::FromServer& message);

    QByteArray m_secret;
    MediaCertificate m_certificate;
    QWebSocketServer m_sockets;
    std::vector<std::unique_ptr<Guest>> m_guests;
    QHash<QString, QDeadlineTimer> m_emptyRooms; // rooms without clients, and when they close
    QTimer m_speakerTimer;
    quint32 m_lastSsrc = 1000;
};
