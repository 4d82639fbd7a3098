#pragma once

#include "feature/calls/domain/call_voices.h"

#include <QString>

#ifndef Q_MOC_RUN
#include <functional>
#endif

struct pa_context;
struct pa_stream;

enum class SoundKind { microphone, speaker };

// Brings the sound of a microphone to `voices`, or theirs to a speaker. It is used under the lock
// of the connection's loop, whose thread calls back.
class SoundStream {
public:
    // An empty device is the one that the sound server gives. `onChange` is told when it has given
    // one or another one.
    SoundStream(pa_context* server, SoundKind kind, const QString& device,
        const std::shared_ptr<CallVoices>& voices, std::function<void()> onChange);
    ~SoundStream();
    Q_DISABLE_COPY_MOVE(SoundStream)

    bool isOpen() const; // or will soon be
    QString device() const; // empty until it is there
    void moveTo(const QString& device);

private:
    void record();
    void play(size_t size);
    void waitLonger();

    SoundKind m_kind;
    const std::shared_ptr<CallVoices>& m_voices;
    std::function<void()> m_onChange;
    pa_stream* m_stream;
    SoundFrame m_recorded{};
    size_t m_recordedBytes = 0;
    int m_framesAhead;
};
