#pragma once

#include "core/di/registration_helper.h"

// The services of the operating system.
void registerPlatform(RegistrationHelper& helper);
