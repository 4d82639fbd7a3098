#pragma once

#include "core/di/feature_registration.h"

void registerDatabase(FeatureRegistration& feature);

// For the scope "authenticated". Completes when the user's database is open, or fails as
// UserDatabases does.
Task<> registerUserDatabase(RegistrationHelper helper, quint32 userNumber);
