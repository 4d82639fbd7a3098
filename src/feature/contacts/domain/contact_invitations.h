#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

#include <QtQml/qqmlregistration.h>

// A user's request to become a contact of the signed-in user.
struct ContactInvitation {
    Q_GADGET
    QML_VALUE_TYPE(contactInvitation)
    Q_PROPERTY(QString notificationId MEMBER notificationId)
    Q_PROPERTY(Interlocutor sender MEMBER sender)

public:
    QString notificationId;
    Interlocutor sender;

    bool operator==(const ContactInvitation&) const = default;
};

// Failures of accepting or rejecting an invitation.
class InvitationAcceptFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};
class InvitationRejectFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The invitations that the signed-in user hasn't answered yet, on this or another device.
class ContactInvitations : public KeptAlive {
protected:
    ValuePublisher<QList<ContactInvitation>> m_pending{{}};
    ValuePublisher<QList<ContactInvitation>> m_arrived{{}};

public:
    const ValueStream<QList<ContactInvitation>> pending = m_pending;
    // New invitations that the user hasn't been notified of. Some arrive before the window opens.
    const ValueStream<QList<ContactInvitation>> arrived = m_arrived;

    // Returns and clears `arrived`. Leaves out invitations that the user has already answered.
    QList<ContactInvitation> takeArrived() const;

    virtual Task<ApiResult<>> acceptContactInvitation(ContactInvitation invitation) = 0;
    virtual Task<ApiResult<>> rejectContactInvitation(ContactInvitation invitation) = 0;
};
