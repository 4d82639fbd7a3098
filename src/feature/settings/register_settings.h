/*
 * Declares the function that registers the services of the settings.
 */
#pragma once

class RegistrationHelper;

void registerSettings(RegistrationHelper& helper);
