#pragma once

#include "core/di/registration_helper.h"

// What belongs to one signed-in user.
void registerSignedInOrganization(RegistrationHelper& helper);
