#pragma once

#include "core/api/api_result.h"
#include "core/async/stream.h"
#include "core/domain/interlocutor.h"

#include <QtQml/qqmlregistration.h>

// Somebody would like to be a contact.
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

// Why an answer to an invitation has failed.
class InvitationAcceptFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};
class InvitationRejectFailure : public AppFailure {
public:
    std::optional<QString> message() const override;
};

// The invitations that the signed-in user has got and not answered yet, on whatever device.
class ContactInvitations : public KeptAlive {
protected:
    ValuePublisher<QList<ContactInvitation>> m_pending{{}};
    ValuePublisher<QList<ContactInvitation>> m_arrived{{}};

public:
    const ValueStream<QList<ContactInvitation>> pending = m_pending;
    // The new ones, until the user is told of them: some come before there is a window.
    const ValueStream<QList<ContactInvitation>> arrived = m_arrived;

    // For whoever tells the user. What has been answered meanwhile is no news.
    QList<ContactInvitation> takeArrived() const;

    virtual Task<ApiResult<>> acceptContactInvitation(ContactInvitation invitation) = 0;
    virtual Task<ApiResult<>> rejectContactInvitation(ContactInvitation invitation) = 0;
};
