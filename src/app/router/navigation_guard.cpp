/*
 * Holds back a navigation that would drop unsaved changes: `m_next` keeps the requested pages
 * until discardChanges() takes them or change() finds the question closed.
 */
#include "app/router/navigation_guard.h"

OpenPages NavigationGuard::moveTo(const OpenPages& open, OpenPages next)
{
    m_next.reset();
    if (!open.losesChanges(next))
        return next;
    m_next = std::move(next);
    OpenPages asking = open;
    asking.close(m_question.key);
    asking.all.push_back(m_question);
    return asking;
}

OpenPages NavigationGuard::change(OpenPages open, const std::function<void(OpenPages&)>& change)
{
    change(open);
    if (!open.contains(m_question.key))
        m_next.reset();
    if (!m_next)
        return open;
    if (!m_next->all.empty()) // an empty list ends the program, so no page is opened
        change(*m_next);
    // Once the changed form is saved or closed, nothing is lost, and the waiting pages open
    // without an answer.
    return open.losesChanges(*m_next) ? open : discardChanges(open);
}

OpenPages NavigationGuard::discardChanges(const OpenPages& open)
{
    return std::exchange(m_next, std::nullopt).value_or(open);
}
