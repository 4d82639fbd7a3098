#pragma once

#include "core/di/registration_helper.h"

// People that the avatars in the catalogue of controls can show while nobody's contacts are known.
void registerGallery(RegistrationHelper& helper);
