#pragma once

#include "core/async/race.h"
#include "core/di/registration_helper.h"
#include "core/di/user_session.h"

// The objects of the signed-in user: there from the login until the sign-out, never for the next
// user.
class AuthenticatedScope : public KeptAlive {
public:
    AuthenticatedScope(ServiceContainer& container, AuthenticatedScopeInitialiser initialise);

    // Opens it for this user; nothing changes when it already is. Throws what its objects throw
    // when they are built, and is closed then.
    Task<> open(quint32 userNumber);

    // Starts what the program does by itself for this user, unless it runs already.
    void startSession() { m_container.resolve<UserSession>()->start(); }

    // One that is just being opened is dropped as soon as it can be.
    void drop();

    std::optional<quint32> userNumber() const { return m_userNumber; }

private:
    ServiceContainer& m_container;
    AuthenticatedScopeInitialiser m_initialise;
    std::optional<quint32> m_userNumber;
    std::optional<Promise<bool>> m_opening;
    bool m_isWanted = false;
};
