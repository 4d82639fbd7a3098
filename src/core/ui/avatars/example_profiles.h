#pragma once

class RegistrationHelper;

// People for the catalogue of controls, which has nobody signed in.
void registerExampleProfiles(RegistrationHelper& helper);
