#include "core/messaging/session_authorization.h"

#include "core/async/race.h"

using namespace std::chrono_literals;

Task<std::optional<QString>> SessionAuthorization::accessToken()
{
    const OnceCompleter<QVAuthState> settled;
    const Subscription states = m_client->authState.subscribe([settled](QVAuthState state) {
        if (state != QVAuthState::unknown)
            settled.completeOnce(state);
    });
    if (co_await settled != QVAuthState::authenticated)
        co_return std::nullopt;
    co_return m_client->accessToken.value();
}

Task<bool> SessionAuthorization::isLost(QString token)
{
    const OnceCompleter<bool> known;
    const Subscription states = m_client->authState.subscribe([&](QVAuthState state) {
        if (state != QVAuthState::authenticated || m_client->accessToken.value() != token)
            known.completeOnce(true);
    });
    // The news of it may come a moment later than the missing reply.
    const Subscription timeout = m_clock->after(1s, [known] { known.completeOnce(false); });
    co_return co_await known;
}
