#pragma once

#include "feature/calls/domain/call_voices.h"

#include <QString>

#ifndef Q_MOC_RUN
#include <functional>
#endif

struct pa_context;
struct pa_stream;

enum class SoundKind { microphone, speaker };

// Passes a microphone's sound to `voices`, or their sound to a speaker. All functions require the
// lock of the connection's loop. The callbacks run on that loop's thread.
class SoundStream {
public:
    // If `device` is empty, the sound server chooses one. `onChange` is called when the stream has
    // opened or closed, or has moved to another device.
    SoundStream(pa_context* server, SoundKind kind, const QString& device,
        const std::shared_ptr<CallVoices>& voices, std::function<void()> onChange);
    ~SoundStream();
    Q_DISABLE_COPY_MOVE(SoundStream)

    bool isOpen() const; // or being opened
    QString device() const; // empty until the stream is open
    void moveTo(const QString& device);

private:
    void record();
    void play(size_t size);
    void enlargeBuffer();

    SoundKind m_kind;
    const std::shared_ptr<CallVoices>& m_voices;
    std::function<void()> m_onChange;
    pa_stream* m_stream;
    SoundFrame m_recorded{};
    size_t m_recordedBytes = 0;
    int m_framesAhead;
};
