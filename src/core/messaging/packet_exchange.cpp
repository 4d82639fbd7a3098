#include "core/messaging/packet_exchange.h"

Subscription afterReplies(std::shared_ptr<QVClient> client, const std::shared_ptr<Clock>& clock,
    std::chrono::milliseconds duration, std::function<void()> action)
{
    const auto actOnce = [action = std::move(action), hasActed = std::make_shared<bool>(false)] {
        if (!std::exchange(*hasActed, true))
            action();
    };
    const int connection = client->live.number.value();
    const auto pongs = std::make_shared<Subscription>();
    const Subscription pause = clock->after(duration, [=] {
        // A pending ping may have been sent before the request. Then only the pong of a second ping
        // shows that the server has replied to everything.
        const bool isPingPending = client->pingPongState.value() == QVPingPongState::pingSent;
        client->ping();
        *pongs = {
            client->live.number.subscribe([=](int current) {
                if (current != connection)
                    actOnce();
            }),
            client->pingPongState.subscribe(
                [=, missingPongs = isPingPending ? 2 : 1](QVPingPongState state) mutable {
                    if (state == QVPingPongState::pingSent)
                        return;
                    if (state == QVPingPongState::pongTimeout || --missingPongs == 0)
                        actOnce();
                    else if (missingPongs > 0)
                        client->ping();
                }),
        };
    });
    return {pause, Subscription(pongs)};
}
