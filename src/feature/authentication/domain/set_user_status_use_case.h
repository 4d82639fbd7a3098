#pragma once

#include "feature/authentication/domain/user_session_store.h"
#include "feature/authentication/domain/user_status_sender.h"

// Sends the user's status to the server and stores it.
struct SetUserStatusUseCase {
    std::shared_ptr<UserStatusSender> sender;
    std::shared_ptr<UserSessionStore> session;

    Task<> operator()(this SetUserStatusUseCase self, PresenceStatus status,
        std::optional<QString> description = {});
};
