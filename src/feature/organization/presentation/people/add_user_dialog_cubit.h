/*
 * Declares the states and cubits behind two ways of bringing a person into a group: creating an
 * account and inviting an existing user. Each state is a plain value that QML reads through the
 * state property, while changes go through the invokable setters of its cubit. The creating cubit
 * remembers its group from init(), so that call comes before submit(); the inviting one takes the
 * group with each submit(). Outcomes that the dialog must act on, such as closing, arrive as
 * signals of the creating cubit.
 */
#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/notices/load_progress.h"
#include "core/ui/validation/input_value.h"
#include "feature/organization/domain/organization_person.h"
#include "feature/organization/presentation/people/reachable_groups.h"

#include <QVariant>

// The form of a new person.
struct AddUserState {
    Q_GADGET
    QML_VALUE_TYPE(addUserState)
    Q_PROPERTY(QString groupPath MEMBER groupPath)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(TextInput firstName MEMBER firstName)
    Q_PROPERTY(TextInput lastName MEMBER lastName)
    Q_PROPERTY(TextInput email MEMBER email)
    Q_PROPERTY(TextInput phonePrefix MEMBER phonePrefix)
    Q_PROPERTY(TextInput phoneNumber MEMBER phoneNumber)
    Q_PROPERTY(TextInput position MEMBER position)
    Q_PROPERTY(QVariant gender READ genderNumber)
    Q_PROPERTY(bool isSpecific MEMBER isSpecific)
    Q_PROPERTY(QList<qint64> selectedGroups MEMBER selectedGroups)
    Q_PROPERTY(ReachableGroups reachable MEMBER reachable)
    Q_PROPERTY(bool isAdmin MEMBER isAdmin)
    Q_PROPERTY(ShownFailure failure MEMBER failure)
    Q_PROPERTY(bool isBusy MEMBER isBusy)
    Q_PROPERTY(bool isComplete READ isComplete)
    Q_PROPERTY(bool hasChanges READ hasChanges)

public:
    QString groupPath;
    LoadProgress progress;
    TextInput firstName;
    TextInput lastName = InputValue<QString>::optional();
    TextInput email;
    // Required, but filled in from the start. As hasChanges() compares with a default form, this
    // value alone doesn't count as a change.
    TextInput phonePrefix = InputValue<QString>::required(QStringLiteral("+48"));
    TextInput phoneNumber;
    TextInput position = InputValue<QString>::optional();
    // Empty until the user picks one, which is different from picking Gender::other.
    std::optional<Gender> gender;
    bool isSpecific = false;
    // Kept even while isSpecific or isAdmin makes form() leave them out.
    QList<qint64> selectedGroups;
    // Derived from the group's permissions once init() has read them.
    ReachableGroups reachable;
    bool isAdmin = false;
    ShownFailure failure;
    // Set while a valid form is being sent, and left set after success.
    bool isBusy = false;

    // An invalid QVariant reaches QML as undefined, so "not chosen" can't be mistaken for a gender
    // with the number 0.
    QVariant genderNumber() const { return gender ? QVariant(int(*gender)) : QVariant(); }
    bool isComplete() const;
    // Compares what would be sent and not the whole state. Loaded data such as groupPath or
    // progress therefore isn't a change, and neither is isSpecific while no group is ticked.
    bool hasChanges() const { return form() != AddUserState().form(); }
    AddUserState validated() const;
    bool hasErrors() const;
    // Marks inputs by the names that the service uses for them, which differ from the member
    // names.
    void markRejected(const QStringList& fields);
    NewPersonForm form() const;

    bool operator==(const AddUserState&) const = default;
};

// Creates an account for a new person in a group.
class AddUserDialogCubit : public StateHolder<AddUserState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(AddUserState state READ state NOTIFY stateChanged)

public:
    explicit AddUserDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void init(qint64 groupId);
    // Repeats init() with the group it was last given.
    Q_INVOKABLE void retry();

    Q_INVOKABLE void setFirstName(const QString& text) { edit(&AddUserState::firstName, text); }
    Q_INVOKABLE void setLastName(const QString& text) { edit(&AddUserState::lastName, text); }
    Q_INVOKABLE void setEmail(const QString& text) { edit(&AddUserState::email, text); }
    Q_INVOKABLE void setPhonePrefix(const QString& text) { edit(&AddUserState::phonePrefix, text); }
    Q_INVOKABLE void setPhoneNumber(const QString& text) { edit(&AddUserState::phoneNumber, text); }
    Q_INVOKABLE void setPosition(const QString& text) { edit(&AddUserState::position, text); }
    Q_INVOKABLE void setGender(int gender);
    Q_INVOKABLE void setEntitlements(bool areSpecific);
    Q_INVOKABLE void setSelectedGroups(const QList<qint64>& ids);
    Q_INVOKABLE void setAdmin(bool isAdmin);
    Q_INVOKABLE void submit();

Q_SIGNALS:
    void added();
    void gone(); // the group no longer exists
    void refused(); // some fields are invalid, and may be scrolled out of view

private:
    void edit(TextInput AddUserState::* input, const QString& text);

    // Stays 0 until init() is called.
    qint64 m_groupId = 0;
};

// The invited number and the failure are separate from the input, so the result of the last
// invitation stays visible while the next number is typed.
struct InviteUserState {
    Q_GADGET
    QML_VALUE_TYPE(inviteUserState)
    Q_PROPERTY(TextInput qvNumber MEMBER qvNumber)
    Q_PROPERTY(QString invited MEMBER invited)
    Q_PROPERTY(ShownFailure failure MEMBER failure)
    Q_PROPERTY(bool isBusy MEMBER isBusy)

public:
    TextInput qvNumber;
    QString invited; // QV number of the last invited user
    ShownFailure failure; // of the last invitation
    bool isBusy = false;

    bool operator==(const InviteUserState&) const = default;
};

// Invites a user who already has an account.
class InviteUserCubit : public StateHolder<InviteUserState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(InviteUserState state READ state NOTIFY stateChanged)

public:
    explicit InviteUserCubit(QObject* parent = nullptr);

    Q_INVOKABLE void setQvNumber(const QString& text);
    Q_INVOKABLE void submit(qint64 groupId);
};
