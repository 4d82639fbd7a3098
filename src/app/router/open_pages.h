#pragma once

#include "app/router/routed_page.h"

// The open pages and dialogs, from the lowest to the topmost.
struct OpenPages {
    std::vector<RoutedPage> all; // empty when the program ends
    int openedAgain = 0; // the key of a page that was already open, or 0

    bool contains(int key) const;

    // The topmost page, which may be covered by dialogs.
    const RoutedPage& topPage() const;

    // Opens a page or dialog on top of the open ones. If the topmost one is the same, only sets
    // `openedAgain`.
    void put(RoutedPage page);

    // Closes a page or dialog, even if other pages cover it. The lowest page stays open.
    void close(int key);

    void setChanged(int key, bool hasChanges);

    // Returns the open pages after they have been replaced by `pages`. Pages that were already open
    // keep their state, and dialogs that must be closed with a button stay open.
    OpenPages replacedBy(std::vector<RoutedPage> pages) const;

    // Whether unsaved changes would be lost if `next` replaced the open pages.
    bool losesChanges(const OpenPages& next) const;
};
