#pragma once

class FeatureRegistration;

void registerMessaging(FeatureRegistration& feature);
