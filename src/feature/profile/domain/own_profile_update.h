#pragma once

#include "feature/contacts/domain/public_profile.h"

#include <QJsonObject>

// The changes to the user's own entry in the public directory. Fields without a value stay as they
// are.
struct OwnProfileUpdate {
    std::optional<QString> name = {};
    std::optional<QString> surname = {};
    QString birth = {}; // "31/12/1999"
    std::optional<QString> city = {};
    std::optional<Gender> gender = {};
    std::optional<QString> phone = {};
    std::optional<QString> email = {};

    // Returns the body of the request. Name and city can't be cleared, so they are left out if
    // empty.
    QJsonObject toJson() const;

    bool operator==(const OwnProfileUpdate&) const = default;
};
