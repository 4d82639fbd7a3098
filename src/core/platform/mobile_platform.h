#pragma once

// Whether the program runs on a phone or a tablet. Determines the theme, the routes and the
// layouts, whatever the window's width. Doesn't change while the program runs.
bool isMobilePlatform();
