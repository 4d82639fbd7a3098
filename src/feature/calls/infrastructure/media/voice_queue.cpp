#include "feature/calls/infrastructure/media/voice_queue.h"

#include <algorithm>

static constexpr int framesBetweenChecks = 300;
static constexpr int framesBetweenQuickChecks = 30; // while the sound is far behind
static constexpr size_t framesInReserve = 1; // frames kept in case the next one is late
static constexpr size_t framesFarBehind = 5;
static constexpr size_t maxFrames = 20; // only reached if no speaker plays the frames

void VoiceQueue::add(const SoundFrame& frame)
{
    m_isPlayed &= m_frames.size() < maxFrames;
    while (!m_isPlayed && m_frames.size() > framesInReserve)
        m_frames.pop_front();
    m_frames.push_back(frame);
}

// Fades from one frame to the other, because skipping a frame would cause a click.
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
    ++m_framesSinceQuickCheck;
    if (m_frames.empty()) {
        m_minFramesLeft = 0;
        if (m_framesSinceQuickCheck < probation)
            m_framesSinceQuickCheck = -3000;
        return {};
    }
    SoundFrame next = m_frames.front();
    m_frames.pop_front();
    m_minFramesLeft = std::min(m_minFramesLeft, m_frames.size());
    if (--m_framesUntilCheck <= 0) {
        const bool isQuick = m_minFramesLeft >= framesFarBehind && m_framesSinceQuickCheck >= 0;
        m_framesUntilCheck = isQuick ? framesBetweenQuickChecks : framesBetweenChecks;
        if (isQuick)
            m_framesSinceQuickCheck = 0;
        if (m_minFramesLeft > framesInReserve) {
            next = blend(next, m_frames.front());
            m_frames.pop_front();
        }
        m_minFramesLeft = m_frames.size();
    }
    return next;
}
