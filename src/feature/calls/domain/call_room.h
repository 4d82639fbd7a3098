#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"

#include <QImage>

enum class CallSource : std::uint8_t { microphone, camera, screen };

// Something that a participant sends.
struct CallTrack {
    QString id;
    CallSource source = CallSource::microphone;
    bool isMuted = false;

    bool operator==(const CallTrack&) const = default;
};

struct CallParticipant {
    QString number;
    QString name;
    bool isSpeaking = false;
    std::vector<CallTrack> tracks;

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

    bool operator==(const CallPeople&) const = default;
};

struct CallPicture {
    QString track;
    QImage picture;
};

// The room in which a call takes place. The others' sound goes to the speakers by itself. Whoever
// drops it leaves.
class CallRoom {
protected:
    ValuePublisher<CallPeople> m_people{{}};
    StreamPublisher<CallPicture> m_pictures;
    StreamPublisher<bool> m_ended;

public:
    virtual ~CallRoom() = default;

    const ValueStream<CallPeople> people = m_people;
    const Stream<CallPicture> pictures = m_pictures; // one's own too
    const Stream<bool> ended = m_ended; // by the server, or since it can't be reached any more

    // False when there is no sound server.
    virtual bool setMicrophoneOn(bool isOn) = 0;

    // While the camera is on, its pictures go to showPicture().
    virtual void setCameraOn(bool isOn, QSize size) = 0;
    virtual void showPicture(const QImage& picture) = 0;

    virtual void leave() = 0;
};

class CallRooms {
public:
    virtual ~CallRooms() = default;

    // Gives up after some seconds. Nobody is heard or seen until they want to be.
    virtual Task<ApiResult<std::shared_ptr<CallRoom>>> join(QString token) = 0;
};
