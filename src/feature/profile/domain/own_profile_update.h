#pragma once

#include "feature/contacts/domain/public_profile.h"

#include <QJsonObject>

// What has changed of the user's own entry in the public directory. What is left out stays.
struct OwnProfileUpdate {
    std::optional<QString> name = {};
    std::optional<QString> surname = {};
    QString birth = {}; // "31/12/1999"
    std::optional<QString> city = {};
    std::optional<Gender> gender = {};
    std::optional<QString> phone = {};
    std::optional<QString> email = {};

    // As the directory takes it. Name and city can't be emptied.
    QJsonObject toJson() const;

    bool operator==(const OwnProfileUpdate&) const = default;
};
