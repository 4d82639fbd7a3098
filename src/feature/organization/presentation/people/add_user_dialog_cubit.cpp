/*
 * Fills and submits the form that creates an account for a new person, and the smaller form that
 * invites someone who already has one. Setters replace one field of the state at a time.
 * Submitting validates the input, publishes the result with its errors marked, and calls
 * OrganizationEdits only if there are none. The answer then settles the busy flag and the failure
 * in the state. For a new person, init() has to run first, since it stores the group that submit()
 * and retry() use.
 */
#include "feature/organization/presentation/people/add_user_dialog_cubit.h"

#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/ui/forms/error_messages.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"
#include "feature/organization/domain/organization_edits.h"
#include "feature/registration/domain/account_failure.h"

using namespace Qt::StringLiterals;

namespace {

// The service has rejected some fields, which are marked in the form.
struct FormErrorsFailure : AppFailure {
    std::optional<QString> message() const override
    {
        return errorMessageFor(FieldError(FieldErrorKind::formErrors));
    }
};

} // namespace

bool AddUserState::isComplete() const
{
    // The surname and the position are left out because they are optional. This looks only for
    // empty values; validated() checks their content.
    return std::ranges::none_of(std::array{&firstName, &email, &phonePrefix, &phoneNumber},
        [](const TextInput* input) { return input->value.isEmpty(); });
}

AddUserState AddUserState::validated() const
{
    // Works on a copy, so that submit() can publish the error marks and the busy flag in a single
    // step.
    AddUserState next = *this;
    next.firstName = validateInput(firstName, FirstNameValidator());
    next.lastName = validateInput(lastName, SurnameValidator());
    next.email = validateInput(email, EmailAddressValidator());
    next.phonePrefix = validateInput(phonePrefix, CallingCodeValidator());
    // The calling code is taken off before the digits are checked, because form() joins the two
    // parts: +48 and 123456789 give +48123456789. A number that kept its code would carry it
    // twice.
    next.phoneNumber.value = withoutCallingCode(phoneNumber.value, phonePrefix.value);
    next.phoneNumber = validateInput(next.phoneNumber, PhoneDigitsValidator());
    next.position = validateInput(position, JobTitleValidator());
    return next;
}

bool AddUserState::hasErrors() const
{
    return std::ranges::any_of(
        std::array{&firstName, &lastName, &email, &phonePrefix, &phoneNumber, &position},
        [](const TextInput* input) { return hasInputErrors(*input); });
}

void AddUserState::markRejected(const QStringList& fields)
{
    // Maps the service's field names to the inputs. A rejected name that isn't in this table marks
    // nothing, and the general failure set by submit() is then the only sign of it.
    const std::pair<QString, TextInput*> inputs[]{{u"name"_s, &firstName},
        {u"surname"_s, &lastName}, {u"email"_s, &email}, {u"phone"_s, &phoneNumber}};
    for (const auto& [name, input] : inputs) {
        if (fields.contains(name))
            *input = input->validated(ValidationErrors{FieldErrorKind::invalidData});
    }
}

NewPersonForm AddUserState::form() const
{
    // Ticked groups count only for someone with specific permissions who isn't an administrator.
    // They stay in the state, so switching isAdmin on and off again brings them back.
    const bool hasOwnGroups = isSpecific && !isAdmin;
    // If no gender was chosen, the data carries Gender::other, and a false hasGender tells this
    // apart from a deliberate choice of it.
    return {
        .data = {firstName.value, lastName.value, position.value, gender.value_or(Gender::other)},
        .hasGender = gender.has_value(),
        .email = email.value,
        .phone = phonePrefix.value + phoneNumber.value,
        .rights = {isAdmin, hasOwnGroups ? selectedGroups : GroupIds()},
    };
}

AddUserDialogCubit::AddUserDialogCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void AddUserDialogCubit::init(qint64 groupId)
{
    // Kept for the callback below, for retry() and for submit(), none of which gets the group as
    // an argument.
    m_groupId = groupId;
    change([&](auto& next) {
        next.groupPath
            = groupPath(services().resolve<OrganizationSchemeStore>()->groups(), groupId);
    });
    const auto edits = services().resolve<OrganizationEdits>();
    deliver(settled(edits->readGroupPermissions(groupId), "Failed to get group permissions"), this,
        [this](const ApiResult<std::optional<GroupContactPermissions>>& permissions) {
            change([&](auto& next) {
                next.progress.end(permissions.has_value());
                if (permissions)
                    next.reachable = ReachableGroups::of(m_groupId, *permissions);
                // Preselects specific permissions unless the group already reaches everyone. After
                // a failed read, this uses the reachable groups that the state held before.
                next.isSpecific = !next.reachable.areAll;
            });
            const auto store = services().resolve<OrganizationSchemeStore>();
            // A failed read alone doesn't prove that the group is gone, so the signal also
            // requires the group to be missing from the scheme.
            if (!permissions && !findGroup(store->groups(), m_groupId))
                Q_EMIT gone();
        });
}

