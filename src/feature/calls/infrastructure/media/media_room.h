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
    int loudness = 0; // 0: silent; who is louder has the higher one
    QDateTime lastSpokeAt; // when they fell silent; invalid: never
    std::vector<MediaTrack> tracks;

    bool operator==(const MediaParticipant&) const = default;
};

// A call: the people in it, what they send, and what is sent to them.
class MediaRoom : public QObject {
    Q_OBJECT
public:
    explicit MediaRoom(MediaLibrary& library);
    ~MediaRoom() override;

    // Ends with joined() or refused().
    void join(const QString& address, const QString& token, bool receives = true);
    void leave();

    const MediaParticipant& self() const { return m_self; }
    const std::vector<MediaParticipant>& others() const { return m_others; }

    // Whether the one who left last did so on purpose.
    bool hasOtherHungUp() const { return m_hasOtherHungUp; }

    // Nobody's pictures come until somebody looks. `size` is that in which they are shown; empty:
    // nobody looks any more.
    void setShownSize(const QString& trackSid, QSize size)
    {
        m_received.setShownSize(trackSid, size);
    }

    std::shared_ptr<CallVoices> voices() const { return m_voices; }
    void publishMicrophone();
    // Sends pictures of a camera or a screen: those that show() is given.
    void publishPictures(TrackSource source, QSize size);
    void show(TrackSource source, const QImage& picture);
    void setMuted(TrackSource source, bool isMuted);
    void unpublish(TrackSource source);
    bool publishes(TrackSource source) const { return m_published.contains(source); }

Q_SIGNALS:
    void joined();
    void refused(const QString& reason);
    void reconnecting();
    void reconnected(); // the others may still be missing
    void left(int reason);
    void changed(); // self() or others()
    void notSent(TrackSource source); // the server hasn't taken what was published
    void pictureReceived(const QString& trackSid, const QImage& picture, int rotation);

private:
    struct Publication {
        MediaObject source;
        MediaObject track;
        quint64 request = 0;
        QString sid; // empty until the server has named it
        bool isMuted = false;
    };

    void handle(const media_library::Event& event);
    void takeRoom(const media_library::Room& room);
    void takeRoomEvent(const media_library::RoomEvent& event);
    void takePublication(const media_library::TrackPublished& answer);
    void takeSent(std::pair<const TrackSource, Publication>& published, const MediaTrack& track);
    void takeRepublication(const media_library::TrackRenamed& renamed);
    void updateSpeakers();
    MediaTrack receive(const media_library::OwnedPublication& publication);
    void publish(TrackSource source, MediaObject media, bool isVideo, int framesPerSecond);
    void withdraw(const std::string& trackSid);
    MediaParticipant* find(const std::string& identity);
    void updateVoice();
    void forget();

    MediaLibrary& m_library;
    std::shared_ptr<RoomVoices> m_voices;
    quint64 m_pendingJoin = 0;
    MediaObject m_room;
    MediaObject m_selfHandle;
    MediaParticipant m_self;
    std::vector<MediaParticipant> m_others;
    bool m_hasOtherHungUp = false;
    std::map<TrackSource, Publication> m_published;
    QSet<quint64> m_withdrawn; // requests to publish that nobody wants any more
    ReceivedTracks m_received;
    Speakers m_speakers;
};
