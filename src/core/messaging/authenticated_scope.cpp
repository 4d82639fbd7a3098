#include "core/messaging/authenticated_scope.h"

AuthenticatedScope::AuthenticatedScope(
    ServiceContainer& container, AuthenticatedScopeInitialiser initialise)
    : m_container(container)
    , m_initialise(std::move(initialise))
{
}

Task<> AuthenticatedScope::open(quint32 userNumber)
{
    while (m_opening) {
        const Promise<bool> other = *m_opening;
        co_await other;
    }
    if (m_userNumber == userNumber)
        co_return;
    drop();

    const Promise<bool> opening;
    m_opening = opening;
    m_isWanted = true;
    std::exception_ptr error;
    try {
        co_await m_container.pushAuthenticatedScope(
            RegistrationHelper(m_container), [this, userNumber](RegistrationHelper helper) {
                return m_initialise(helper, userNumber);
            });
        m_userNumber = userNumber;
    } catch (...) {
        error = std::current_exception();
    }
    m_opening.reset();
    if (error || !m_isWanted)
        drop();
    opening.completeOnce(true);
    if (error)
        std::rethrow_exception(error);
}

void AuthenticatedScope::drop()
{
    m_isWanted = false;
    if (m_opening)
        return;
    m_userNumber.reset();
    if (m_container.hasAuthenticatedScope())
        m_container.dropAuthenticatedScope();
}
