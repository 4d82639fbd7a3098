#pragma once

#include "feature/calls/infrastructure/media/picture_stream.h"
#include "feature/calls/infrastructure/media/room_voices.h"

#include <QSize>

#ifndef Q_MOC_RUN
#include <map>
#endif

// What the others in a room send. All that is said goes to `voices`; the server passes on only
// those pictures that are looked at.
class ReceivedTracks : public QObject {
    Q_OBJECT
public:
    ReceivedTracks(MediaLibrary& library, RoomVoices& voices)
        : m_library(library)
        , m_voices(voices)
    {
    }

    void add(const media_library::OwnedPublication& publication);
    void remove(const std::string& sid);
    void clear();

    // The track comes, or no longer does.
    void open(const media_library::OwnedTrack& track);
    void close(const std::string& sid);

    // `size` is that in which the pictures are shown; empty: nobody looks.
    void setShownSize(const QString& sid, QSize size);

Q_SIGNALS:
    void pictureReceived(const QString& sid, const QImage& picture, int rotation);

private:
    struct Track {
        MediaObject publication;
        bool isVideo = false;
        MediaObject media;
        QSize wanted;
        QSize asked{1, 1}; // what the server knows: at first it sends everything
        std::unique_ptr<PictureStream> pictures;
    };

    void update(const QString& sid, Track& track);

    MediaLibrary& m_library;
    RoomVoices& m_voices;
    std::map<QString, Track> m_tracks;
};
