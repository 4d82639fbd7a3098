#pragma once

#include "feature/calls/domain/call_voices.h"

#include <cstddef>
#include <deque>

// What somebody has said and the speaker has not yet asked for. The network and the speaker have
// clocks of their own: where nothing is there in time a moment stays silent, and what is always
// left over goes, for it would only be a delay.
class VoiceQueue {
public:
    void add(const SoundFrame& frame);
    SoundFrame take();

private:
    std::deque<SoundFrame> m_frames;
    bool m_isPlayed = false; // if not, only the newest frames are kept
    std::size_t m_alwaysLeft = 0; // since the last look
    int m_untilLook = 0;
};
