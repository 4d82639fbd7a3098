/*
 * Describes how one person or group conversation stands to the contact list, and declares the
 * cubit through which QML watches and changes this. The state keeps the relation and the
 * invitation as optional values, and QML reads plain booleans derived from them. Progress is part
 * of the state, while failures are signals, so a failure leaves no trace in the state.
 */
#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/contact_edits.h"
#include "feature/contacts/domain/contact_invitations.h"
#include "feature/contacts/domain/contact_relation.h"

struct ContactRelationState {
    Q_GADGET
    QML_VALUE_TYPE(contactRelationState)
    Q_PROPERTY(bool isInContacts READ isInContacts)
    Q_PROPERTY(bool canBefriend READ canBefriend)
    Q_PROPERTY(bool canUnfriend READ canUnfriend)
    Q_PROPERTY(bool isFavourite MEMBER isFavourite)
    Q_PROPERTY(QString profession MEMBER profession)
    Q_PROPERTY(bool hasInvitation READ hasInvitation)
    Q_PROPERTY(bool isAdding MEMBER isAdding)
    Q_PROPERTY(bool isApproving MEMBER isApproving)

public:
    std::optional<ContactRelation> relation = {}; // null until the contact list is loaded
    bool isFavourite = false;
    QString profession = {};
    std::optional<ContactInvitation> invitation = {}; // the unanswered invitation from this person
    bool isAdding = false;
    bool isApproving = false;

    // Any known relation except `canBefriend` counts as listed. A relation that is neither
    // `canBefriend` nor `canUnfriend` therefore gives true here but false in both methods below.
    bool isInContacts() const { return relation && *relation != ContactRelation::canBefriend; }
    // An empty optional never equals a value, so this is false until the list is loaded.
    bool canBefriend() const { return relation == ContactRelation::canBefriend; }
    bool canUnfriend() const { return relation == ContactRelation::canUnfriend; }
    bool hasInvitation() const { return invitation.has_value(); }

    bool operator==(const ContactRelationState&) const = default;
};

// Whether a person or group conversation is on the contact list, and the actions that change this.
class ContactRelationCubit : public StateHolder<ContactRelationState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ContactRelationState state READ state NOTIFY stateChanged)

public:
    explicit ContactRelationCubit(QObject* parent = nullptr);

    // Can be called again for another interlocutor: the state starts afresh and both subscriptions
    // are replaced.
    Q_INVOKABLE void setInterlocutor(const Interlocutor& interlocutor);

    Q_INVOKABLE void addUserToContacts();
    Q_INVOKABLE void approveInvitation();
    Q_INVOKABLE void setFavourite(bool isFavourite);
    Q_INVOKABLE void removeFromContacts();

Q_SIGNALS:
    void additionFailed();
    void approvalFailed();
    void removalFailed();

private:
    std::shared_ptr<ContactDirectory> m_directory;
    std::shared_ptr<ContactInvitations> m_invitations;
    // The subscription callbacks read this when they run, so it must be set before they are
    // created.
    Interlocutor m_interlocutor;
    Subscription m_book;
    Subscription m_pending;
};
