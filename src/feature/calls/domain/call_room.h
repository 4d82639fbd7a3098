#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"
#include "feature/calls/domain/call_voices.h"
#include "feature/calls/domain/meeting_api_client.h"

#include <QDateTime>
#include <QImage>

#include <algorithm>

enum class CallSource : std::uint8_t { microphone, camera, screen };

// The sound or pictures that a participant sends from one source.
struct CallTrack {
    QString id;
    CallSource source = CallSource::microphone;
    bool isMuted = false;

    bool operator==(const CallTrack&) const = default;
};

struct CallParticipant {
    QString sid; // changes after a lost connection
    QString number;
    QString name;
    QDateTime joinedAt;
    int loudness = 0; // 0: silent; higher for louder participants
    QDateTime lastSpokeAt; // end of the last speech; invalid if there was none
    std::vector<CallTrack> tracks;
    bool isMissing = false; // has lost the connection and may return

    bool isSpeaking() const { return loudness > 0; }

    // The track from `source`, or null if it isn't sent or is muted.
    const CallTrack* live(CallSource source) const
    {
        for (const CallTrack& track : tracks) {
            if (track.source == source && !track.isMuted)
                return &track;
        }
        return nullptr;
    }

    bool operator==(const CallParticipant&) const = default;
};

struct CallPeople {
    CallParticipant self;
    std::vector<CallParticipant> others;
    bool isConnected = true;
    bool hasLastLeaverHungUp = false; // the last participant who left did so on purpose

    bool hasConnectedOthers() const
    {
        return !std::ranges::all_of(others, &CallParticipant::isMissing);
    }

    bool operator==(const CallPeople&) const = default;
};

struct CallPicture {
    QImage picture;
    int rotation = 0; // degrees clockwise by which the receiver must turn it

    bool operator==(const CallPicture&) const = default;
};

// The media server's room of a call that the user is in. The destructor leaves the room.
class CallRoom {
protected:
    ValuePublisher<CallPeople> m_people{{}};
    StreamPublisher<bool> m_ended;
    StreamPublisher<CallSource> m_notSent;

public:
    using PictureFollower = std::function<void(const CallPicture&)>;

    virtual ~CallRoom() = default;

    const ValueStream<CallPeople> people = m_people; // at most one change per frame
    const Stream<bool> ended = m_ended; // by the server, or after a lost connection
    const Stream<CallSource> notSent = m_notSent; // the server has refused a source that was on

    // Delivers the pictures of a track, beginning with the latest one. `track` may be the user's
    // own. `size` is the size in which the follower shows them, in physical pixels. The server
    // sends only followed tracks, in about the largest of these sizes.
    [[nodiscard]] virtual Subscription followPictures(
        const QString& track, QSize size, PictureFollower follower)
        = 0;

    // While the microphone is on, the other participants hear the sound passed to voices()->say().
    virtual void setMicrophoneOn(bool isOn) = 0;
    virtual std::shared_ptr<CallVoices> voices() const = 0;

    // Switches the camera or the shared screen on or off. While it is on, its pictures must be
    // passed to showPicture().
    virtual void setPicturesOn(CallSource source, bool isOn, QSize size) = 0;
    virtual void showPicture(CallSource source, const QImage& picture) = 0;

    virtual void leave() = 0;
};

class CallRooms {
public:
    virtual ~CallRooms() = default;

    using TokenSource = std::function<Task<ApiResult<MeetingTokenDto>>()>;

    // Fails after some seconds without a connection. Microphone and camera are off at first. Tokens
    // expire after an hour, so `renew` must return a new one for joining the room again after a
    // lost connection.
    virtual Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token, TokenSource renew = {})
        = 0;
};
