#pragma once

#include "core/async/race.h"
#include "core/di/registration_helper.h"
#include "core/di/user_session.h"

// The services of the signed-in user. They exist from the login until the sign-out.
class AuthenticatedScope : public KeptAlive {
public:
    AuthenticatedScope(ServiceContainer& container, AuthenticatedScopeInitialiser initialise);

    // Creates the services for this user, unless they exist already. If one of them throws, drops
    // all of them and rethrows the exception.
    Task<> open(quint32 userNumber);

    // Starts the session handlers, unless they are running.
    void startSession() { m_container.resolve<UserSession>()->start(); }

    // If open() is still running, the services are dropped at its end.
    void drop();

    std::optional<quint32> userNumber() const { return m_userNumber; }

private:
    ServiceContainer& m_container;
    AuthenticatedScopeInitialiser m_initialise;
    std::optional<quint32> m_userNumber;
    std::optional<Promise<bool>> m_opening;
    bool m_isWanted = false;
};
