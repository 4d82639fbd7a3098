#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "feature/contacts/domain/contact_edits.h"

struct ContactDialogState {
    Q_GADGET
    QML_VALUE_TYPE(contactDialogState)
    Q_PROPERTY(DialogActionStatus::Type status MEMBER status)
    Q_PROPERTY(bool isAlreadyListed MEMBER isAlreadyListed)
    Q_PROPERTY(bool isBusy READ isBusy)
    Q_PROPERTY(bool isDone READ isDone)

public:
    DialogActionStatus::Type status = DialogActionStatus::None;
    bool isAlreadyListed = false; // the change failed because the contact is already on the list

    bool isBusy() const { return status == DialogActionStatus::Processing; }
    bool isDone() const { return status == DialogActionStatus::Successful; }

    bool operator==(const ContactDialogState&) const = default;
};

// Changes the contact list for a dialog and reports the result.
class ContactDialogCubit : public StateHolder<ContactDialogState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ContactDialogState state READ state NOTIFY stateChanged)

public:
    explicit ContactDialogCubit(QObject* parent = nullptr);

    Q_INVOKABLE void addContact(const QString& number);
    Q_INVOKABLE void addConferenceContact(const QString& name, const QString& conferenceId);
    Q_INVOKABLE void renameContact(const Interlocutor& interlocutor, const QString& newName);
    Q_INVOKABLE void removeContact(const QString& number);

    // Called when the user edits the text after a failure.
    Q_INVOKABLE void resetStatus();

private:
    using Change = std::function<Task<ApiResult<>>(ContactEdits&)>;
    void run(const char* failure, Change makeChange, std::chrono::milliseconds before,
        std::chrono::milliseconds after);
};
