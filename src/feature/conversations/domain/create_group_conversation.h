#pragma once

#include "core/messaging/acknowledgements.h"
#include "core/messaging/packet_exchange.h"

// The server didn't create the group, or didn't reply.
class ConferenceCreationFailure : public AppFailure { };
class ConferenceCreationTimeoutFailure : public AppFailure { };

struct CreateGroupConversationUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<Clock> clock;
    std::shared_ptr<Acknowledgements> numbers;

    // Creates a group of `members` and the signed-in user, and returns its id.
    Task<ApiResult<QString>> operator()(QList<quint32> members) const;
};
