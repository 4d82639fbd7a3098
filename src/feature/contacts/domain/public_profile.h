#pragma once

#include "core/api/api_result.h"
#include "core/async/task.h"

#include <QDate>

enum class Gender : std::uint8_t { man, woman, other };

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
    virtual Task<ApiResult<PublicProfile>> fetchPublicProfile(QString number) = 0;
};
