#pragma once

#include "core/api/api_authorization.h"
#include "core/messaging/acknowledgements.h"
#include "core/messaging/packet_exchange.h"
#include "core/messaging/server_clock.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/last_conversation_dao.h"

// The server didn't create the group, or didn't reply.
class ConferenceCreationFailure : public AppFailure { };
class ConferenceCreationTimeoutFailure : public AppFailure { };

struct CreateGroupConversationUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<ApiAuthorization> authorization;
    std::shared_ptr<ServerClock> clock;
    std::shared_ptr<Acknowledgements> numbers;
    std::shared_ptr<SignedInUser> user;
    std::shared_ptr<ConferenceInfoLocalRepository> groups;
    std::shared_ptr<LastConversationDao> conversations;

    // Creates a group of `members` and the signed-in user, and returns its id. If the connection is
    // lost before the reply, waits for the next one to find out whether the group exists.
    Task<ApiResult<QString>> operator()(
        this CreateGroupConversationUseCase self, QList<quint32> members);
};
