#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

// Somebody would like to be a contact.
struct ContactInvitation {
    QString notificationId;
    Interlocutor sender;

    bool operator==(const ContactInvitation&) const = default;
};

// Why an answer to an invitation has failed.
class InvitationAcceptFailure : public AppFailure { };
class InvitationRejectFailure : public AppFailure { };

// The invitations that the signed-in user has got and not answered yet, on whatever device.
class ContactInvitations : public KeptAlive {
protected:
    ValuePublisher<QList<ContactInvitation>> m_pending{{}};
    StreamPublisher<ContactInvitation> m_arrived;

public:
    const ValueStream<QList<ContactInvitation>> pending = m_pending;
    // Each new one once. Those that waited for the sign-in aren't new.
    const Stream<ContactInvitation> arrived = m_arrived;

    virtual Task<ApiResult<>> acceptContactInvitation(ContactInvitation invitation) = 0;
    virtual Task<ApiResult<>> rejectContactInvitation(ContactInvitation invitation) = 0;
};
