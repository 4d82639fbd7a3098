#pragma once

// Whether the program runs on a phone or a tablet. It is read once and decides the theme, the
// routes and the layouts; the width of the window never does.
bool isMobilePlatform();
