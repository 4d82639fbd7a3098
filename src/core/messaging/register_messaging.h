#pragma once

class RegistrationHelper;

void registerMessaging(RegistrationHelper& helper);
