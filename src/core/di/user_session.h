#pragma once

#include "core/async/stream.h"

#ifndef Q_MOC_RUN
#include <map>
#endif

class ServiceContainer;

// Something that the program does by itself while somebody is signed in, such as storing the texts
// that arrive. It goes on for as long as the subscription lives.
using SessionHandler = std::function<Subscription(ServiceContainer&)>;

// In the order in which they start, and so hear of what the server sends.
using SessionHandlers = std::multimap<int, SessionHandler>;

// Runs the handlers of one signed-in user. It belongs to that user's scope and ends with it.
class UserSession {
public:
    UserSession(ServiceContainer& container, SessionHandlers handlers);

    // Called once the sign-in is complete; a reconnection changes nothing.
    void start();

private:
    ServiceContainer& m_container;
    SessionHandlers m_handlers;
    std::vector<Subscription> m_running;
};
