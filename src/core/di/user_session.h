#pragma once

#include "core/async/stream.h"

#ifndef Q_MOC_RUN
#include <map>
#endif

class ServiceContainer;

// Something that the program does by itself while somebody is signed in, such as storing the texts
// that arrive. It goes on for as long as the subscription lives.
using SessionHandler = std::function<Subscription(ServiceContainer&)>;

// The order in which the handlers start, and so hear of what the server sends. Each may rely on
// those of the steps before its own. Within a step, those of one feature start as it registers
// them.
enum class SessionStep {
    people, // who the contacts are, who is there, and whose conversation is open
    messages, // texts and read marks are stored, and then acknowledged
    calls, // which calls go on, and who calls
    notices, // sounds, toasts and the number on the taskbar
    upkeep, // what nobody waits for, such as names of strangers, tidying up and connecting again
};

using SessionHandlers = std::multimap<SessionStep, SessionHandler>;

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
