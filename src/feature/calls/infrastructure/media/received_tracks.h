#pragma once

#include "feature/calls/infrastructure/media/picture_stream.h"

#include <QSize>

#ifndef Q_MOC_RUN
#include <map>
#endif

// What the others in a room send. The server passes on only those pictures that are looked at.
class ReceivedTracks : public QObject {
    Q_OBJECT
public:
    explicit ReceivedTracks(MediaLibrary& library)
        : m_library(library)
    {
    }

    void add(const media_library::OwnedPublication& publication);
    void remove(const std::string& sid) { m_tracks.erase(QString::fromStdString(sid)); }
    void clear() { m_tracks.clear(); }

    // The track comes, or no longer does.
    void open(const media_library::OwnedTrack& track);
    void close(const std::string& sid);

    // `size` is that in which the pictures are shown; empty: nobody looks.
    void look(const QString& sid, QSize size);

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
    std::map<QString, Track> m_tracks;
};
