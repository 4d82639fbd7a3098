#include "app/router/page_frames.h"

#include "app/router/sign_in_redirect.h"

#include <algorithm>
#include <ranges>

// Only this many topmost pages keep their views. Older ones are created again when they become
// visible, except for the lowest page, where going back always ends.
static constexpr int maxLivePages = 2;

// Whether the page, or the frame around it, fades in.
static bool fadesIn(const RoutedPage& page, const RouterState& before)
{
    const bool isInSession = before.hasSignedInArea && page.route->navigator != Navigator::root;
    const bool isHome = page.route->navigator == Navigator::home;
    return isInSession && page.path != before.pagePath
        && (page.isFading() || !before.showsSignedInArea || (isHome && !before.showsHome));
}

// Keeps the closed pages that were visible until they have faded out.
static void keepFadingPages(PageFrames& next, const PageFrames& before, const OpenPages& open)
{
    next.state.hasHome |= before.state.hasHome;
    for (const auto& [navigator, pages] : before.pages) {
        for (RoutedPage page : pages) {
            if (std::exchange(page.isShown, false) && !open.contains(page.key))
                next.pages[navigator].insert(next.pages[navigator].begin(), page);
        }
    }
}

PageFrames nextFrames(const PageFrames& before, const OpenPages& open)
{
    PageFrames next;
    RouterState& state = next.state;
    int pageCount = 0;
    for (RoutedPage page : open.all | std::views::reverse) {
        page.isShown = pageCount == 0; // the topmost page hides everything below it
        if (page.isDialog()) {
            next.dialogs.insert(next.dialogs.begin(), page);
            continue;
        }
        const Navigator navigator = page.route->navigator;
        state.hasHome |= navigator == Navigator::home;
        state.showsSignedInArea |= navigator != Navigator::root && page.isShown;
        state.showsHome |= navigator == Navigator::home && page.isShown;
        const bool isLowest = page.key == open.all.front().key;
        if (pageCount++ < maxLivePages || isLowest || page.hasChanges)
            next.pages[navigator].insert(next.pages[navigator].begin(), page);
    }

    const RoutedPage& top = open.topPage();
    state.path = open.all.back().path;
    state.pagePath = top.path;
    state.hasSignedInArea = !isPublicPage(top.path);
    state.isFirstPage = before.state.pagePath.isEmpty() || before.state.pagePath == u"/";
    state.isFadingOut = fadesIn(top, before.state);
    if (state.isFadingOut)
        keepFadingPages(next, before, open);
    return next;
}
