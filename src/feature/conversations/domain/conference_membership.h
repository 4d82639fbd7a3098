#pragma once

#include "core/messaging/acknowledgements.h"
#include "core/messaging/packet_exchange.h"
#include "feature/conversations/domain/message_repository.h"

// The server refused a change of a group conversation, or didn't reply.
class ConferenceActionFailure : public AppFailure { };
class ConferenceActionTimeoutFailure : public AppFailure { };

// Leaves or closes group conversations, and removes their members.
struct ConferenceMembership {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<Clock> clock;
    std::shared_ptr<Acknowledgements> numbers;
    std::shared_ptr<MessageRepository> messages;

    // Posts the text that announces one of the actions below to the group. If the text gets lost,
    // it isn't sent again. A refusal counts as success, because a member without the right to post
    // can still leave.
    Task<ApiResult<>> postMembershipSystemText(
        this ConferenceMembership self, quint64 conferenceId, QString text);

    // leaveSavedGroupConversation() is for groups on the contact list, leaveGroupConversation() for
    // all other groups.
    Task<ApiResult<>> leaveGroupConversation(this ConferenceMembership self, quint64 conferenceId);
    Task<ApiResult<>> leaveSavedGroupConversation(
        this ConferenceMembership self, quint64 conferenceId);

    // Only for administrators of the group.
    Task<ApiResult<>> kickFromGroupConversation(
        this ConferenceMembership self, quint64 conferenceId, quint32 member, QString text);
    Task<ApiResult<>> closeGroupConversation(this ConferenceMembership self, quint64 conferenceId);
};
