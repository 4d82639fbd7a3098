#pragma once

#include "company/company.h"

// The largest customer to expect: 5,000 people, and as many conversations of the first of them with
// 200,000 messages, 50,000 of which are in one. The largest groups have 500 members.
void addLargeCompany(Company& company);
