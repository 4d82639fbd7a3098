#pragma once

class FeatureRegistration;

// The window, its router and what reaches it from outside.
void registerShell(FeatureRegistration& feature);
