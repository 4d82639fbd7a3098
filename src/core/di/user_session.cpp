/*
 * Starts session handlers in step order and keeps their subscriptions alive.
 */
#include "core/di/user_session.h"

#include "core/async/task.h"

UserSession::UserSession(ServiceContainer& container, SessionHandlers handlers)
    : m_container(container)
    , m_handlers(std::move(handlers))
{
}

void UserSession::start()
{
    // The exchange empties m_handlers first, so a second start() finds nothing to run.
    for (const auto& [step, start] : std::exchange(m_handlers, {})) {
        try {
            m_running.push_back(start(m_container));
        } catch (...) {
            reportUnhandled(std::current_exception()); // the remaining handlers are still started
        }
    }
}
