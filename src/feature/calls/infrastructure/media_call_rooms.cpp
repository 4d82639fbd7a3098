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

constexpr std::chrono::milliseconds frame(16);
constexpr std::chrono::seconds returnTime(10);

// The library tries ten times to come back to a lost server, after pauses of random length: it has
// given up after 10 seconds, or after 30. Then the room enters anew, with such pauses.
constexpr std::chrono::seconds pause(1);
constexpr int meetingIsOver = 404;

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

// Reasons of the server to end the call for this user: another device has joined, they are removed,
// the room is deleted or closed. After all others they come back.
constexpr int dismissals[]{2, 4, 5, 10};

// Letters that somebody's client can make the others show.
constexpr int longestName = 300;

CallParticipant participantOf(const MediaParticipant& sender)
{
    CallParticipant participant{
        .sid = sender.sid,
        .number = sender.identity,
        .name = sender.name.left(longestName),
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

// Keeps the user in the call through lost connections. What was on before is on again, and nothing
// else.
class MediaCallRoom : public CallRoom {
public:
    MediaCallRoom(std::shared_ptr<MediaRoom> room, QString address, QString token,
        CallRooms::TokenSource renew, Absence::TimeSource now)
        : m_room(std::move(room))
        , m_address(std::move(address))
        , m_token(std::move(token))
        , m_renew(std::move(renew))
        , m_absence(std::move(now))
    {
        m_update.setSingleShot(true);
        m_update.setInterval(frame);
        QObject::connect(&m_update, &QTimer::timeout, &m_context, [this] { update(); });
        QObject::connect(m_room.get(), &MediaRoom::changed, &m_context, [this] { updateSoon(); });
        m_patience.setSingleShot(true);
        m_patience.setInterval(returnTime);
        QObject::connect(&m_patience, &QTimer::timeout, &m_context, [this] {
            m_missed.clear();
            update();
            if (m_isOver && !people.value().isSomebodyThere())
                end();
        });
        QObject::connect(m_room.get(), &MediaRoom::reconnecting, &m_context, [this] { lose(); });
        QObject::connect(m_room.get(), &MediaRoom::reconnected, &m_context, [this] { goOn(); });
        QObject::connect(m_room.get(), &MediaRoom::left, &m_context, [this](int reason) {
            if (std::ranges::find(dismissals, reason) != std::end(dismissals))
                return m_ended.publish(true);
            lose();
            returnSoon();
        });
        m_return.setSingleShot(true);
        m_return.setInterval(pause);
        QObject::connect(&m_return, &QTimer::timeout, &m_context, [this] { comeBack(); });
        QObject::connect(m_room.get(), &MediaRoom::refused, &m_context, [this] { returnSoon(); });
        QObject::connect(m_room.get(), &MediaRoom::joined, &m_context, [this] { goOn(); });
        QObject::connect(&m_absence, &Absence::tooLong, &m_context, [this] { end(); });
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
        if (m_isAway) {
            if (!isOn)
                m_room->unpublish(media_library::MICROPHONE);
        } else if (!isOn || m_room->publishes(media_library::MICROPHONE)) {
            m_room->setMuted(media_library::MICROPHONE, !isOn);
        } else {
            m_room->publishMicrophone();
        }
    }

    std::shared_ptr<CallVoices> voices() const override { return m_room->voices(); }

    void setPicturesOn(CallSource source, bool isOn, QSize size) override
    {
        updateSoon();
        if (!isOn) {
            m_pictures.erase(source);
            m_room->unpublish(librarySource(source));
            return;
        }
        m_pictures[source] = size;
        if (!m_isAway)
            m_room->publishPictures(librarySource(source), size);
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
        m_return.stop();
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

    // The library would send a muted microphone anew as one that is on.
    void lose()
    {
        if (std::exchange(m_isAway, true))
            return;
        m_absence.setAway(true);
        m_isTokenNew = false;
        m_isOver = false;
        if (!m_isMicrophoneOn)
            m_room->unpublish(media_library::MICROPHONE);
        m_patience.stop();
        m_missed = people.value().others;
        update();
    }

    void returnSoon()
    {
        if (!m_isLeft)
            m_return.start();
    }

    void comeBack()
    {
        renewToken();
        m_room->join(m_address, m_token);
    }

    // The former one still lets the user in, unless the call is older than an hour.
    void renewToken()
    {
        if (!m_renew || std::exchange(m_isTokenNew, true))
            return;
        deliver(m_renew(), &m_context, [this](const ApiResult<MeetingTokenDto>& renewed) {
            m_isTokenNew = renewed.has_value();
            const auto* refusal = renewed ? nullptr : renewed.error().as<HttpFailure>();
            if (renewed)
                m_token = renewed->token;
            m_isOver = refusal && refusal->statusCode == meetingIsOver;
        });
    }

    void goOn()
    {
        if (m_isLeft)
            return m_room->leave();
        m_isAway = false;
        m_absence.setAway(false);
        if (m_isMicrophoneOn && !m_room->publishes(media_library::MICROPHONE))
            m_room->publishMicrophone();
        for (const auto& [source, size] : m_pictures) {
            if (!m_room->publishes(librarySource(source)))
                m_room->publishPictures(librarySource(source), size);
        }
        m_patience.start();
        update();
    }

    void updateSoon()
    {
        if (!m_update.isActive())
            m_update.start();
    }

    void update()
    {
        CallPeople next{.self = participantOf(m_room->self()),
            .isConnected = !m_isAway,
            .hasOtherHungUp = m_room->hasOtherHungUp()};
        takeOwnTracks(next.self);
        for (const MediaParticipant& other : m_room->others()) {
            next.others.push_back(participantOf(other));
            next.others.back().isMissed = m_isAway;
        }
        addMissed(next.others);
        requestPictures();
        m_people.set(std::move(next));
    }

    // Until all are back, what the user wants to send counts. Each connection has other tracks: the
    // names of one's own stay.
    void takeOwnTracks(CallParticipant& self) const
    {
        const auto nameOf = [](CallSource source) { return QString::number(int(source)); };
        if (m_isAway || m_patience.isActive()) {
            self.tracks.clear();
            if (m_isMicrophoneOn)
                self.tracks.push_back({{}, CallSource::microphone});
            for (const auto& [source, size] : m_pictures)
                self.tracks.push_back({{}, source});
        }
        for (CallTrack& track : self.tracks)
            track.id = nameOf(track.source);
    }

    // Whoever comes back first has nothing to show. Who is silent may be muted.
    void addMissed(std::vector<CallParticipant>& others) const
    {
        for (const CallParticipant& missed : m_missed) {
            const auto back = std::ranges::find(others, missed.number, &CallParticipant::number);
            if (back == others.end()) {
                others.push_back(missed);
                others.back().isMissed = true;
                continue;
            }
            for (const CallTrack& track : missed.tracks) {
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
    bool m_isTokenNew = false; // or will soon be
    bool m_isOver = false; // unless others come back too
    bool m_isMicrophoneOn = false;
    std::map<CallSource, QSize> m_pictures; // that are on
    bool m_isAway = false;
    bool m_isLeft = false;
    Absence m_absence;
    QTimer m_return;
    PictureFollowers m_followers;
    // Who was there before the connection was lost stays until all had time to come back.
    std::vector<CallParticipant> m_missed;
    QTimer m_patience;
    QTimer m_update; // what happens within one frame is one change
    QObject m_context; // ends the connections first
};

} // namespace

Task<ApiResult<std::shared_ptr<CallRoom>>> MediaCallRooms::join(QString token, TokenSource renew)
{
    co_await runInBackground(MediaLibrary::open);
    const auto library = MediaLibrary::load();
    if (!library)
        co_return RoomFailure(library.error());

    // It may tell its end in the middle of its own work.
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
