#pragma once

#include "app/config/deployment.h"
#include "core/di/registration_helper.h"

// The host and port of the local back end, for the environment "test".
QString testBackend();

// Registers the address of each service under its name. In "test", every service is a folder of the
// local back end, such as "http://127.0.0.1:8700/conversations". Throws if `deployment` lacks a
// host.
void registerNamedConstants(
    RegistrationHelper& helper, Environment environment, const Deployment& deployment);
