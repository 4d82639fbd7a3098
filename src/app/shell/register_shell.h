#pragma once

#include "core/di/registration_helper.h"

// The window, its router and what reaches it from outside.
void registerShell(RegistrationHelper& helper);

// What belongs to one signed-in user.
void registerSignedInShell(RegistrationHelper& helper);
