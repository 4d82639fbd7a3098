#include "app/router/page_frames.h"

#include "app/router/sign_in_redirect.h"

#include <algorithm>
#include <ranges>

// Older pages than these are built anew when they are seen again, except the lowest: every way back
// leads to it.
static constexpr int maxLivePages = 2;

// Whether it or the frame around it comes in place of something else.
static bool fadesIn(const RoutedPage& page, const RouterState& before)
{
    const bool isInSession = before.hasSignedInArea && page.route->navigator != Navigator::root;
    const bool isHome = page.route->navigator == Navigator::home;
    return isInSession && page.path != before.pagePath
        && (page.isFading() || !before.showsSignedInArea || (isHome && !before.showsHome));
}

// What was seen and is closed stays for as long as it fades out.
static void keepShown(PageFrames& next, const PageFrames& before, const OpenPages& open)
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
    int seen = 0;
    for (RoutedPage page : open.all | std::views::reverse) {
        page.isShown = seen == 0; // what lies below a page is hidden
        if (page.isDialog()) {
            next.dialogs.insert(next.dialogs.begin(), page);
            continue;
        }
        const Navigator navigator = page.route->navigator;
        state.hasHome |= navigator == Navigator::home;
        state.showsSignedInArea |= navigator != Navigator::root && page.isShown;
        state.showsHome |= navigator == Navigator::home && page.isShown;
        const bool isLowest = page.key == open.all.front().key;
        if (seen++ < maxLivePages || isLowest || page.hasChanges)
            next.pages[navigator].insert(next.pages[navigator].begin(), page);
    }

    const RoutedPage& top = open.topPage();
    state.path = open.all.back().path;
    state.pagePath = top.path;
    state.hasSignedInArea = !isPublicPage(top.path);
    state.isFirstPage = before.state.pagePath.isEmpty() || before.state.pagePath == u"/";
    state.isLeaving = fadesIn(top, before.state);
    if (state.isLeaving)
        keepShown(next, before, open);
    return next;
}
