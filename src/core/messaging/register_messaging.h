#pragma once

class RegistrationHelper;

void registerMessaging(RegistrationHelper& helper);

// For the scope "authenticated".
void registerUserMessaging(RegistrationHelper& helper);
