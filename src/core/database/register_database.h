#pragma once

#include "core/di/feature_registration.h"

void registerDatabase(FeatureRegistration& feature);

// Registers the user's database in the scope "authenticated" when it is open. Throws the same
// exceptions as UserDatabases::openForSession().
Task<> registerUserDatabase(RegistrationHelper helper, quint32 userNumber);
