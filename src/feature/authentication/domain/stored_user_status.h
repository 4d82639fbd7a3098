#pragma once

#include "core/messaging/presence_status.h"

#include <QString>

// The user's own status, as it is stored in the preferences.
struct StoredUserStatus {
    int status = 0;
    std::optional<QString> description;

    bool operator==(const StoredUserStatus&) const = default;
};

StoredUserStatus storedUserStatusFromSelection(
    PresenceStatus status, std::optional<QString> description);
QString storedUserStatusToJson(const StoredUserStatus& status);
