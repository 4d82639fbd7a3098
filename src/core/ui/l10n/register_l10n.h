/*
 * Declares the registration of the services for language and spelling.
 */
#pragma once

class RegistrationHelper;

void registerL10n(RegistrationHelper& helper);
