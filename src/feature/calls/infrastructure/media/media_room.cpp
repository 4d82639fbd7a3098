#include "feature/calls/infrastructure/media/media_room.h"

#include <algorithm>
#include <chrono>

using namespace media_library;

static constexpr int hungUp = 1; // the server's reason for a participant who leaves on purpose
static constexpr int screenFramesPerSecond = 15;
static constexpr int cameraFramesPerSecond = 30;
static constexpr quint64 pictureBitrate = 2'500'000;

static MediaTrack trackOf(const Publication& info)
{
    return {QString::fromStdString(info.sid()), info.source(), info.muted()};
}

static MediaParticipant participantOf(const Participant& info)
{
    return {
        .sid = QString::fromStdString(info.sid()),
        .identity = QString::fromStdString(info.identity()),
        .name = QString::fromStdString(info.name()),
        .joinedAt = QDateTime::fromMSecsSinceEpoch(info.joined_at()),
    };
}

static QStringList textsOf(const auto& texts)
{
    QStringList result;
    for (const std::string& text : texts)
        result.append(QString::fromStdString(text));
    return result;
}

MediaRoom::MediaRoom(MediaLibrary& library)
    : m_library(library)
    , m_voices(std::make_shared<RoomVoices>(library))
    , m_received(library, *m_voices)
{
    connect(&library, &MediaLibrary::eventReceived, this, &MediaRoom::handle);
    connect(&m_speakers, &Speakers::changed, this, &MediaRoom::updateSpeakers);
    connect(&m_received, &ReceivedTracks::pictureReceived, this, &MediaRoom::pictureReceived);
}

// A pending join can't be cancelled, so the room is left as soon as it has been joined.
static void leaveOnceJoined(MediaLibrary& library, quint64 pendingJoin)
{
    auto* waiting = new QObject(&library);
    QObject::connect(&library, &MediaLibrary::eventReceived, waiting,
        [waiting, &library, pendingJoin](const Event& event) {
            if (!event.has_connect() || event.connect().async_id() != pendingJoin)
                return;
            const MediaObject room(event.connect().room().room().handle());
            Request request;
            request.mutable_disconnect()->set_room(room.id());
            if (room)
                library.ask(request);
            waiting->deleteLater();
        });
}

MediaRoom::~MediaRoom()
{
    leave();
    if (m_pendingJoin)
        leaveOnceJoined(m_library, m_pendingJoin);
}

void MediaRoom::join(const QString& address, const QString& token, bool receives)
{
    Request request;
    auto* connect = request.mutable_connect();
    connect->set_url(address.toStdString());
    connect->set_token(token.toStdString());
    connect->mutable_options()->set_auto_subscribe(receives);
    connect->mutable_options()->set_dynacast(true);
    connect->mutable_options()->set_single_peer_connection(false);
    connect->mutable_options()->set_connect_timeout_ms(4000);
    connect->mutable_options()->set_join_retries(0);
    m_pendingJoin = m_library.ask(request).connect().async_id();
}

void MediaRoom::leave()
{
    if (m_room) {
        Request request;
        request.mutable_disconnect()->set_room(m_room.id());
        m_library.ask(request);
    }
    clear();
    m_cancelledRequests.clear();
}

void MediaRoom::clear()
{
    m_received.clear();
    m_published.clear();
    updateMicrophone();
    m_others.clear();
    m_selfHandle = {};
    m_room = {};
}

void MediaRoom::handle(const Event& event)
{
    if (event.has_connect() && event.connect().async_id() == m_pendingJoin) {
        m_pendingJoin = 0;
        if (event.connect().has_room())
            handleJoined(event.connect().room());
        else
            Q_EMIT refused(QString::fromStdString(event.connect().error()));
    } else if (event.has_room() && m_room && event.room().room() == m_room.id()) {
        handleRoomEvent(event.room());
    } else if (event.has_publish_track()) {
        handlePublished(event.publish_track());
    }
}

void MediaRoom::handlePublished(const TrackPublished& answer)
{
    const bool isCancelled = m_cancelledRequests.remove(answer.async_id());
    const auto published = std::ranges::find_if(
        m_published, [&](const auto& entry) { return entry.second.request == answer.async_id(); });
    if (!isCancelled && published == m_published.end())
        return; // the reply belongs to another room

    const MediaObject unused(answer.publication().handle());
    const auto& info = answer.publication().info();
    if (isCancelled)
        return unpublishTrack(info.sid());
    if (answer.has_publication()) {
        addPublished(*published, trackOf(info));
    } else {
        qWarning("Failed to publish a track: %s", answer.error().c_str());
        const TrackSource source = published->first;
        m_published.erase(published);
        updateMicrophone();
        Q_EMIT notSent(source);
    }
    Q_EMIT changed();
}

