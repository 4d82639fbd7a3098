#include "feature/calls/domain/call_sounds.h"

#include "core/async/newest_request.h"

static constexpr int maxDialingTones = 15;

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
        m_people = {};
        m_tones.drop();
        m_sounds->stopDialingTone();
    }

private:
    Task<> play()
    {
        const auto isNewest = m_tones.begin();
        for (int i = 0; i < maxDialingTones && isNewest(); ++i) {
            if (!co_await m_sounds->playDialingTone())
                break;
        }
    }

    std::shared_ptr<SoundPlayer> m_sounds;
    NewestRequest m_tones;
    Subscription m_people;
};

} // namespace

Subscription DialingSoundHandler::operator()() const
{
    const auto tone = std::make_shared<DialingTone>(sounds);
    // While it plays, `tone` keeps itself alive. So it must be stopped when the subscription ends.
    const std::shared_ptr<void> end(nullptr, [tone](void*) { tone->stop(); });
    return meetings->activeMeeting.subscribe(
        [tone, end](const std::optional<ActiveMeeting>& active) { tone->follow(active); });
}
