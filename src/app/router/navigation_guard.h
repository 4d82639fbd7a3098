#pragma once

#include "app/router/open_pages.h"

#ifndef Q_MOC_RUN
#include <functional>
#include <optional>
#endif

// Asks the user before a step ends changes that aren't saved. The next pages wait here for the
// answer. Each function returns what is open then.
class NavigationGuard {
public:
    explicit NavigationGuard(RoutedPage question)
        : m_question(std::move(question))
    {
    }

    // The next pages, or the question over those that are open.
    OpenPages moveTo(const OpenPages& open, OpenPages next);

    // What comes and goes by itself does so among the next pages, too. They don't wait for what has
    // been saved meanwhile.
    OpenPages change(OpenPages open, const std::function<void(OpenPages&)>& change);

    // The user's answer; "Go on editing" only closes the question.
    OpenPages dropChanges(const OpenPages& open);

private:
    RoutedPage m_question;
    std::optional<OpenPages> m_next;
};
