#pragma once

#include "app/router/routed_page.h"

// What is open: pages and dialogs in one order, each over those before it.
struct OpenPages {
    std::vector<RoutedPage> all; // none once the program ends
    int openedAgain = 0; // the key of what was open before it was opened; 0: nothing

    bool contains(int key) const;

    // The one that is seen, below the dialogs over it.
    const RoutedPage& topPage() const;

    // Opens a page or dialog over the others. What is there already is opened again.
    void put(RoutedPage page);

    // Closes a page or dialog, wherever it lies. The page at the bottom stays.
    void close(int key);

    void setChanged(int key, bool hasChanges);

    // These pages in place of all others. Those that were open before stay as they are.
    OpenPages replacedBy(std::vector<RoutedPage> pages) const;

    // Whether something here has changes that end with the step to the next pages.
    bool losesChanges(const OpenPages& next) const;
};
