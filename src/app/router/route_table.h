#pragma once

#include "app/router/route.h"

// Every screen and dialog that the program has on this platform. A screen takes its place by naming
// its view here. Phones have no developer pages.
std::vector<Route> routeTable(bool withDeveloperPages);