// A track that was muted while it was being published is unpublished: the other participants
// wouldn't learn that it is muted.
void MediaRoom::addPublished(
    std::pair<const TrackSource, Publication>& published, const MediaTrack& track)
{
    published.second.sid = track.sid;
    m_self.tracks.push_back(track);
    if (published.second.isMuted)
        unpublish(published.first);
}

// After a lost connection the library publishes all tracks again by itself.
void MediaRoom::handleRepublished(const TrackRenamed& renamed)
{
    const auto former = QString::fromStdString(renamed.former_sid());
    const auto track = trackOf(renamed.publication());
    std::erase_if(m_self.tracks, [&](const MediaTrack& own) { return own.sid == former; });
    const auto published = std::ranges::find_if(
        m_published, [&](const auto& entry) { return entry.second.sid == former; });
    if (published == m_published.end())
        unpublishTrack(track.sid.toStdString());
    else
        addPublished(*published, track);
}

MediaTrack MediaRoom::receive(const OwnedPublication& publication)
{
    m_received.add(publication);
    return trackOf(publication.info());
}

// The library holds the room's events back until it gets ready_for_room_events.
void MediaRoom::handleJoined(const Room& room)
{
    m_room = MediaObject(room.room().handle());
    m_selfHandle = MediaObject(room.local_participant().handle());
    m_self = participantOf(room.local_participant().info());
    for (const auto& other : room.participants()) {
        auto& participant = m_others.emplace_back(participantOf(other.participant().info()));
        const MediaObject unused(other.participant().handle());
        for (const auto& publication : other.publications())
            participant.tracks.push_back(receive(publication));
    }
    Request ready;
    ready.mutable_ready_for_room_events()->set_room(m_room.id());
    m_library.ask(ready);
    Q_EMIT joined();
    Q_EMIT changed();
}

MediaParticipant* MediaRoom::find(const std::string& identity)
{
    const auto wanted = QString::fromStdString(identity);
    if (m_self.identity == wanted)
        return &m_self;
    const auto found = std::ranges::find(m_others, wanted, &MediaParticipant::identity);
    return found == m_others.end() ? nullptr : &*found;
}

void MediaRoom::handleRoomEvent(const RoomEvent& event)
{
    const auto setMuted = [&](const OfTrack& which, bool isMuted) {
        if (auto* participant = find(which.identity())) {
            for (auto& track : participant->tracks) {
                if (track.sid.toStdString() == which.track_sid())
                    track.isMuted = isMuted;
            }
        }
    };
    switch (event.message_case()) {
    case RoomEvent::kParticipantConnected: {
        const auto& participant = event.participant_connected().participant();
        const MediaObject unused(participant.handle());
        m_others.push_back(participantOf(participant.info()));
        m_hasLastLeaverHungUp = false;
        break;
    }
    case RoomEvent::kParticipantDisconnected: {
        const auto gone = QString::fromStdString(event.participant_disconnected().identity());
        if (const auto* participant = find(event.participant_disconnected().identity())) {
            for (const MediaTrack& track : participant->tracks)
                m_received.remove(track.sid.toStdString());
        }
        std::erase_if(m_others, [&](const auto& other) { return other.identity == gone; });
        m_hasLastLeaverHungUp = event.participant_disconnected().reason() == hungUp;
        break;
    }
    case RoomEvent::kTrackPublished: {
        const auto track = receive(event.track_published().publication());
        if (auto* participant = find(event.track_published().identity()))
            participant->tracks.push_back(track);
        break;
    }
    case RoomEvent::kTrackUnpublished:
        m_received.remove(event.track_unpublished().track_sid());
        if (auto* participant = find(event.track_unpublished().identity())) {
            std::erase_if(participant->tracks, [&](const MediaTrack& track) {
                return track.sid.toStdString() == event.track_unpublished().track_sid();
            });
        }
        break;
    case RoomEvent::kTrackSubscribed:
        m_received.open(event.track_subscribed().track());
        return;
    case RoomEvent::kTrackUnsubscribed:
        m_received.close(event.track_unsubscribed().track_sid());
        return;
    case RoomEvent::kTrackMuted:
        setMuted(event.track_muted(), true);
        break;
    case RoomEvent::kTrackUnmuted:
        setMuted(event.track_unmuted(), false);
        break;
    case RoomEvent::kActiveSpeakersChanged:
        m_speakers.setLoudest(textsOf(event.active_speakers_changed().identities()));
        return;
    case RoomEvent::kParticipantNameChanged:
        if (auto* participant = find(event.participant_name_changed().identity()))
            participant->name = QString::fromStdString(event.participant_name_changed().text());
        break;
    case RoomEvent::kLocalTrackRepublished:
        handleRepublished(event.local_track_republished());
        break;
    case RoomEvent::kReconnecting:
        Q_EMIT reconnecting();
        return;
    case RoomEvent::kReconnected:
        Q_EMIT reconnected();
        return;
    case RoomEvent::kDisconnected:
        clear();
        Q_EMIT left(event.disconnected().reason());
        break;
    default:
        return;
    }
    Q_EMIT changed();
}

