#pragma once

#include "app/router/open_pages.h"

#ifndef Q_MOC_RUN
#include <functional>
#include <optional>
#endif

// Asks the user before unsaved changes are lost, and stores the next pages until the user answers.
// Each function returns the pages that must be open afterwards.
class NavigationGuard {
public:
    explicit NavigationGuard(RoutedPage question)
        : m_question(std::move(question))
    {
    }

    // Returns the next pages or, if changes would be lost, the open pages with the question above
    // them.
    OpenPages moveTo(const OpenPages& open, OpenPages next);

    // Applies `change` to the open pages, and also to the next pages while the question is shown.
    // If nothing would be lost any more, returns the next pages.
    OpenPages change(OpenPages open, const std::function<void(OpenPages&)>& change);

    // The user has chosen to discard the changes. "Keep editing" only closes the question.
    OpenPages discardChanges(const OpenPages& open);

private:
    RoutedPage m_question;
    std::optional<OpenPages> m_next;
};
