#pragma once

#include "core/async/newest_request.h"
#include "core/state/state_holder.h"
#include "feature/contacts/domain/contact_directory.h"
#include "feature/contacts/domain/public_profile.h"

#include <QtQml/qqmlregistration.h>

// A person's profile. Unknown texts are empty.
struct UserProfileState {
    Q_GADGET
    QML_VALUE_TYPE(userProfileState)
    Q_PROPERTY(QString displayName READ displayName)
    Q_PROPERTY(QString fullName READ fullName)
    Q_PROPERTY(QString id MEMBER id)
    Q_PROPERTY(QString firstName MEMBER firstName)
    Q_PROPERTY(QString surname MEMBER surname)
    Q_PROPERTY(QString email MEMBER email)
    Q_PROPERTY(QString phone MEMBER phone)
    Q_PROPERTY(QString profession MEMBER profession)
    Q_PROPERTY(QString groupPath MEMBER groupPath)
    Q_PROPERTY(QString website MEMBER website)
    Q_PROPERTY(bool canOpenWebsite MEMBER canOpenWebsite)
    Q_PROPERTY(QString companyProfile MEMBER companyProfile)
    Q_PROPERTY(QString companyIndustry MEMBER companyIndustry)
    Q_PROPERTY(QString about MEMBER about)
    Q_PROPERTY(bool isWalletActive MEMBER isWalletActive)
    Q_PROPERTY(bool hasFailed MEMBER hasFailed)

public:
    QString id = {};
    QString label = {}; // the name in the public directory
    QString contactName = {}; // the name on the user's contact list
    QString firstName = {};
    QString surname = {};
    QString email = {};
    QString phone = {};
    QString profession = {};
    QString groupPath = {};
    QString website = {};
    bool canOpenWebsite = false;
    QString companyProfile = {};
    QString companyIndustry = {};
    QString about = {};
    bool isWalletActive = false;
    bool hasFailed = false;

    QString displayName() const { return label.isEmpty() ? contactName : label; }

    // Falls back to the id, so it is never empty.
    QString fullName() const;

    bool operator==(const UserProfileState&) const = default;
};

// Another person's profile.
class UserProfileCubit : public StateHolder<UserProfileState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(UserProfileState state READ state NOTIFY stateChanged)

public:
    explicit UserProfileCubit(QObject* parent = nullptr);

    // Clears the state and loads the profile.
    Q_INVOKABLE void start(const Interlocutor& interlocutor);

    Q_INVOKABLE void writeEmail() const;
    Q_INVOKABLE void openWebsite() const;

    // Shows the error page until a profile is loaded.
    Q_INVOKABLE void fail();

private:
    void loadUserPublicData();
    void loadUserWalletFlag();
    void updateContact(const ContactBook& book);

    std::shared_ptr<ContactDirectory> m_directory;
    std::optional<bool> m_isListed;
    NewestRequest m_profiles;
    NewestRequest m_wallets;
    Subscription m_book;
};
