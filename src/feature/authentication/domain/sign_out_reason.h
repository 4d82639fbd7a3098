#pragma once

#include "core/api/api_result.h"

// Why the program signed the user out, or couldn't sign in at its start. The sign-in page shows the
// reason once.
struct SignOutReasonHolder {
    std::optional<ApiFailure> reason;
    bool isTemporary = false; // the sign-in page then retries in the background
};
