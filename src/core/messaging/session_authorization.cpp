#include "core/messaging/session_authorization.h"

#include "core/async/race.h"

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