void AddUserDialogCubit::retry()
{
    // Keeps repeated calls from starting another read while a retry is under way.
    if (state().progress.isRetrying())
        return;
    change([](auto& next) { next.progress.retry(); });
    init(m_groupId);
}

void AddUserDialogCubit::edit(TextInput AddUserState::* input, const QString& text)
{
    // The text setters share this step and pass a pointer to the member to replace.
    change([&](auto& next) { next.*input = (next.*input).edited(text); });
}

void AddUserDialogCubit::setGender(int gender)
{
    change([=](auto& next) { next.gender = genderOf(gender); });
}

void AddUserDialogCubit::setEntitlements(bool areSpecific)
{
    change([=](auto& next) { next.isSpecific = areSpecific; });
}

void AddUserDialogCubit::setSelectedGroups(const QList<qint64>& ids)
{
    change([&](auto& next) { next.selectedGroups = ids; });
}

void AddUserDialogCubit::setAdmin(bool isAdmin)
{
    change([=](auto& next) { next.isAdmin = isAdmin; });
}

void AddUserDialogCubit::submit()
{
    if (state().isBusy || !state().isComplete())
        return;
    AddUserState next = state().validated();
    next.failure = {};
    // Busy exactly when no field has errors, so the same flag decides below whether to send the
    // form.
    next.isBusy = !next.hasErrors();
    emit(next);
    if (!next.isBusy) {
        Q_EMIT refused();
        return;
    }
    const auto edits = services().resolve<OrganizationEdits>();
    deliver(settled(edits->addNewPerson(m_groupId, next.form()), "Failed to add a person"), this,
        [this](const ApiResult<>& done) {
            change([&](auto& next) {
                // Staying busy after success makes a further submit() return early, so the person
                // isn't created twice.
                next.isBusy = done.has_value(); // the dialog is still there for a moment
                const auto* rejected
                    = done ? nullptr : done.error().template as<InvalidFieldsFailure>();
                // Rejected fields get their marks and a general message, while other failures are
                // shown as they are. Success takes the else branch too, as the pointer is then
                // null.
                if (rejected) {
                    next.markRejected(rejected->fields);
                    next.failure = ApiFailure(FormErrorsFailure());
                } else {
                    next.failure = ShownFailure::of(done);
                }
            });
            if (done)
                Q_EMIT added();
        });
}

InviteUserCubit::InviteUserCubit(QObject* parent)
    : StateHolder({}, parent)
{
}

void InviteUserCubit::setQvNumber(const QString& text)
{
    change([&](auto& next) { next.qvNumber = next.qvNumber.edited(text); });
}

void InviteUserCubit::submit(qint64 groupId)
{
    // Kept in a local variable, so that the request and its result use the submitted number even
    // if the field is edited in the meantime.
    const TextInput number = validateInput(state().qvNumber, RequiredTextValidator());
    if (state().isBusy)
        return;
    change([&](auto& next) {
        next.qvNumber = number;
        // An invalid number is only marked. The busy flag stays false, which ends submit() below,
        // and the previous invited number and failure remain.
        if (hasInputErrors(number))
            return;
        next.isBusy = true;
        next.invited.clear();
        next.failure = {};
    });
    if (!state().isBusy)
        return;
    const auto edits = services().resolve<OrganizationEdits>();
    deliver(settled(edits->inviteExistingUser(groupId, number.value), "Failed to invite a person"),
        this, [this, number](const ApiResult<>& done) {
            change([&](auto& next) {
                next.isBusy = false;
                next.failure = ShownFailure::of(done);
                if (!done)
                    return;
                next.invited = number.value;
                // Empties the field for the next invitation. After a failure the text stays, so
                // that it can be corrected.
                next.qvNumber = next.qvNumber.edited({});
            });
        });
}
