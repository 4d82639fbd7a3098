#pragma once

#include "app/config/deployment.h"
#include "core/di/service_container.h"

// Registers the services of all modules. Each service is created at its first use.
void configureDependencies(ServiceContainer& container);

// The same, with the environment and deployment of another build.
void configureDependencies(
    ServiceContainer& container, Environment environment, const Deployment& deployment);
