#pragma once

#include "core/async/race.h"
#include "core/messaging/qv_client.h"

// Ends a race when the server has answered all that it got before, or is gone. On a slow line an
// answer can wait behind long texts: after `duration` a ping asks whether it is still to come.
template <class Answer>
RaceSource<Answer> raceSilence(std::shared_ptr<QVClient> client, std::shared_ptr<Clock> clock,
    std::chrono::milliseconds duration)
{
    return [=, connection = client->live.number.value()](Promise<Answer> promise) {
        const auto pongs = std::make_shared<Subscription>();
        const Subscription pause = clock->after(duration, [=] {
            // A ping that is on its way already may be older than the packet.
            const bool isUnderWay = client->pingPongState.value() == QVPingPongState::pingSent;
            client->ping();
            *pongs = {
                client->live.number.subscribe([=](int current) {
                    if (current != connection)
                        promise.completeOnce({});
                }),
                client->pingPongState.subscribe(
                    [=, missing = isUnderWay ? 2 : 1](QVPingPongState state) mutable {
                        if (state == QVPingPongState::pingSent)
                            return;
                        if (state == QVPingPongState::pongTimeout || --missing == 0)
                            promise.completeOnce({});
                        else
                            client->ping();
                    }),
            };
        });
        return Subscription{pause, Subscription(pongs)};
    };
}

// Sends a packet and waits for what decides it: `read` gives the result as soon as a packet of the
// server has one. Nothing when there is none after `duration`, and at once without a connection.
template <class Result>
Task<std::optional<Result>> exchangePackets(std::shared_ptr<QVClient> client,
    std::shared_ptr<Clock> clock, ClientPacket packet,
    std::function<std::optional<Result>(const ServerPacket&)> read,
    std::chrono::milliseconds duration = std::chrono::seconds(5))
{
    using Answer = std::optional<Result>;
    const RaceSource<Answer> reply = [=](Promise<Answer> promise) {
        return client->incomingPackets.subscribe([=](const ServerPacket& received) {
            if (Answer result = read(received))
                promise.completeOnce(std::move(result));
        });
    };
    const RaceSource<Answer> sending = [=](Promise<Answer> promise) {
        if (!client->sendClientPacket(packet))
            promise.completeOnce(std::nullopt);
        return Subscription();
    };
    return raceFirst<Answer>({reply, raceSilence<Answer>(client, clock, duration), sending});
}
