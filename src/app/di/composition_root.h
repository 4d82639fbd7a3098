#pragma once

#include "app/config/deployment.h"
#include "core/di/service_container.h"

// Registers every module's objects. Nothing is built before somebody looks it up.
void configureDependencies(ServiceContainer& container);

// The same as in a build for this environment.
void configureDependencies(
    ServiceContainer& container, Environment environment, const Deployment& deployment);
