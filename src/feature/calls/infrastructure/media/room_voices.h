#pragma once

#include "feature/calls/domain/call_voices.h"
#include "feature/calls/infrastructure/media/media_library.h"
#include "feature/calls/infrastructure/media/voice_queue.h"

#include <map>

// Brings the sound of a room from the microphone to the library and from there to the speaker, and
// takes out of the former what the latter plays.
class RoomVoices : public CallVoices {
public:
    explicit RoomVoices(MediaLibrary& library);
    ~RoomVoices() override { clear(); }
    Q_DISABLE_COPY_MOVE(RoomVoices)

    void say(const SoundFrame& frame) override;
    SoundFrame hear() override;

    // The library's source for the microphone's sound; 0: none. While muted it gets silence: after
    // a pause without any sound, the others would hear the user up to a second late.
    void speakTo(quint64 source, bool isMuted = false);

    // One of the others, whose track must live longer.
    void add(const QString& sid, const MediaObject& track);
    void remove(const QString& sid);
    void clear();

private:
    struct Voice {
        MediaObject stream;
        VoiceQueue queue;
    };

    MediaLibrary& m_library;
    MediaObject m_echoCanceller;
    std::mutex m_speaking;
    quint64 m_source = 0;
    bool m_isMuted = false;
    std::mutex m_listening;
    std::map<QString, std::unique_ptr<Voice>> m_voices;
};
