#pragma once

#include "core/di/feature_registration.h"

void registerPictures(FeatureRegistration& feature);

// The URL of the service for the avatars of users and organizations. Unencrypted only in the
// environment "test".
QString avatarServiceAddress(ServiceContainer& services);
