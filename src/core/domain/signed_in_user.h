#pragma once

#include <QtGlobal>

// Whose session this is. The user's own objects find it by its type, as long as they live.
struct SignedInUser {
    quint32 number = 0;

    bool operator==(const SignedInUser&) const = default;
};
