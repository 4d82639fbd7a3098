#pragma once

#include "core/async/task.h"

// The program's four sounds. Nothing waits for the sound server, and without one everything else
// works. A sound that still plays starts anew.
class SoundPlayer : public KeptAlive {
public:
    SoundPlayer();

    void playMessageSound()
    {
        start(Sound::message, [](bool) { });
    }
    void stopMessageSound() { stop(Sound::message); }
    void playCallEndedTone()
    {
        start(Sound::callEnded, [](bool) { });
    }

    // They end when the sound has played to its end. False when it was stopped or can't be played:
    // then nobody should repeat it.
    Task<bool> playIncomingCallRing() { return play(Sound::incomingCall); }
    void stopIncomingCallRing() { stop(Sound::incomingCall); }
    Task<bool> playDialingTone() { return play(Sound::dialing); }
    void stopDialingTone() { stop(Sound::dialing); }

private:
    enum class Sound : std::uint8_t { message, incomingCall, dialing, callEnded };
    class Device;

    void start(Sound sound, const std::function<void(bool)>& finished);
    Task<bool> play(Sound sound);
    void stop(Sound sound);

    std::shared_ptr<Device> m_device;
    bool m_isUsed = false;
};
