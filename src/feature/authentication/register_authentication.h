#pragma once

class RegistrationHelper;

void registerAuthentication(RegistrationHelper& helper);
