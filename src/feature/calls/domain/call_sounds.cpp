#include "feature/calls/domain/call_sounds.h"

static constexpr int mostDialingTones = 15;

Subscription PlayCallEndSoundUseCase::operator()() const
{
    return meetings->activeMeeting.subscribe(
        [sounds = sounds, wasActive = false](const std::optional<ActiveMeeting>& active) mutable {
            if (std::exchange(wasActive, active.has_value()) && !active)
                sounds->playCallEndedTone();
        });
}

namespace {

class DialingTone : public KeptAlive {
public:
    explicit DialingTone(std::shared_ptr<SoundPlayer> sounds)
        : m_sounds(std::move(sounds))
    {
    }

    void follow(const std::optional<ActiveMeeting>& active)
    {
        m_people = {};
        stop();
        if (active && active->meeting.isOutgoing && active->room->people.value().others.empty()) {
            std::ignore = play();
            m_people = active->room->people.subscribe([this](const CallPeople& people) {
                if (!people.others.empty())
                    stop();
            });
        }
    }

    void stop()
    {
        if (std::exchange(m_isPlaying, false))
            m_sounds->stopDialingTone();
    }

private:
    Task<> play()
    {
        m_isPlaying = true;
        for (int i = 0; i < mostDialingTones && m_isPlaying; ++i) {
            if (!co_await m_sounds->playDialingTone())
                break;
        }
        m_isPlaying = false;
    }

    std::shared_ptr<SoundPlayer> m_sounds;
    bool m_isPlaying = false;
    Subscription m_people;
};

} // namespace

Subscription DialingSoundHandler::operator()() const
{
    const std::shared_ptr<DialingTone> tone(new DialingTone(sounds));
    return meetings->activeMeeting.subscribe(
        [tone](const std::optional<ActiveMeeting>& active) { tone->follow(active); });
}
