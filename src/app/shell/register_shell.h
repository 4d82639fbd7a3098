#pragma once

class FeatureRegistration;

// Registers the window's services, such as the router.
void registerShell(FeatureRegistration& feature);
