#pragma once

#include "core/messaging/acknowledgements.h"
#include "core/messaging/packet_exchange.h"
#include "core/messaging/server_clock.h"
#include "feature/conversations/domain/last_conversation_dao.h"

// The server doesn't make the group, or doesn't answer.
class ConferenceCreationFailure : public AppFailure { };
class ConferenceCreationTimeoutFailure : public AppFailure { };

struct CreateGroupConversationUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<ServerClock> clock;
    std::shared_ptr<Acknowledgements> numbers;
    std::shared_ptr<LastConversationDao> conversations;

    // The id of a new group of these people and the user. It is on the list of conversations then.
    Task<ApiResult<QString>> operator()(
        this CreateGroupConversationUseCase self, QList<quint32> members);
};
