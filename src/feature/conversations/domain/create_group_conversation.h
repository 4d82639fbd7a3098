#pragma once

#include "core/messaging/acknowledgements.h"
#include "core/messaging/packet_exchange.h"

// The server doesn't make the group, or doesn't answer.
class ConferenceCreationFailure : public AppFailure { };
class ConferenceCreationTimeoutFailure : public AppFailure { };

struct CreateGroupConversationUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<Clock> clock;
    std::shared_ptr<Acknowledgements> numbers;

    // The id of a new group of these people and the user.
    Task<ApiResult<QString>> operator()(QList<quint32> members) const;
};
