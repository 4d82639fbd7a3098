#pragma once

#include "company/company.h"

// Adds a company of the largest expected size: 5,000 people and groups of up to 500 members. Its
// first user has 5,000 conversations with 200,000 messages, 50,000 of them in one conversation.
void addLargeCompany(Company& company);
