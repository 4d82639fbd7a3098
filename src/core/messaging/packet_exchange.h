#pragma once

#include "core/async/race.h"
#include "core/messaging/qv_client.h"

// Calls `action` when the server has replied to all earlier packets, or when the connection is
// lost. On a slow connection a reply can be delayed by long texts. So a ping is sent after
// `duration`, and its pong arrives after all earlier replies, unless QVClient::holdPackets() delays
// them.
[[nodiscard]] Subscription afterReplies(std::shared_ptr<QVClient> client,
    const std::shared_ptr<Clock>& clock, std::chrono::milliseconds duration,
    std::function<void()> action);

// Sends `packet`, if given, and passes the server's packets to `read` until it returns a result.
// Returns null if afterReplies() calls its action first, or if there is no connection.
template <class Result>
Task<std::optional<Result>> exchangePackets(std::shared_ptr<QVClient> client,
    std::shared_ptr<Clock> clock, std::optional<ClientPacket> packet,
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
        if (packet && !client->sendClientPacket(*packet))
            promise.completeOnce(std::nullopt);
        return Subscription();
    };
    const RaceSource<Answer> silence = [=](Promise<Answer> promise) {
        return afterReplies(client, clock, duration, [=] { promise.completeOnce(std::nullopt); });
    };
    return raceFirst<Answer>({reply, silence, sending});
}
