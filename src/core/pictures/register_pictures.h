#pragma once

#include "core/di/feature_registration.h"

void registerPictures(FeatureRegistration& feature);

// Where the avatars are, of organizations too. Only in the environment "test" unencrypted.
QString avatarServiceAddress(ServiceContainer& services);
