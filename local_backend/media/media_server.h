#pragma once

#include "access_token.h"
#include "guest.h"

#include <QTimer>
#include <QWebSocketServer>

// Somebody in a room without a client.
struct Extra {
    QString identity;
    QString name;
    std::optional<float> level; // how loudly they speak, from 0 to 1
};

// A media room server for this machine: it passes sound and pictures on between the participants of
// a room. A sender's packets are passed on as they come, so everybody must understand Opus and VP8.
// Lost packets are not sent again.
class MediaServer : public QObject {
public:
    explicit MediaServer(QByteArray secret);

    // Takes over a connection whose request has arrived and is still unread.
    void receiveGuest(QTcpSocket* socket);

    QByteArray tokenFor(const Admission& admission, qint64 validSeconds = 3600) const
    {
        return tokenOf(admission, m_secret, validSeconds);
    }

    // Sends everybody away.
    void closeRoom(const QString& room);

    // Fills a room, or the newest one, with people who have no client. Those who left this list are
    // gone. Who has a client speaks as loudly as it says.
    void setExtras(const QString& room, const QList<Extra>& extras);

    std::function<void(const QString& room)> onEmptied; // nobody is left, or comes back

private:
    void admit();
    static void dismiss(QWebSocket& socket, int reason, media_signal::Leave::Action action);
    Guest& add(const Admission& admission);
    void welcome(Guest& guest);
    void remove(Guest& guest, std::chrono::seconds openTime = {});
    void endDeserted();
    void receive(Guest& guest, const media_signal::FromClient& message);
    void takeOffer(Guest& guest, const QByteArray& sdp);
    void pause(Guest& guest, const media_signal::TrackSettings& settings);
    void addTrack(Guest& guest, const media_signal::AddTrack& request);
    void offerTracks(Guest& guest);
    void openTracks(Guest& guest);
    void announceSpeakers();
    void dropSilent();
    void announce(const Guest& guest);
    std::vector<Guest*> othersOf(const Guest& guest) const;
    static void send(const Guest& guest, const media_signal::FromServer& message);

    QByteArray m_secret;
    MediaCertificate m_certificate;
    QWebSocketServer m_sockets;
    std::vector<std::unique_ptr<Guest>> m_guests;
    QHash<QString, QDeadlineTimer> m_deserted; // rooms, and how long they stay open
    QTimer m_speakerTimer;
    quint32 m_lastSsrc = 1000;
};
