#pragma once

#include "feature/calls/infrastructure/media/picture_stream.h"
#include "feature/calls/infrastructure/media/room_voices.h"

#include <QSize>

#ifndef Q_MOC_RUN
#include <map>
#endif

// The tracks of the other participants in a room. All sound goes to `voices`, but the server sends
// pictures only while they are visible.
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

    // Called when the server starts or stops sending a track.
    void open(const media_library::OwnedTrack& track);
    void close(const std::string& sid);

    // `size` is the size in which the pictures are shown; empty: they aren't visible.
    void setShownSize(const QString& sid, QSize size);

Q_SIGNALS:
    void pictureReceived(const QString& sid, const QImage& picture, int rotation);

private:
    struct Track {
        MediaObject publication;
        bool isVideo = false;
        MediaObject media;
        QSize shownSize;
        QSize requestedSize{1, 1}; // not empty, because the server sends all tracks at first
        std::unique_ptr<PictureStream> pictures;
    };

    void update(const QString& sid, Track& track);

    MediaLibrary& m_library;
    RoomVoices& m_voices;
    std::map<QString, Track> m_tracks;
};
