#pragma once

#include "core/api/api_result.h"
#include "core/api/when_offline.h"
#include "core/async/task.h"
#include "core/domain/gender.h"
#include "core/domain/signed_in_user.h"

#include <QDate>

// What the public directory says of a person.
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

// There is nobody with this number, or the directory can't tell.
class PublicProfileNotFoundFailure : public AppFailure { };

class PublicProfileRepository : public KeptAlive {
public:
    virtual Task<ApiResult<PublicProfile>> fetchPublicProfile(
        QString number, WhenOffline whenOffline = WhenOffline::waits)
        = 0;
};

// What the directory says of the signed-in user.
struct LoadOwnPublicProfileUseCase {
    std::shared_ptr<PublicProfileRepository> profiles;
    std::shared_ptr<SignedInUser> user;

    Task<ApiResult<PublicProfile>> operator()() const
    {
        return profiles->fetchPublicProfile(QString::number(user->number));
    }
};

// The user's own name, as the others are told of it. Empty without one.
inline QString ownProfileDisplayName(const PublicProfile& profile)
{
    const QString fullName = (profile.firstName + u' ' + profile.lastName).trimmed();
    return fullName.isEmpty() ? profile.nickname : fullName;
}