void MediaRoom::updateSpeakers()
{
    const auto update = [&](MediaParticipant& participant) {
        const int loudness = m_speakers.loudnessOf(participant.identity);
        if (std::exchange(participant.loudness, loudness) > 0 && loudness == 0)
            participant.lastSpokeAt = QDateTime::currentDateTime();
    };
    update(m_self);
    std::ranges::for_each(m_others, update);
    Q_EMIT changed();
}

void MediaRoom::publish(TrackSource source, MediaObject media, bool isVideo, int framesPerSecond)
{
    Request create;
    auto* description
        = isVideo ? create.mutable_create_video_track() : create.mutable_create_audio_track();
    description->set_name(TrackSource_Name(source));
    description->set_source(media.id());
    const auto created = m_library.ask(create);
    MediaObject track(
        (isVideo ? created.create_video_track() : created.create_audio_track()).object().handle());

    Request request;
    auto* message = request.mutable_publish_track();
    message->set_local_participant(m_selfHandle.id());
    message->set_track(track.id());
    message->mutable_options()->set_source(source);
    message->mutable_options()->set_simulcast(source == CAMERA);
    if (isVideo) {
        auto* encoding = message->mutable_options()->mutable_video_encoding();
        encoding->set_max_bitrate(pictureBitrate);
        encoding->set_max_framerate(framesPerSecond);
    }
    const auto id = m_library.ask(request).publish_track().async_id();
    m_published[source] = {std::move(media), std::move(track), id, {}};
}

void MediaRoom::publishMicrophone()
{
    Request request;
    auto* message = request.mutable_new_audio_source();
    message->set_sample_rate(soundRate);
    message->set_channels(1);
    message->set_queue_ms(0);
    publish(MICROPHONE, MediaObject(m_library.ask(request).new_audio_source().object().handle()),
        false, 0);
    updateMicrophone();
}

void MediaRoom::updateMicrophone()
{
    const auto own = m_published.find(MICROPHONE);
    if (own == m_published.end())
        m_voices->setMicrophoneSource(0);
    else
        m_voices->setMicrophoneSource(own->second.source.id(), own->second.isMuted);
}

void MediaRoom::publishPictures(TrackSource source, QSize size)
{
    Request request;
    auto* message = request.mutable_new_video_source();
    message->mutable_resolution()->set_width(quint32(size.width()));
    message->mutable_resolution()->set_height(quint32(size.height()));
    message->set_is_screen(source == SCREEN_SHARE);
    publish(source, MediaObject(m_library.ask(request).new_video_source().object().handle()), true,
        source == SCREEN_SHARE ? screenFramesPerSecond : cameraFramesPerSecond);
}

void MediaRoom::show(TrackSource source, const QImage& picture)
{
    const auto published = m_published.find(source);
    if (published == m_published.end() || published->second.isMuted)
        return;
    const auto converted = picture.convertToFormat(QImage::Format_RGB32);
    Request request;
    auto* frame = request.mutable_capture_video_frame();
    frame->set_source(published->second.source.id());
    frame->set_timestamp_us(std::chrono::duration_cast<std::chrono::microseconds>(
        std::chrono::steady_clock::now().time_since_epoch())
            .count());
    auto* buffer = frame->mutable_buffer();
    buffer->set_type(VideoBuffer::BGRA);
    buffer->set_width(quint32(converted.width()));
    buffer->set_height(quint32(converted.height()));
    buffer->set_stride(quint32(converted.bytesPerLine()));
    buffer->set_data(reinterpret_cast<quint64>(converted.constBits()));
    m_library.ask(request);
}

void MediaRoom::setMuted(TrackSource source, bool isMuted)
{
    const auto published = m_published.find(source);
    if (published == m_published.end())
        return;
    Request request;
    request.mutable_mute_track()->set_track(published->second.track.id());
    request.mutable_mute_track()->set_muted(isMuted);
    published->second.isMuted = isMuted;
    updateMicrophone();
    m_library.ask(request);
}

void MediaRoom::unpublish(TrackSource source)
{
    const auto published = m_published.extract(source);
    if (!published)
        return;
    updateMicrophone();
    const auto& sid = published.mapped().sid;
    if (sid.isEmpty())
        m_cancelledRequests.insert(published.mapped().request);
    else
        unpublishTrack(sid.toStdString());
    std::erase_if(m_self.tracks, [&](const MediaTrack& track) { return track.sid == sid; });
    Q_EMIT changed();
}

void MediaRoom::unpublishTrack(const std::string& trackSid)
{
    Request request;
    request.mutable_unpublish_track()->set_local_participant(m_selfHandle.id());
    request.mutable_unpublish_track()->set_track_sid(trackSid);
    request.mutable_unpublish_track()->set_stop(true);
    m_library.ask(request);
}
