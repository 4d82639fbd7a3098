#pragma once

class RegistrationHelper;

// For the catalogue of controls, in "test" builds: people that its avatars can show without a
// signed-in user. Those of a signed-in user hide them.
void registerGallery(RegistrationHelper& helper);
