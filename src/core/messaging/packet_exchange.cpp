#include "core/messaging/packet_exchange.h"

Subscription afterAnswers(std::shared_ptr<QVClient> client, const std::shared_ptr<Clock>& clock,
    std::chrono::milliseconds duration, std::function<void()> action)
{
    const auto actOnce = [action = std::move(action), hasActed = std::make_shared<bool>(false)] {
        if (!std::exchange(*hasActed, true))
            action();
    };
    const int connection = client->live.number.value();
    const auto pongs = std::make_shared<Subscription>();
    const Subscription pause = clock->after(duration, [=] {
        // A ping that is on its way already may be older than what is asked for.
        const bool isUnderWay = client->pingPongState.value() == QVPingPongState::pingSent;
        client->ping();
        *pongs = {
            client->live.number.subscribe([=](int current) {
                if (current != connection)
                    actOnce();
            }),
            client->pingPongState.subscribe(
                [=, missing = isUnderWay ? 2 : 1](QVPingPongState state) mutable {
                    if (state == QVPingPongState::pingSent)
                        return;
                    if (state == QVPingPongState::pongTimeout || --missing == 0)
                        actOnce();
                    else if (missing > 0)
                        client->ping();
                }),
        };
    });
    return {pause, Subscription(pongs)};
}
