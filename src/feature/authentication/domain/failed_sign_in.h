#pragma once

#include "feature/authentication/domain/sign_in_use_cases.h"

// A sign-in that failed on another page. The sign-in page continues with it: it shows the step that
// the server asks for, or the reason for the failure.
struct FailedSignIn {
    Q_GADGET

public:
    SignInCredentials credentials;
    SignInChoices choices;
    ApiFailure failure = UnknownFailure();

    bool operator==(const FailedSignIn& other) const
    {
        return failure == other.failure; // each attempt has its own failure object
    }
};
