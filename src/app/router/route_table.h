#pragma once

#include "app/router/route.h"

// All pages and dialogs of the program on this platform. Phones have no developer pages.
std::vector<Route> routeTable(bool withDeveloperPages);
