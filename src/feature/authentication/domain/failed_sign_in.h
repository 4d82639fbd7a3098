#pragma once

#include "feature/authentication/domain/sign_in_use_cases.h"

// A sign-in that another page began and the sign-in page goes on with: in the step that the server
// asks for, or with the reason for the failure.
struct FailedSignIn {
    Q_GADGET

public:
    SignInCredentials credentials;
    SignInChoices choices;
    ApiFailure failure = UnknownFailure();

    bool operator==(const FailedSignIn& other) const
    {
        return failure == other.failure; // each attempt has one of its own
    }
};
