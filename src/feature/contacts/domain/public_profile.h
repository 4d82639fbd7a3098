#pragma once

#include "core/api/api_result.h"
#include "core/api/when_offline.h"
#include "core/async/task.h"
#include "core/domain/gender.h"
#include "core/domain/signed_in_user.h"

#include <QDate>

// A person's entry in the public directory.
struct PublicProfile {
    QString id;
    QString number;
    QString nickname;
    QString firstName;
    QString label;
    QString lastName;
    std::optional<QDate> birthDate;
    QString city;
    QString email;
    QString phone;
    QString profession;
    Gender gender = Gender::other;
    std::optional<QString> website;
    std::optional<QString> companyProfile;
    std::optional<QString> companyIndustry;
    std::optional<QString> about;

    bool operator==(const PublicProfile&) const = default;
};

// No user has this number, or the request failed.
class PublicProfileNotFoundFailure : public AppFailure {
public:
    bool isCertain = false; // the directory has answered that no user has this number
};

class PublicProfileRepository : public KeptAlive {
public:
    virtual Task<ApiResult<PublicProfile>> fetchPublicProfile(
        QString number, WhenOffline whenOffline = WhenOffline::waits)
        = 0;
};

// Loads the signed-in user's own entry in the public directory.
struct LoadOwnPublicProfileUseCase {
    std::shared_ptr<PublicProfileRepository> profiles;
    std::shared_ptr<SignedInUser> user;

    Task<ApiResult<PublicProfile>> operator()() const
    {
        return profiles->fetchPublicProfile(QString::number(user->number));
    }
};

// The name that other users see: the full name, or else the nickname. May be empty.
inline QString ownProfileDisplayName(const PublicProfile& profile)
{
    const QString fullName = (profile.firstName + u' ' + profile.lastName).trimmed();
    return fullName.isEmpty() ? profile.nickname : fullName;
}
