#pragma once

#include "core/async/stream.h"

#ifndef Q_MOC_RUN
#include <map>
#endif

class ServiceContainer;

// Starts work that the program does by itself while a user is signed in, such as storing new texts.
// The work ends with the subscription.
using SessionHandler = std::function<Subscription(ServiceContainer&)>;

// The order in which handlers start and get the server's packets. A handler may rely on the
// handlers of earlier steps. Within a step, the handlers of a feature start in the order of their
// registration.
enum class SessionStep {
    people, // contacts, their presence and the open conversation
    messages, // storing texts and read marks, then acknowledging them
    calls, // current and incoming calls
    notices, // sounds, notifications and the number on the taskbar
    upkeep, // work that isn't urgent, such as strangers' names, cleaning up and reconnecting
};

using SessionHandlers = std::multimap<SessionStep, SessionHandler>;

// Runs the handlers of one signed-in user. It belongs to that user's scope and ends with it.
class UserSession {
public:
    UserSession(ServiceContainer& container, SessionHandlers handlers);

    // Called when the sign-in is complete. Calls after a reconnection have no effect.
    void start();

private:
    ServiceContainer& m_container;
    SessionHandlers m_handlers;
    std::vector<Subscription> m_running;
};
