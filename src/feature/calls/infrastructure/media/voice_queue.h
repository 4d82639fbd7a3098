#pragma once

#include "feature/calls/domain/call_voices.h"

#include <cstddef>
#include <deque>

// A participant's sound that hasn't been played yet. The clocks of sender and speaker differ: if a
// frame is late, silence is played instead. If the queue never runs empty, the surplus frames are
// skipped, because they only cause a delay.
class VoiceQueue {
public:
    void add(const SoundFrame& frame);
    SoundFrame take();

private:
    std::deque<SoundFrame> m_frames;
    bool m_isPlayed = false; // while false, only the newest frames are kept
    std::size_t m_minFramesLeft = 0; // lowest number of frames since the last check
    int m_framesUntilCheck = 0;

    // If a frame is late within this time after a quick check, the queue needs its length, and
    // quick checks pause for 30 seconds.
    static constexpr int probation = 1000;
    int m_framesSinceQuickCheck = probation; // negative during a pause
};
