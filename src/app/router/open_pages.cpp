/*
 * Computes lists of open pages in which a key identifies each entry. replacedBy() reuses entries
 * that are already open, together with their keys, so losesChanges() can tell by key alone which
 * changed pages a new list lacks.
 */
#include "app/router/open_pages.h"

#include <algorithm>
#include <ranges>

bool OpenPages::contains(int key) const
{
    return std::ranges::find(all, key, &RoutedPage::key) != all.end();
}

// At least one open page must not be a dialog.
const RoutedPage& OpenPages::topPage() const
{
    return *std::ranges::find_if_not(all | std::views::reverse, &RoutedPage::isDialog);
}

// New pages are opened below dialogs that the user hasn't requested or must close with a button.
static bool staysOnTop(const RoutedPage& open)
{
    return !open.isRequested() || open.closesByButtonOnly();
}

void OpenPages::put(RoutedPage page)
{
    // With a page below a dialog that stays on top, a new page goes between them, and a new dialog
    // goes to the end.
    auto place = all.end();
    while (!page.isDialog() && place != all.begin() && staysOnTop(*std::prev(place)))
        --place;
    if (place != all.begin() && std::prev(place)->isSame(page)) {
        openedAgain = std::prev(place)->key;
        return;
    }
    all.insert(place, std::move(page));
}

void OpenPages::close(int key)
{
    const auto gone = std::ranges::find(all, key, &RoutedPage::key);
    // An unknown key changes nothing, so a page may be closed twice.
    if (gone != all.begin() && gone != all.end())
        all.erase(gone);
}

void OpenPages::setChanged(int key, bool hasChanges)
{
    const auto changed = std::ranges::find(all, key, &RoutedPage::key);
    if (changed != all.end())
        changed->hasChanges = hasChanges;
}

OpenPages OpenPages::replacedBy(std::vector<RoutedPage> pages) const
{
    OpenPages next{.all = std::move(pages)};
    for (RoutedPage& page : next.all) {
        auto topmostFirst = all | std::views::reverse;
        const auto same = std::ranges::find_if(
            topmostFirst, [&](const RoutedPage& open) { return open.isSame(page); });
        // Each round overwrites this, so the last of `pages` decides: if it is new, the result is
        // 0, even if the pages below it were open.
        next.openedAgain = same == topmostFirst.end() ? 0 : same->key;
        if (next.openedAgain)
            page = *same;
    }
    std::ranges::copy_if(all, std::back_inserter(next.all), &RoutedPage::closesByButtonOnly);
    return next;
}

bool OpenPages::losesChanges(const OpenPages& next) const
{
    return std::ranges::any_of(
        all, [&](const RoutedPage& open) { return open.hasChanges && !next.contains(open.key); });
}
