#include "feature/calls/infrastructure/media/voice_queue.h"

#include <algorithm>

static constexpr int framesBetweenLooks = 300;
static constexpr size_t reserve = 1; // for one that comes late
static constexpr size_t maxFrames = 20; // more are there only while no speaker plays them

void VoiceQueue::add(const SoundFrame& frame)
{
    m_isPlayed &= m_frames.size() < maxFrames;
    while (!m_isPlayed && m_frames.size() > reserve)
        m_frames.pop_front();
    m_frames.push_back(frame);
}

// So that nothing clicks where a frame is left out.
static SoundFrame blend(const SoundFrame& from, const SoundFrame& into)
{
    SoundFrame result{};
    for (size_t i = 0; i < result.size(); ++i) {
        const int weight = int(i);
        const int length = int(result.size());
        result[i] = std::int16_t((from[i] * (length - weight) + into[i] * weight) / length);
    }
    return result;
}

SoundFrame VoiceQueue::take()
{
    m_isPlayed = true;
    if (m_frames.empty()) {
        m_alwaysLeft = 0;
        return {};
    }
    SoundFrame next = m_frames.front();
    m_frames.pop_front();
    m_alwaysLeft = std::min(m_alwaysLeft, m_frames.size());
    if (--m_untilLook <= 0) {
        if (m_alwaysLeft > reserve) {
            next = blend(next, m_frames.front());
            m_frames.pop_front();
        }
        m_alwaysLeft = m_frames.size();
        m_untilLook = framesBetweenLooks;
    }
    return next;
}
