#include "feature/calls/infrastructure/media_call_rooms.h"

#include "core/async/background.h"
#include "core/async/race.h"
#include "feature/calls/infrastructure/media/media_room.h"
#include "feature/calls/infrastructure/picture_followers.h"

#include <algorithm>
#include <map>

using namespace Qt::StringLiterals;

namespace {

// The room can't be joined, or the media library can't be loaded.
class RoomFailure : public UnreadableReplyFailure {
    using UnreadableReplyFailure::UnreadableReplyFailure;
};

constexpr std::chrono::milliseconds updateInterval(16);
constexpr std::chrono::seconds returnTime(10);

// After a lost connection the library makes ten attempts with pauses of random length, and gives up
// after 10 to 30 seconds. Then the room is joined again, with this pause before each attempt.
constexpr std::chrono::seconds rejoinPause(1);
constexpr int meetingNotFound = 404;

constexpr std::pair<TrackSource, CallSource> sources[]{
    {media_library::MICROPHONE, CallSource::microphone},
    {media_library::CAMERA, CallSource::camera},
    {media_library::SCREEN_SHARE, CallSource::screen},
};

CallSource callSource(TrackSource source)
{
    return std::ranges::find(sources, source, &std::pair<TrackSource, CallSource>::first)->second;
}

TrackSource librarySource(CallSource source)
{
    return std::ranges::find(sources, source, &std::pair<TrackSource, CallSource>::second)->first;
}

// The server's reasons that end the call for this user: another device has joined, the user was
// removed, the room was deleted or closed. After any other reason the room is joined again.
constexpr int finalReasons[]{2, 4, 5, 10};

// Other clients can send names of any length.
constexpr int maxNameLength = 300;

CallParticipant participantOf(const MediaParticipant& sender)
{
    CallParticipant participant{
        .sid = sender.sid,
        .number = sender.identity,
        .name = sender.name.left(maxNameLength),
        .joinedAt = sender.joinedAt,
        .loudness = sender.loudness,
        .lastSpokeAt = sender.lastSpokeAt,
    };
    for (const MediaTrack& track : sender.tracks) {
        const auto source
            = std::ranges::find(sources, track.source, &std::pair<TrackSource, CallSource>::first);
        if (source != std::end(sources))
            participant.tracks.push_back({track.sid, source->second, track.isMuted});
    }
    return participant;
}

// After a lost connection, joins the room again and switches on the same devices as before.
class MediaCallRoom : public CallRoom {
public:
    MediaCallRoom(std::shared_ptr<MediaRoom> room, QString address, QString token,
        CallRooms::TokenSource renew, DisconnectionTimer::TimeSource now)
        : m_room(std::move(room))
        , m_address(std::move(address))
        , m_token(std::move(token))
        , m_renew(std::move(renew))
        , m_disconnectionTimer(std::move(now))
    {
        m_updateTimer.setSingleShot(true);
        m_updateTimer.setInterval(updateInterval);
        QObject::connect(&m_updateTimer, &QTimer::timeout, &m_context, [this] { update(); });
        QObject::connect(m_room.get(), &MediaRoom::changed, &m_context, [this] { updateSoon(); });
        m_timeout.setSingleShot(true);
        m_timeout.setInterval(returnTime);
        QObject::connect(&m_timeout, &QTimer::timeout, &m_context, [this] {
            m_missing.clear();
            update();
            if (m_isOver && !people.value().hasConnectedOthers())
                end();
        });
        QObject::connect(
            m_room.get(), &MediaRoom::reconnecting, &m_context, [this] { handleDisconnected(); });
        QObject::connect(
            m_room.get(), &MediaRoom::reconnected, &m_context, [this] { handleConnected(); });
        QObject::connect(m_room.get(), &MediaRoom::left, &m_context, [this](int reason) {
            if (std::ranges::find(finalReasons, reason) != std::end(finalReasons))
                return m_ended.publish(true);
            handleDisconnected();
            rejoinSoon();
        });
        m_rejoinTimer.setSingleShot(true);
        m_rejoinTimer.setInterval(rejoinPause);
        QObject::connect(&m_rejoinTimer, &QTimer::timeout, &m_context, [this] { rejoin(); });
        QObject::connect(m_room.get(), &MediaRoom::refused, &m_context, [this] { rejoinSoon(); });
        QObject::connect(
            m_room.get(), &MediaRoom::joined, &m_context, [this] { handleConnected(); });
        QObject::connect(
            &m_disconnectionTimer, &DisconnectionTimer::expired, &m_context, [this] { end(); });
        QObject::connect(m_room.get(), &MediaRoom::notSent, &m_context, [this](TrackSource source) {
            if (source == media_library::MICROPHONE)
                m_isMicrophoneOn = false;
            m_pictures.erase(callSource(source));
            m_notSent.publish(callSource(source));
        });
        QObject::connect(m_room.get(), &MediaRoom::pictureReceived, &m_context,
            [this](const QString& track, const QImage& picture, int rotation) {
                m_followers.show(track, {picture, rotation});
            });
        QObject::connect(
            &m_followers, &PictureFollowers::changed, &m_context, [this] { requestPictures(); });
        update();
    }

