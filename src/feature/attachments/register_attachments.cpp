#include "core/di/feature_registration.h"

void registerAttachments(FeatureRegistration& /*feature*/) { }
