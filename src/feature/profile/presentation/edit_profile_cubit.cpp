/*
 * Loads the user's own entry into a form, checks the edits and sends the differences. `saved`
 * holds the entry as last loaded, and update() compares the fields with it, so the same comparison
 * decides what to send, whether saving is possible and whether a lost request took effect. save()
 * validates first, then sends a copy of the form and takes over the result. Loading and saving
 * both report back through deliver().
 */
#include "feature/profile/presentation/edit_profile_cubit.h"

#include "core/api/confirmed.h"
#include "core/api/settled.h"
#include "core/di/service_container.h"
#include "core/ui/validation/validation.h"
#include "core/ui/validation/validators.h"

using namespace Qt::StringLiterals;

// The same format is parsed by OwnProfileUpdate::toJson(), so both must change together.
static QString birthText(const PublicProfile& profile)
{
    return profile.birthDate ? profile.birthDate->toString(u"dd/MM/yyyy"_s) : QString();
}

// Null means unchanged. Text that was cleared gives an empty string instead, which can be sent to
// clear the field.
static std::optional<QString> changed(const TextInput& input, const QString& saved)
{
    return input.value == saved ? std::nullopt : std::optional(input.value);
}

OwnProfileUpdate EditProfileState::update() const
{
    return {
        .name = changed(name, saved.firstName),
        .surname = changed(surname, saved.lastName),
        .birth = changed(birth, birthText(saved)).value_or(QString()),
        .city = changed(city, saved.city),
        .gender = gender == saved.gender ? std::nullopt : std::optional(gender),
        .phone = changed(publicPhone, saved.phone),
        .email = changed(publicEmail, saved.email),
    };
}

bool EditProfileState::canSave() const
{
    const bool isFilled = !name.value.isEmpty() && !birth.value.isEmpty() && !city.value.isEmpty();
    return isFilled && hasChanges();
}

bool EditProfileState::hasChanges() const
{
    // After a successful save the fields can still differ from `saved`, so the status is checked
    // too. The next edit sets it back to None.
    return update() != OwnProfileUpdate() && status != DialogActionStatus::Successful;
}

EditProfileState EditProfileState::validated() const
{
    // Works on a copy, so the caller decides whether the results enter the state.
    EditProfileState next = *this;
    next.name = validateInput(name, FirstNameValidator());
    next.surname = validateInput(surname, SurnameValidator());
    next.birth = validateInput(birth, PastDateValidator());
    next.city = validateInput(city, CityValidator());
    // Saved values may have been entered elsewhere in another format, so only changed values are
    // checked.
    if (publicPhone.value != saved.phone)
        next.publicPhone = validateInput(publicPhone, PhoneNumberValidator());
    if (publicEmail.value != saved.email)
        next.publicEmail = validateInput(publicEmail, EmailAddressValidator());
    return next;
}

bool EditProfileState::hasErrors() const
{
    return std::ranges::any_of(
        std::array{&name, &surname, &birth, &city, &publicPhone, &publicEmail},
        [](const TextInput* input) { return hasInputErrors(*input); });
}

EditProfileCubit::EditProfileCubit(QObject* parent)
    : StateHolder({}, parent)
    , m_account(services().resolve<OwnAccountRepository>())
    , m_profile(services().resolve<OwnProfile>())
{
    load();
}

// Builds a complete new form, so loading replaces earlier input and errors.
static EditProfileState formOf(const OwnData& own)
{
    EditProfileState next;
    next.progress.end(true);
    next.name = next.name.edited(own.profile.firstName);
    next.surname = next.surname.edited(own.profile.lastName);
    next.birth = next.birth.edited(birthText(own.profile));
    next.city = next.city.edited(own.profile.city);
    next.publicPhone = next.publicPhone.edited(own.profile.phone);
    next.publicEmail = next.publicEmail.edited(own.profile.email);
    next.gender = own.profile.gender;
    next.qvNumber = QString::number(services().resolve<SignedInUser>()->number);
    next.channels = own.channels;
    // The public contact fields start out visible if at least one of them has a value.
    next.publicContactShown = !own.profile.phone.isEmpty() || !own.profile.email.isEmpty();
    next.saved = own.profile;
    return next;
}

void EditProfileCubit::load()
{
    deliver(services().build<LoadOwnDataUseCase>()(), this, [this](const ApiResult<OwnData>& own) {
        // A failed load leaves an empty form whose progress is marked as failed.
        EditProfileState failed;
        failed.progress.end(false);
        emit(own ? formOf(*own) : failed);
    });
}

void EditProfileCubit::retryLoad()
{
    // Prevents a second load while a retry is still running.
    if (state().progress.isRetrying())
        return;
    change([](auto& next) { next.progress.retry(); });
    load();
}

void EditProfileCubit::edit(TextInput EditProfileState::* input, const QString& text)
{
    if (state().isBusy())
        return;
    change([&](auto& next) {
        // The member pointer selects the field, so one method serves the text inputs.
        next.*input = (next.*input).edited(text);
        next.status = DialogActionStatus::None;
    });
}

void EditProfileCubit::genderChanged(int gender)
{
    if (state().isBusy())
        return;
    change([&](auto& next) {
        next.gender = Gender(gender);
        next.status = DialogActionStatus::None;
    });
}

void EditProfileCubit::showPublicContact()
{
    // Allowed during a save as well, because it changes nothing that is sent.
    change([](auto& next) { next.publicContactShown = true; });
}

// Loads the entry into `form->saved` and compares again. If the city was changed from "Rome" to
// "Milan", a loaded "Milan" leaves no difference and means saved, while "Rome" means not saved. If
// the loading fails, the old entry stays and the answer is false. The form must outlive the task.
static Task<bool> isSaved(EditProfileState* form, LoadOwnPublicProfileUseCase load)
{
    const auto now = co_await settled(load(), "Failed to get user profile");
    if (now)
        form->saved = *now;
    co_return now.has_value() && form->update() == OwnProfileUpdate();
}

// Sends the changes and returns the form with the result. If the reply is lost, the entry is loaded
// again to see whether it has changed.
static Task<EditProfileState> sendForm(EditProfileState form,
    std::shared_ptr<OwnAccountRepository> account, LoadOwnPublicProfileUseCase load)
{
    const ApiResult<> answer = co_await settled(
        account->updateOwnProfile(form.update()), "Failed to change the own profile");
    // The lambda refers to `form` and `load`, which live in this coroutine until it returns.
    const ApiResult<> saved = co_await confirmed(answer, [&] { return isSaved(&form, load); });
    form.status = saved ? DialogActionStatus::Successful : DialogActionStatus::Error;
    co_return form;
}

void EditProfileCubit::save()
{
    if (state().isBusy() || !state().canSave())
        return;
    // The errors and the new status enter the state in one change, so a form with errors never
    // becomes Processing.
    change([](auto& next) {
        next = next.validated();
        if (!next.hasErrors())
            next.status = DialogActionStatus::Processing;
    });
    // The error marks stay in the state for the fields to show, and nothing is sent.
    if (state().hasErrors()) {
        Q_EMIT refused();
        return;
    }
    deliver(sendForm(state(), m_account, services().build<LoadOwnPublicProfileUseCase>()), this,
        [this](const EditProfileState& form) {
            if (form.status == DialogActionStatus::Successful)
                std::ignore = m_profile->refresh(); // updates the views that show the old data
            // Takes over just these two fields, because others, such as publicContactShown, may
            // have changed since the copy was made.
            change([&](auto& next) {
                next.saved = form.saved;
                next.status = form.status;
            });
        });
}
