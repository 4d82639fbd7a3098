#pragma once

#include <QtGlobal>

// The signed-in user. Services of the session get it from the ServiceContainer.
struct SignedInUser {
    quint32 number = 0;

    bool operator==(const SignedInUser&) const = default;
};
