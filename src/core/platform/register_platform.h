#pragma once

#include "core/di/registration_helper.h"

// Registers the services that use the operating system and the desktop.
void registerPlatform(RegistrationHelper& helper);
