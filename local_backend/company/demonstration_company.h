#pragma once

#include "company/company.h"

// The code that new devices are confirmed with.
inline constexpr QLatin1StringView verificationCode("123456");

void addDemonstrationCompany(Company& company);

// Also adds messages from the last hours.
void addDemonstrationWithMessages(Company& company);

// Returns the text that the back end prints at its start: who can sign in, and who is refused.
QString signInGuide(const Company& company);
