#pragma once

#include "core/async/task.h"

// Plays the program's four sounds. A missing or blocked sound server has no effect on the rest of
// the program. Playing a sound that isn't over yet restarts it.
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

    // Each task ends when its sound ends. It returns false if the sound was stopped or can't be
    // played; a caller that repeats the sound must then give up.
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
    bool m_hasPlayed = false;
};
