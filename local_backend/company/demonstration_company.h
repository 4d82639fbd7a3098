#pragma once

#include "company/company.h"

// The code that new devices are confirmed with.
inline constexpr QLatin1StringView verificationCode("123456");

void addDemonstrationCompany(Company& company);

// Also adds messages from the last hours.
void addDemonstrationWithMessages(Company& company);

// Returns a list of the users who can sign in, to be printed at the start.
QString signInGuide(const Company& company);
