#pragma once

#include "company/company.h"

// What arrives by SMS or e-mail.
inline constexpr QLatin1StringView verificationCode("123456");

void addDemonstrationCompany(Company& company);

// The same, with messages of the last hours.
void addDemonstrationWithMessages(Company& company);

// What somebody who starts the back end needs to know to sign in.
QString signInGuide(const Company& company);
