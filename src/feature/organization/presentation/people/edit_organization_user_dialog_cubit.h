/*
 * Declares the state and the cubit of the dialog in which an administrator edits a person. The
 * state adds progress, flags and the last failure to PersonForm, which holds the stored data
 * beside the edited fields. QML reads contact details and the saved name from the stored part, and
 * the inputs from the edited one. Scheme updates, reads and saves all meet in this one state, so
 * the cubit tracks the newest read and the last shown group to tell which of them still matter.
 */
#pragma once

#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "core/ui/forms/shown_failure.h"
#include "core/ui/notices/load_progress.h"
#include "feature/organization/presentation/people/password_reset.h"
#include "feature/organization/presentation/people/person_form.h"

struct EditOrganizationUserState : PersonForm {
    Q_GADGET
    QML_VALUE_TYPE(editOrganizationUserState)
    Q_PROPERTY(qint64 personId READ personId)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(QString groupPath MEMBER groupPath)
    Q_PROPERTY(TextInput firstName MEMBER firstName)
    Q_PROPERTY(TextInput surname MEMBER surname)
    Q_PROPERTY(TextInput position MEMBER position)
    Q_PROPERTY(int gender READ genderNumber)
    Q_PROPERTY(bool isAdmin MEMBER isAdmin)
    Q_PROPERTY(bool isSpecific MEMBER isSpecific)
    Q_PROPERTY(QList<qint64> selectedGroups MEMBER selectedGroups)
    Q_PROPERTY(ReachableGroups reachable MEMBER reachable)
    Q_PROPERTY(QString email READ email)
    Q_PROPERTY(QString phone READ phone)
    Q_PROPERTY(QString qvNumber READ qvNumber)
    Q_PROPERTY(QString savedName READ savedName)
    Q_PROPERTY(bool isActive READ isActive)
    Q_PROPERTY(ShownFailure failure MEMBER failure)
    Q_PROPERTY(bool isPasswordSent MEMBER isPasswordSent)
    Q_PROPERTY(bool canReset MEMBER canReset)
    Q_PROPERTY(bool isSaving MEMBER isSaving)
    Q_PROPERTY(bool isRemoving MEMBER isRemoving)
    Q_PROPERTY(bool hasChanges READ hasChanges)

public:
    LoadProgress progress;
    QString groupPath;
    ShownFailure failure; // of the last action
    bool isPasswordSent = false;
    // Follows the password sender and isn't part of isBusy(), so saving and resetting don't block
    // each other.
    bool canReset = true;
    bool isSaving = false;
    bool isRemoving = false;

    qint64 personId() const { return saved.id; }
    int genderNumber() const { return int(gender); }
    QString email() const { return saved.email; }
    QString phone() const { return saved.phone; }
    QString qvNumber() const { return saved.qvNumber; }
    // Uses the stored name, so a title doesn't change while the user types. Trimming removes the
    // space left by a missing part: "Anna" without a surname gives "Anna".
    QString savedName() const { return (saved.name + u' ' + saved.surname).trimmed(); }
    bool isActive() const { return saved.isActive; }
    // Covers the two actions that exclude each other.
    bool isBusy() const { return isSaving || isRemoving; }
    // Compares the form with the stored data, so typing a value and then restoring it leaves no
    // change.
    bool hasChanges() const { return hasChangedData() || hasChangedRights(); }

    bool operator==(const EditOrganizationUserState&) const = default;
};

// Lets an administrator edit or remove a person, or reset the person's password.
class EditOrganizationUserDialogCubit : public StateHolder<EditOrganizationUserState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(EditOrganizationUserState state READ state NOTIFY stateChanged)

public:
    explicit EditOrganizationUserDialogCubit(QObject* parent = nullptr);

    // Sets the person for all other calls. It may be called again, and an answer to an earlier
    // read is then dropped.
    Q_INVOKABLE void loadEditedPerson(qint64 personId);

    Q_INVOKABLE void setFirstName(const QString& text);
    Q_INVOKABLE void setSurname(const QString& text);
    Q_INVOKABLE void setPosition(const QString& text);
    Q_INVOKABLE void setGender(int gender);
    Q_INVOKABLE void setEntitlements(bool areSpecific);
    Q_INVOKABLE void setSelectedGroups(const QList<qint64>& ids);
    Q_INVOKABLE void setAdmin(bool isAdmin);

    // Edits made while a save is running are kept, and are saved in a further round before saved()
    // is emitted.
    Q_INVOKABLE void saveEditedPerson();
    Q_INVOKABLE void resetEditedPersonPassword();
    Q_INVOKABLE void removeEditedPerson();

Q_SIGNALS:
    void saved();
    void removed();
    void refused(); // some fields are invalid, and may be scrolled out of view
    void groupsChanged(); // the reachable or the selected groups have changed

private:
    // Defined in the source file, as only the private save functions use it.
    struct SaveOutcome;

    // Also refreshes a form that is already loaded. If that fails, the typed data stays and the
    // progress isn't changed.
    void read();
    void merge(const PersonInGroup& now);
    void followGroup();
    // Static and given its arguments by value, so the coroutine works on its own copies while the
    // user goes on editing the state.
    static Task<SaveOutcome> save(std::shared_ptr<OrganizationEdits> edits, PersonForm form);
    void endSaving(const SaveOutcome& done);
    void showRightsRefusal(const ApiFailure& failure);

    std::shared_ptr<OrganizationEdits> m_edits;
    std::shared_ptr<OrganizationSchemeStore> m_store;
    std::shared_ptr<PasswordReset> m_password;
    NewestRequest m_reads;
    qint64 m_personId = 0;
    // Starts at 0 and is compared by followGroup() with each new scheme to notice a move.
    qint64 m_shownGroupId = 0; // the person's group in the scheme
    Subscription m_scheme;
    Subscription m_resets;
};
