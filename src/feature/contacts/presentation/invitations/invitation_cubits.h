#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/contacts/domain/contact_invitations.h"

class InvitationRowsModel
    : public KeyedListModel<ContactInvitation, &ContactInvitation::notificationId> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

// The unanswered invitations. The state is their number.
class InvitationsListCubit : public StateHolder<int> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(int state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* rows READ rows CONSTANT)

public:
    explicit InvitationsListCubit(QObject* parent = nullptr);

    QAbstractItemModel* rows() { return &m_rows; }

private:
    InvitationRowsModel m_rows;
    Subscription m_pending;
};

// Reports each new invitation once.
class NewInvitationsCubit : public QObject {
    Q_OBJECT
    QML_ELEMENT

public:
    using QObject::QObject;

    // Must be called after `arrived` is connected: some invitations may be reported at once.
    Q_INVOKABLE void start();

Q_SIGNALS:
    void arrived(const ContactInvitation& invitation);

private:
    Subscription m_arrived;
};

struct InvitationItemState {
    Q_GADGET
    QML_VALUE_TYPE(invitationItemState)
    Q_PROPERTY(bool isApproving MEMBER isApproving)
    Q_PROPERTY(bool isDeleting MEMBER isDeleting)
    Q_PROPERTY(ShownFailure error MEMBER error)

public:
    bool isApproving = false;
    bool isDeleting = false;
    ShownFailure error = {};

    bool operator==(const InvitationItemState&) const = default;
};

// Sends the user's answer to one invitation.
class InvitationItemCubit : public StateHolder<InvitationItemState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(InvitationItemState state READ state NOTIFY stateChanged)

public:
    explicit InvitationItemCubit(QObject* parent = nullptr);

    Q_INVOKABLE void start(const ContactInvitation& invitation);
    Q_INVOKABLE void approve();
    Q_INVOKABLE void reject();

Q_SIGNALS:
    // Also emitted if the user answers on another device.
    void answered();

private:
    using Answer = Task<ApiResult<>> (ContactInvitations::*)(ContactInvitation);
    void sendAnswer(Answer answer, bool InvitationItemState::* progress);

    std::shared_ptr<ContactInvitations> m_invitations;
    ContactInvitation m_invitation;
    Subscription m_pending;
};
