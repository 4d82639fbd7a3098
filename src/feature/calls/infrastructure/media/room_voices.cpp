#include "feature/calls/infrastructure/media/room_voices.h"

#include <algorithm>
#include <atomic>

using namespace media_library;

RoomVoices::RoomVoices(MediaLibrary& library)
    : m_library(library)
{
    forgetEcho();
}

void RoomVoices::forgetEcho()
{
    Request request;
    auto* message = request.mutable_new_apm();
    message->set_cancels_echo(true);
    message->set_controls_gain(true);
    message->set_filters_hum(true);
    message->set_suppresses_noise(true);
    m_echoCanceller = MediaObject(m_library.ask(request).new_apm().object().handle());
}

static void describe(ApmFrame* description, const MediaObject& apm, SoundFrame& frame)
{
    description->set_apm(apm.id());
    description->set_data(reinterpret_cast<quint64>(frame.data()));
    description->set_size(sizeof frame);
    description->set_sample_rate(soundRate);
    description->set_channels(1);
}

void RoomVoices::say(const SoundFrame& frame)
{
    // The library may read a frame after the request has returned, so recent frames are kept.
    static std::array<SoundFrame, 100> recentFrames;
    static std::atomic_size_t next = 0;
    SoundFrame& own = recentFrames[next++ % recentFrames.size()];
    own = frame;

    Request clean;
    describe(clean.mutable_apm_process_stream(), m_echoCanceller, own);
    m_library.ask(clean);

    static constexpr SoundFrame silence{};
    const std::scoped_lock lock(m_sourceMutex);
    if (!m_source)
        return;
    Request request;
    request.mutable_capture_audio_frame()->set_source(m_source);
    auto* buffer = request.mutable_capture_audio_frame()->mutable_buffer();
    buffer->set_data(reinterpret_cast<quint64>(m_isMuted ? silence.data() : own.data()));
    buffer->set_channels(1);
    buffer->set_sample_rate(soundRate);
    buffer->set_samples(quint32(own.size()));
    m_library.ask(request);
}

SoundFrame RoomVoices::hear()
{
    std::array<int, SoundFrame().size()> sum{};
    std::unique_lock lock(m_voicesMutex);
    for (const auto& [sid, voice] : m_voices)
        std::ranges::transform(sum, voice->queue.take(), sum.begin(), std::plus());
    lock.unlock();
    SoundFrame all{};
    std::ranges::transform(sum, all.begin(),
        [](int value) { return std::int16_t(std::clamp<int>(value, INT16_MIN, INT16_MAX)); });

    Request request;
    SoundFrame copy = all;
    describe(request.mutable_apm_process_reverse_stream(), m_echoCanceller, copy);
    m_library.ask(request);
    return all;
}

void RoomVoices::setMicrophoneSource(quint64 source, bool isMuted)
{
    const std::scoped_lock lock(m_sourceMutex);
    m_source = source;
    m_isMuted = isMuted;
}

void RoomVoices::add(const QString& sid, const MediaObject& track)
{
    remove(sid);
    Request request;
    auto* message = request.mutable_new_audio_stream();
    message->set_track(track.id());
    message->set_sample_rate(soundRate);
    message->set_channels(1);
    auto voice = std::make_unique<Voice>();
    voice->stream = MediaObject(m_library.ask(request).new_audio_stream().object().handle());
    m_library.follow(voice->stream.id(), [this, voice = voice.get()](const Event& event) {
        const auto& buffer = event.audio_stream().frame().buffer();
        const MediaObject owner(buffer.handle());
        SoundFrame frame{};
        if (buffer.info().samples() != frame.size())
            return;
        std::copy_n(
            std::bit_cast<const std::int16_t*>(buffer.info().data()), frame.size(), frame.begin());
        const std::scoped_lock lock(m_voicesMutex);
        voice->queue.add(frame);
    });
    const std::scoped_lock lock(m_voicesMutex);
    m_voices[sid] = std::move(voice);
}

void RoomVoices::remove(const QString& sid)
{
    std::unique_lock lock(m_voicesMutex);
    const auto removed = m_voices.extract(sid);
    lock.unlock();
    if (removed)
        m_library.unfollow(removed.mapped()->stream.id());
}

void RoomVoices::clear()
{
    std::unique_lock lock(m_voicesMutex);
    const auto removed = std::exchange(m_voices, {});
    lock.unlock();
    for (const auto& [sid, voice] : removed)
        m_library.unfollow(voice->stream.id());
}
