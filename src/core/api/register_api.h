#pragma once

class RegistrationHelper;

void registerApi(RegistrationHelper& helper);
