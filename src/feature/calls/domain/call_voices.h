#pragma once

#ifndef Q_MOC_RUN
#include <array>
#include <cstdint>
#endif

inline constexpr int soundRate = 48'000; // samples per second

// 10 ms of sound.
using SoundFrame = std::array<std::int16_t, soundRate / 100>;

// The sound of a room. It is used on the thread of the sound devices, which may still hold it after
// the room has been left.
class CallVoices {
public:
    virtual ~CallVoices() = default;

    // Passes sound from the user's microphone to the room, which sends it unless the user is muted.
    virtual void say(const SoundFrame& frame) = 0;
    // Returns the next 10 ms of the other participants' sound, mixed together.
    virtual SoundFrame hear() = 0;
    // Call this when the microphone or the speaker may be another one, whose echo sounds different.
    virtual void forgetEcho() = 0;
};