    ~MediaCallRoom() override { m_room->leave(); }

    void setMicrophoneOn(bool isOn) override
    {
        m_isMicrophoneOn = isOn;
        updateSoon();
        if (m_isDisconnected) {
            if (!isOn)
                m_room->unpublish(media_library::MICROPHONE);
        } else if (!isOn || m_room->publishes(media_library::MICROPHONE)) {
            m_room->setMuted(media_library::MICROPHONE, !isOn);
        } else {
            m_room->publishMicrophone();
        }
    }

    std::shared_ptr<CallVoices> voices() const override { return m_room->voices(); }

    // A camera is muted, because the media library keeps the memory of an unpublished track until
    // the call ends. A screen is unpublished, because other clients may still show a muted one.
    void setPicturesOn(CallSource source, bool isOn, QSize size) override
    {
        updateSoon();
        const TrackSource track = librarySource(source);
        if (!isOn) {
            m_pictures.erase(source);
            if (source == CallSource::camera && !m_isDisconnected)
                m_room->setMuted(track, true);
            else
                m_room->unpublish(track);
            return;
        }
        m_pictures[source] = size;
        if (m_isDisconnected)
            return;
        if (m_room->publishes(track))
            m_room->setMuted(track, false);
        else
            m_room->publishPictures(track, size);
    }

    void showPicture(CallSource source, const QImage& picture) override
    {
        m_room->show(librarySource(source), picture);
        if (const CallTrack* own = people.value().self.live(source))
            m_followers.show(own->id, {picture});
    }

    Subscription followPictures(const QString& track, QSize size, PictureFollower follower) override
    {
        return m_followers.add(track, size, std::move(follower));
    }

    void leave() override
    {
        m_isLeft = true;
        m_rejoinTimer.stop();
        m_room->leave();
    }

private:
    void end()
    {
        if (m_isLeft)
            return;
        leave();
        m_ended.publish(true);
    }

    // Unpublishes a muted microphone or camera, because after reconnecting the library would
    // publish it unmuted.
    void handleDisconnected()
    {
        if (std::exchange(m_isDisconnected, true))
            return;
        m_disconnectionTimer.setDisconnected(true);
        m_isTokenNew = false;
        m_isOver = false;
        if (!m_isMicrophoneOn)
            m_room->unpublish(media_library::MICROPHONE);
        if (!m_pictures.contains(CallSource::camera))
            m_room->unpublish(media_library::CAMERA);
        m_timeout.stop();
        m_missing = people.value().others;
        update();
    }

    void rejoinSoon()
    {
        if (!m_isLeft)
            m_rejoinTimer.start();
    }

    void rejoin()
    {
        renewToken();
        m_room->join(m_address, m_token);
    }

    // Doesn't wait for the new token: the old one is still valid unless the call is older than an
    // hour.
    void renewToken()
    {
        if (!m_renew || std::exchange(m_isTokenNew, true))
            return;
        deliver(m_renew(), &m_context, [this](const ApiResult<MeetingTokenDto>& renewed) {
            m_isTokenNew = renewed.has_value();
            const auto* refusal = renewed ? nullptr : renewed.error().as<HttpFailure>();
            if (renewed)
                m_token = renewed->token;
            m_isOver = refusal && refusal->statusCode == meetingNotFound;
        });
    }

    void handleConnected()
    {
        if (m_isLeft)
            return m_room->leave();
        m_isDisconnected = false;
        m_disconnectionTimer.setDisconnected(false);
        if (m_isMicrophoneOn && !m_room->publishes(media_library::MICROPHONE))
            m_room->publishMicrophone();
        for (const auto& [source, size] : m_pictures) {
            if (!m_room->publishes(librarySource(source)))
                m_room->publishPictures(librarySource(source), size);
        }
        m_timeout.start();
        update();
    }

