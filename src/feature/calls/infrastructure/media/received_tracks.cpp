#include "feature/calls/infrastructure/media/received_tracks.h"

using namespace media_library;

void ReceivedTracks::add(const OwnedPublication& publication)
{
    auto& track = m_tracks[QString::fromStdString(publication.info().sid())];
    track.publication = MediaObject(publication.handle());
    track.isVideo = publication.info().kind() == VIDEO;
}

void ReceivedTracks::open(const OwnedTrack& track)
{
    MediaObject media(track.handle());
    const auto sid = QString::fromStdString(track.info().sid());
    const auto known = m_tracks.find(sid);
    if (known == m_tracks.end())
        return;
    known->second.media = std::move(media);
    if (known->second.isVideo)
        update(sid, known->second);
    else
        m_voices.add(sid, known->second.media);
}

void ReceivedTracks::close(const std::string& sid)
{
    const auto known = m_tracks.find(QString::fromStdString(sid));
    if (known == m_tracks.end())
        return;
    m_voices.remove(known->first);
    known->second.pictures.reset();
    known->second.media = {};
}

void ReceivedTracks::remove(const std::string& sid)
{
    close(sid);
    m_tracks.erase(QString::fromStdString(sid));
}

void ReceivedTracks::clear()
{
    m_voices.clear();
    m_tracks.clear();
}

void ReceivedTracks::setShownSize(const QString& sid, QSize size)
{
    const auto known = m_tracks.find(sid);
    if (known == m_tracks.end() || known->second.shownSize == size)
        return;
    known->second.shownSize = size;
    update(sid, known->second);
}

void ReceivedTracks::update(const QString& sid, Track& track)
{
    if (!track.isVideo || !track.media)
        return;
    const bool isVisible = !track.shownSize.isEmpty();
    if (isVisible != !track.requestedSize.isEmpty()) {
        Request request;
        request.mutable_enable_remote_track_publication()->set_publication(track.publication.id());
        request.mutable_enable_remote_track_publication()->set_enabled(isVisible);
        m_library.ask(request);
    }
    if (isVisible && track.shownSize != track.requestedSize) {
        Request request;
        auto* size = request.mutable_update_remote_track_publication_dimension();
        size->set_publication(track.publication.id());
        size->set_width(quint32(track.shownSize.width()));
        size->set_height(quint32(track.shownSize.height()));
        m_library.ask(request);
    }
    track.requestedSize = track.shownSize;

    if (!isVisible) {
        track.pictures.reset();
    } else if (!track.pictures) {
        track.pictures = std::make_unique<PictureStream>(m_library, track.media);
        connect(track.pictures.get(), &PictureStream::received, this,
            [this, sid](const QImage& picture, int rotation) {
                Q_EMIT pictureReceived(sid, picture, rotation);
            });
    }
}
