#pragma once

#include "core/async/race.h"
#include "core/messaging/qv_client.h"

// Sends a packet and waits for what decides it: `read` gives the result as soon as a packet of the
// server has one. Nothing after `duration`, and at once without a connection.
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
    const auto timeout = raceTimeout<Answer>(clock, duration,
        [](const Promise<Answer>& promise) { promise.completeOnce(std::nullopt); });
    return raceFirst<Answer>({reply, timeout, sending});
}
