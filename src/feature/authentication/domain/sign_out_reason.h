#pragma once

#include "core/api/api_result.h"

// Why the program signed the last user out by itself, or couldn't sign anybody in at its start. The
// sign-in page says it once.
struct SignOutReasonHolder {
    std::optional<ApiFailure> reason;
    bool mayPass = false; // so the sign-in goes on behind the page
};
