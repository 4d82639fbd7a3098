#include "core/messaging/session_authorization.h"

#include "core/async/race.h"

using namespace std::chrono_literals;

Subscription SessionAuthorization::beginSession()
{
    return Subscription(std::shared_ptr<void>(this, [this, self = shared_from_this()](void*) {
        std::exchange(m_session, std::stop_source()).request_stop();
    }));
}

Task<std::optional<QString>> SessionAuthorization::accessToken()
{
    const Promise<bool> isSignedIn;
    const Subscription connections = m_client->live.number.subscribe([isSignedIn](int connection) {
        if (connection != 0)
            isSignedIn.completeOnce(true);
    });
    const Subscription states = m_client->authState.subscribe([isSignedIn](QVAuthState state) {
        if (state != QVAuthState::authenticated && state != QVAuthState::unknown)
            isSignedIn.completeOnce(false);
    });
    co_return co_await isSignedIn ? m_client->accessToken.value() : std::nullopt;
}

Task<bool> SessionAuthorization::isConnectionLost(QString token)
{
    const Promise<bool> known;
    const Subscription connections = m_client->live.number.subscribe([&](int connection) {
        if (connection == 0 || m_client->accessToken.value() != token)
            known.completeOnce(true);
    });
    if (known.isCompleted())
        co_return true;

    // The connection may be lost without having been closed. Then the ping times out, and the
    // reconnection changes `live.number` within the second below.
    m_client->ping();
    Subscription end;
    const Subscription pings = m_client->pingPongState.subscribe([&](QVPingPongState state) {
        if (state == QVPingPongState::pongReceived && m_client->live.isConnected())
            known.completeOnce(false);
        else if (state == QVPingPongState::pongTimeout)
            end = m_clock->after(1s, [known] { known.completeOnce(false); });
    });
    co_return co_await known;
}