    void updateSoon()
    {
        if (!m_updateTimer.isActive())
            m_updateTimer.start();
    }

    void update()
    {
        CallPeople next{.self = participantOf(m_room->self()),
            .isConnected = !m_isDisconnected,
            .hasLastLeaverHungUp = m_room->hasLastLeaverHungUp()};
        showOwnTracks(next.self);
        for (const MediaParticipant& other : m_room->others()) {
            next.others.push_back(participantOf(other));
            next.others.back().isMissing = m_isDisconnected;
        }
        addMissing(next.others);
        requestPictures();
        m_people.set(std::move(next));
    }

    // While participants are returning, shows what the user has switched on, not what is published.
    // The IDs of own tracks don't depend on the connection.
    void showOwnTracks(CallParticipant& self) const
    {
        const auto nameOf = [](CallSource source) { return QString::number(int(source)); };
        if (m_isDisconnected || m_timeout.isActive()) {
            self.tracks.clear();
            if (m_isMicrophoneOn)
                self.tracks.push_back({{}, CallSource::microphone});
            for (const auto& [source, size] : m_pictures)
                self.tracks.push_back({{}, source});
        }
        for (CallTrack& track : self.tracks)
            track.id = nameOf(track.source);
    }

    // Adds participants who haven't returned yet, and tracks that returned participants haven't
    // published again yet. A microphone isn't added, because it may be muted now.
    void addMissing(std::vector<CallParticipant>& others) const
    {
        for (const CallParticipant& missing : m_missing) {
            const auto back = std::ranges::find(others, missing.number, &CallParticipant::number);
            if (back == others.end()) {
                others.push_back(missing);
                others.back().isMissing = true;
                continue;
            }
            for (const CallTrack& track : missing.tracks) {
                if (track.source != CallSource::microphone
                    && std::ranges::find(back->tracks, track.source, &CallTrack::source)
                        == back->tracks.end())
                    back->tracks.push_back(track);
            }
        }
    }

    void requestPictures()
    {
        for (const MediaParticipant& other : m_room->others()) {
            for (const MediaTrack& track : other.tracks)
                m_room->setShownSize(track.sid, m_followers.sizeOf(track.sid));
        }
    }

    std::shared_ptr<MediaRoom> m_room;
    QString m_address;
    QString m_token;
    CallRooms::TokenSource m_renew;
    bool m_isTokenNew = false; // renewed since the connection was lost, or being renewed
    bool m_isOver = false; // the service no longer knows the call; participants may return
    bool m_isMicrophoneOn = false;
    std::map<CallSource, QSize> m_pictures; // sizes of the sources that are on
    bool m_isDisconnected = false;
    bool m_isLeft = false;
    DisconnectionTimer m_disconnectionTimer;
    QTimer m_rejoinTimer;
    PictureFollowers m_followers;
    // Participants from before the lost connection. They are shown until they have had time to
    // return.
    std::vector<CallParticipant> m_missing;
    QTimer m_timeout;
    QTimer m_updateTimer; // combines the changes within one frame
    QObject m_context; // destroyed first, which disconnects all signals
};

} // namespace

Task<ApiResult<std::shared_ptr<CallRoom>>> MediaCallRooms::join(QString token, TokenSource renew)
{
    co_await runInBackground(MediaLibrary::open);
    const auto library = MediaLibrary::load();
    if (!library)
        co_return RoomFailure(library.error());

    // Uses deleteLater(), because the last reference may be dropped while the room emits a signal.
    const std::shared_ptr<MediaRoom> room(
        new MediaRoom(**library), [](MediaRoom* ended) { ended->deleteLater(); });
    const Promise<std::optional<QString>> refusal;
    QObject::connect(
        room.get(), &MediaRoom::joined, room.get(),
        [refusal] { refusal.completeOnce(std::nullopt); }, Qt::QueuedConnection);
    QObject::connect(
        room.get(), &MediaRoom::refused, room.get(),
        [refusal](const QString& reason) { refusal.completeOnce(reason); }, Qt::QueuedConnection);
    room->join(m_serverAddress, token);
    if (const auto reason = co_await refusal)
        co_return RoomFailure(*reason);
    co_return std::make_shared<MediaCallRoom>(
        room, m_serverAddress, token, std::move(renew), m_now);
}
