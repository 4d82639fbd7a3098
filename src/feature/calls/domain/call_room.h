#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"
#include "feature/calls/domain/call_voices.h"
#include "feature/calls/domain/meeting_api_client.h"

#include <QDateTime>
#include <QImage>

#include <algorithm>

enum class CallSource : std::uint8_t { microphone, camera, screen };

// Something that a participant sends.
struct CallTrack {
    QString id;
    CallSource source = CallSource::microphone;
    bool isMuted = false;

    bool operator==(const CallTrack&) const = default;
};

struct CallParticipant {
    QString sid; // another one after a lost connection
    QString number;
    QString name;
    QDateTime joinedAt;
    int loudness = 0; // 0: silent; who is louder has the higher one
    QDateTime lastSpokeAt; // when they fell silent; invalid: never
    std::vector<CallTrack> tracks;
    bool isMissed = false; // since a connection was lost; may still come back

    bool isSpeaking() const { return loudness > 0; }

    // What is sent and not muted, or null.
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
    bool hasOtherHungUp = false; // the one who left last; others may only have lost the connection

    bool isSomebodyThere() const
    {
        return !std::ranges::all_of(others, &CallParticipant::isMissed);
    }

    bool operator==(const CallPeople&) const = default;
};

struct CallPicture {
    QImage picture;
    int rotation = 0; // degrees clockwise by which it wants to be turned

    bool operator==(const CallPicture&) const = default;
};

// The room in which a call takes place. Whoever drops it leaves.
class CallRoom {
protected:
    ValuePublisher<CallPeople> m_people{{}};
    StreamPublisher<bool> m_ended;
    StreamPublisher<CallSource> m_notSent;

public:
    using PictureFollower = std::function<void(const CallPicture&)>;

    virtual ~CallRoom() = default;

    const ValueStream<CallPeople> people = m_people; // changes once a frame at most
    const Stream<bool> ended = m_ended; // by the server, or since it can't be reached any more
    const Stream<CallSource> notSent = m_notSent; // was switched on, and the server didn't take it

    // The pictures of a track, one's own too, beginning with the latest if there is one. The server
    // sends only those that somebody follows, and none much larger than the largest `size`, in
    // which they are shown.
    [[nodiscard]] virtual Subscription followPictures(
        const QString& track, QSize size, PictureFollower follower)
        = 0;

    // While the microphone is on, what it hears goes to the others.
    virtual void setMicrophoneOn(bool isOn) = 0;
    virtual std::shared_ptr<CallVoices> voices() const = 0;

    // While the camera or the screen is on, its pictures go to showPicture().
    virtual void setPicturesOn(CallSource source, bool isOn, QSize size) = 0;
    virtual void showPicture(CallSource source, const QImage& picture) = 0;

    virtual void leave() = 0;
};

class CallRooms {
public:
    virtual ~CallRooms() = default;

    using TokenSource = std::function<Task<ApiResult<MeetingTokenDto>>()>;

    // Gives up after some seconds. Nobody is heard or seen until they want to be. Tokens last an
    // hour: who comes back after a lost connection needs another one.
    virtual Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token, TokenSource renew = {})
        = 0;
};
