#pragma once

#include "feature/calls/infrastructure/media/received_tracks.h"
#include "feature/calls/infrastructure/media/speakers.h"

#include <QDateTime>
#include <QSet>

#ifndef Q_MOC_RUN
#include <map>
#include <vector>
#endif

using media_library::TrackSource;

struct MediaTrack {
    QString sid;
    TrackSource source = media_library::UNKNOWN_SOURCE;
    bool isMuted = false;

    bool operator==(const MediaTrack&) const = default;
};

struct MediaParticipant {
    QString sid;
    QString identity;
    QString name;
    QDateTime joinedAt;
    int loudness = 0; // 0: silent; higher for louder participants
    QDateTime lastSpokeAt; // end of the last speech; invalid if there was none
    std::vector<MediaTrack> tracks;

    bool operator==(const MediaParticipant&) const = default;
};

// A room of the media server: its participants, their tracks, and the user's own tracks.
class MediaRoom : public QObject {
    Q_OBJECT
public:
    explicit MediaRoom(MediaLibrary& library);
    ~MediaRoom() override;

    // Emits joined() or refused() at the end.
    void join(const QString& address, const QString& token, bool receives = true);
    void leave();

    const MediaParticipant& self() const { return m_self; }
    const std::vector<MediaParticipant>& others() const { return m_others; }

    // Whether the last participant who left did so on purpose.
    bool hasLastLeaverHungUp() const { return m_hasLastLeaverHungUp; }

    // Sets the size in which a track's pictures are shown. While it is empty, the server doesn't
    // send them.
    void setShownSize(const QString& trackSid, QSize size)
    {
        m_received.setShownSize(trackSid, size);
    }

    std::shared_ptr<CallVoices> voices() const { return m_voices; }
    void publishMicrophone();
    // Publishes a camera or a screen. Its pictures must be passed to show().
    void publishPictures(TrackSource source, QSize size);
    void show(TrackSource source, const QImage& picture);
    void setMuted(TrackSource source, bool isMuted);
    void unpublish(TrackSource source);
    bool publishes(TrackSource source) const { return m_published.contains(source); }

Q_SIGNALS:
    void joined();
    void refused(const QString& reason);
    void reconnecting();
    void reconnected(); // other participants may still be missing
    void left(int reason);
    void changed(); // self() or others()
    void notSent(TrackSource source); // the server has refused a published track
    void pictureReceived(const QString& trackSid, const QImage& picture, int rotation);

private:
    struct Publication {
        MediaObject source;
        MediaObject track;
        quint64 request = 0;
        QString sid; // empty until the server has accepted the track
        bool isMuted = false;
    };

    void handle(const media_library::Event& event);
    void handleJoined(const media_library::Room& room);
    void handleRoomEvent(const media_library::RoomEvent& event);
    void handlePublished(const media_library::TrackPublished& answer);
    void addPublished(
        std::pair<const TrackSource, Publication>& published, const MediaTrack& track);
    void handleRepublished(const media_library::TrackRenamed& renamed);
    void updateSpeakers();
    MediaTrack receive(const media_library::OwnedPublication& publication);
    void publish(TrackSource source, MediaObject media, bool isVideo, int framesPerSecond);
    void unpublishTrack(const std::string& trackSid);
    MediaParticipant* find(const std::string& identity);
    void updateMicrophone();
    void clear();

    MediaLibrary& m_library;
    std::shared_ptr<RoomVoices> m_voices;
    quint64 m_pendingJoin = 0;
    MediaObject m_room;
    MediaObject m_selfHandle;
    MediaParticipant m_self;
    std::vector<MediaParticipant> m_others;
    bool m_hasLastLeaverHungUp = false;
    std::map<TrackSource, Publication> m_published;
    QSet<quint64> m_cancelledRequests; // requests whose tracks must be unpublished
    ReceivedTracks m_received;
    Speakers m_speakers;
};
