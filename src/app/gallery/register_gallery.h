#pragma once

#include "core/di/registration_helper.h"

// Registers sample users for the avatars in the catalogue of controls, which works without a
// session.
void registerGallery(RegistrationHelper& helper);
