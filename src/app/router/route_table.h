#pragma once

#include "app/router/route.h"

// Every screen and dialog of the program. A screen takes its place by naming its view here.
std::vector<Route> routeTable(bool withDeveloperPages);
