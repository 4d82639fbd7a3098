#pragma once

#include "core/async/task.h"
#include "feature/authentication/domain/stored_user_status.h"

// What a signed-in user leaves on the machine beside the credentials and the database.
class UserSessionStore : public KeptAlive {
public:
    virtual Task<> clearUserData() = 0;
    virtual Task<bool> storeUserStatus(StoredUserStatus status) = 0;
};
