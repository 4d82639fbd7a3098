#pragma once

#include "core/di/service_container.h"

// Registers every module's objects. Nothing is built before somebody looks it up.
void configureDependencies(ServiceContainer& container);
