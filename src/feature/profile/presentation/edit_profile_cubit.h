#pragma once

#include "core/state/state_holder.h"
#include "core/ui/forms/dialog_action_status.h"
#include "core/ui/notices/load_progress.h"
#include "core/ui/validation/input_value.h"
#include "feature/profile/domain/own_account_repository.h"
#include "feature/profile/domain/own_profile.h"

#include <QtQml/qqmlregistration.h>

// The form for the user's own entry in the public directory.
struct EditProfileState {
    Q_GADGET
    QML_VALUE_TYPE(editProfileState)
    Q_PROPERTY(LoadProgress progress MEMBER progress)
    Q_PROPERTY(TextInput name MEMBER name)
    Q_PROPERTY(TextInput surname MEMBER surname)
    Q_PROPERTY(TextInput birth MEMBER birth)
    Q_PROPERTY(TextInput city MEMBER city)
    Q_PROPERTY(TextInput publicPhone MEMBER publicPhone)
    Q_PROPERTY(TextInput publicEmail MEMBER publicEmail)
    Q_PROPERTY(int gender READ genderNumber)
    Q_PROPERTY(QString email READ email)
    Q_PROPERTY(QString qvNumber MEMBER qvNumber)
    Q_PROPERTY(QString phone READ phone)
    Q_PROPERTY(bool publicContactShown MEMBER publicContactShown)
    Q_PROPERTY(DialogActionStatus::Type status MEMBER status)
    Q_PROPERTY(bool canSave READ canSave)
    Q_PROPERTY(bool hasChanges READ hasChanges)

public:
    LoadProgress progress;
    TextInput name;
    TextInput surname = InputValue<QString>::optional();
    TextInput birth; // "31/12/1999"
    TextInput city;
    TextInput publicPhone = InputValue<QString>::optional();
    TextInput publicEmail = InputValue<QString>::optional();
    Gender gender = Gender::other;
    QString qvNumber;
    UserChannels channels;
    bool publicContactShown = false;
    DialogActionStatus::Type status = DialogActionStatus::None;
    PublicProfile saved; // as it was loaded or saved last

    int genderNumber() const { return int(gender); }
    QString email() const { return channels.email; }
    QString phone() const { return channels.registrationPhoneNumber; }
    bool isBusy() const
    {
        return status == DialogActionStatus::Processing || status == DialogActionStatus::Successful;
    }
    bool canSave() const;
    bool hasChanges() const;

    // Returns the differences from the saved entry.
    OwnProfileUpdate update() const;

    EditProfileState validated() const;
    bool hasErrors() const;

    bool operator==(const EditProfileState&) const = default;
};

class EditProfileCubit : public StateHolder<EditProfileState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(EditProfileState state READ state NOTIFY stateChanged)

public:
    explicit EditProfileCubit(QObject* parent = nullptr);

    // These do nothing while the form is being saved.
    Q_INVOKABLE void nameChanged(const QString& text) { edit(&EditProfileState::name, text); }
    Q_INVOKABLE void surnameChanged(const QString& text) { edit(&EditProfileState::surname, text); }
    Q_INVOKABLE void birthChanged(const QString& text) { edit(&EditProfileState::birth, text); }
    Q_INVOKABLE void cityChanged(const QString& text) { edit(&EditProfileState::city, text); }
    Q_INVOKABLE void publicPhoneChanged(const QString& text)
    {
        edit(&EditProfileState::publicPhone, text);
    }
    Q_INVOKABLE void publicEmailChanged(const QString& text)
    {
        edit(&EditProfileState::publicEmail, text);
    }
    Q_INVOKABLE void genderChanged(int gender);
    Q_INVOKABLE void showPublicContact();

    Q_INVOKABLE void retryLoad();
    Q_INVOKABLE void save();

Q_SIGNALS:
    void refused(); // some inputs are invalid, and may be scrolled out of view

private:
    void load();
    void edit(TextInput EditProfileState::* input, const QString& text);

    std::shared_ptr<OwnAccountRepository> m_account;
    std::shared_ptr<OwnProfile> m_profile;
};
