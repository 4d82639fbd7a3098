#pragma once

#include "core/di/registration_helper.h"

void registerDatabase(RegistrationHelper& helper);

// For the scope "authenticated". Completes when the user's database is open, or fails as
// openUserDatabaseForSession does.
Task<> registerUserDatabase(RegistrationHelper helper, quint32 userNumber);
