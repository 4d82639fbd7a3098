#pragma once

#include "core/di/registration_helper.h"

// For the scope "authenticated".
void registerSignedInContacts(RegistrationHelper& helper);
