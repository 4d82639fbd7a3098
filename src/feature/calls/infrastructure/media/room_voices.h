#pragma once

#include "feature/calls/domain/call_voices.h"
#include "feature/calls/infrastructure/media/media_library.h"
#include "feature/calls/infrastructure/media/voice_queue.h"

#include <map>

// Passes sound from the microphone to the library and from the library to the speaker. Removes the
// speaker's echo from the microphone's sound.
class RoomVoices : public CallVoices {
public:
    explicit RoomVoices(MediaLibrary& library);
    ~RoomVoices() override { clear(); }
    Q_DISABLE_COPY_MOVE(RoomVoices)

    void say(const SoundFrame& frame) override;
    SoundFrame hear() override;
    void forgetEcho() final;

    // Sets the library's source for the microphone's sound; 0: none. A muted source gets silence:
    // after a pause without data, the other participants would hear the user up to a second late.
    void setMicrophoneSource(quint64 source, bool isMuted = false);

    // Adds another participant's sound track, which must stay valid until it is removed.
    void add(const QString& sid, const MediaObject& track);
    void remove(const QString& sid);
    void clear();

private:
    struct Voice {
        MediaObject stream;
        VoiceQueue queue;
    };

    MediaLibrary& m_library;
    // Each room has its own, although a new one swallows some words if both speak in the first
    // seconds. An old one would seek the echo in the wrong place: it counts frames, and each call
    // begins by filling the speaker's buffer.
    MediaObject m_echoCanceller;
    std::mutex m_sourceMutex;
    quint64 m_source = 0;
    bool m_isMuted = false;
    std::mutex m_voicesMutex;
    std::map<QString, std::unique_ptr<Voice>> m_voices;
};
