#pragma once

#include "core/messaging/acknowledgements.h"
#include "core/messaging/packet_exchange.h"
#include "feature/conversations/domain/message_repository.h"

// The server refuses what somebody wants to do with a group conversation, or doesn't answer.
class ConferenceActionFailure : public AppFailure { };
class ConferenceActionTimeoutFailure : public AppFailure { };

// What the members of a group conversation can do about who is in it.
struct ConferenceMembership {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<Clock> clock;
    std::shared_ptr<Acknowledgements> numbers;
    std::shared_ptr<MessageRepository> messages;

    // The text that tells the group of one of the actions below. It goes out once or never. A
    // refusal is a success too: who may only read can still leave.
    Task<ApiResult<>> postMembershipSystemText(
        this ConferenceMembership self, quint64 conferenceId, QString text);

    // For a group that isn't on the contact list.
    Task<ApiResult<>> leaveGroupConversation(this ConferenceMembership self, quint64 conferenceId);
    Task<ApiResult<>> leaveSavedGroupConversation(
        this ConferenceMembership self, quint64 conferenceId);

    // For administrators.
    Task<ApiResult<>> kickFromGroupConversation(
        this ConferenceMembership self, quint64 conferenceId, quint32 member, QString text);
    Task<ApiResult<>> closeGroupConversation(this ConferenceMembership self, quint64 conferenceId);
};
