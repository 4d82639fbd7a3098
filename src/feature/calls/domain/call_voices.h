#pragma once

#ifndef Q_MOC_RUN
#include <array>
#include <cstdint>
#endif

inline constexpr int soundRate = 48'000; // values a second

// 10 ms of sound.
using SoundFrame = std::array<std::int16_t, soundRate / 100>;

// What is said in a room. Microphone and speaker use it on a thread of their own, even when the
// room is gone.
class CallVoices {
public:
    virtual ~CallVoices() = default;

    // What the user's microphone hears. Nobody else does while it is off.
    virtual void say(const SoundFrame& frame) = 0;
    // What all others say next.
    virtual SoundFrame hear() = 0;
};
