#pragma once

#include "core/async/race.h"
#include "core/messaging/qv_client.h"

// Acts when the server has answered all that it got before, or is gone. On a slow line an answer
// can wait behind long texts: after `duration` a ping asks whether it is still to come.
[[nodiscard]] Subscription afterAnswers(std::shared_ptr<QVClient> client,
    const std::shared_ptr<Clock>& clock, std::chrono::milliseconds duration,
    std::function<void()> action);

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
    const RaceSource<Answer> silence = [=](Promise<Answer> promise) {
        return afterAnswers(client, clock, duration, [=] { promise.completeOnce(std::nullopt); });
    };
    return raceFirst<Answer>({reply, silence, sending});
}
