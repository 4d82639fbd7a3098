/*
 * Fetches a person's public profile and turns it into the attributes of a temporary contact.
 * `fetchPublicProfile` sends the request and has `parsePerson` read the first user of the reply,
 * with `content` unwrapping the fields. `temporaryContactAttributesFromProfile` is a separate step
 * for the caller, which picks the name through `shownName`.
 */
#include "feature/contacts/infrastructure/rest_public_directory.h"

using namespace Qt::StringLiterals;

// Most values are wrapped in an object with the field `_content`.
static QString content(const JsonFields& person, const QString& name)
{
    return JsonFields(person.object(name)).text(u"_content"_s);
}

static std::optional<QString> optionalContent(const QJsonObject& person, const QString& name)
{
    // A missing or null field is caught before unwrapping, so it gives null instead of being read
    // as an object.
    if (person.value(name).isNull() || !person.contains(name))
        return std::nullopt;
    return content(JsonFields(person), name);
}

static PublicProfile parsePerson(const QJsonObject& object)
{
    const JsonFields person(object);
    // The date is taken as written, without conversion to local time: "1990-05-17T00:00:00Z" gives
    // 17 May. A text that can't be parsed gives an invalid date, which becomes null below.
    const QDate birth = QDateTime::fromString(content(person, u"birth"_s), Qt::ISODate).date();
    // A gender that isn't a number reaches `genderOf` as 0.
    return {
        .id = person.text(u"id"_s),
        .number = person.text(u"_uin"_s),
        .nickname = content(person, u"nick"_s),
        .firstName = content(person, u"name"_s),
        .label = content(person, u"label"_s),
        .lastName = content(person, u"surname"_s),
        .birthDate = birth.isValid() ? std::optional(birth) : std::nullopt,
        .city = content(person, u"city"_s),
        .email = content(person, u"email"_s),
        .phone = content(person, u"phone"_s),
        .profession = content(person, u"profession"_s),
        .gender = genderOf(content(person, u"gender"_s).toInt()),
        .website = optionalContent(object, u"wwwUrl"_s),
        .companyProfile = optionalContent(object, u"companyProfile"_s),
        .companyIndustry = optionalContent(object, u"companyIndustry"_s),
        .about = optionalContent(object, u"about"_s),
    };
}

Task<ApiResult<PublicProfile>> RestPublicDirectory::fetchPublicProfile(
    QString number, WhenOffline whenOffline)
{
    const ApiRequest request{.method = "GET",
        .path = {u"persons"_s, u"user,"_s + number},
        .query = {{u"attachStatus"_s, {}}},
        .whenOffline = whenOffline};
    const auto found = co_await m_http.send(
        request, [](const QJsonObject& result) -> std::optional<PublicProfile> {
            const QJsonArray users = JsonFields(result).array(u"users"_s);
            return users.isEmpty() ? std::nullopt
                                   : std::optional(parsePerson(users.first().toObject()));
        });
    // Two cases share this failure. `isCertain` is true if a reply came and listed no users, and
    // false if the request itself failed, so that callers can tell "nobody" from "not known yet".
    if (!found || !*found) {
        PublicProfileNotFoundFailure failure;
        failure.isCertain = found.has_value();
        co_return failure;
    }
    co_return **found;
}

// Prefers the first and last name together, then the label, then the nickname, then the first name
// alone. With first name "Anna", no last name, no label and nickname "ania", the result is "ania".
// A last name alone isn't used, so the result can be empty.
static QString shownName(const PublicProfile& profile)
{
    QString first = profile.firstName.trimmed();
    const QString last = profile.lastName.trimmed();
    if (!first.isEmpty() && !last.isEmpty())
        return first + u' ' + last;
    for (const QString& name : {profile.label.trimmed(), profile.nickname.trimmed()}) {
        if (!name.isEmpty())
            return name;
    }
    return first;
}

std::vector<ContactAttribute> temporaryContactAttributesFromProfile(const PublicProfile& profile)
{
    bool isNumber = false;
    const qint64 number = profile.id.toLongLong(&isNumber);
    if (!isNumber)
        return {};
    // The number from `profile.id` is also the id of each attribute: with "123", the number, name
    // and profession all get the id 123.
    std::vector<ContactAttribute> attributes{
        {.kind = ContactAttributeKind::qvNumber, .id = number, .value = profile.id}};
    if (const QString name = shownName(profile); !name.isEmpty())
        attributes.push_back({.kind = ContactAttributeKind::showName, .id = number, .value = name});
    // Trimming only decides whether there is a profession; the value is stored as received.
    if (!profile.profession.trimmed().isEmpty()) {
        attributes.push_back(
            {.kind = ContactAttributeKind::profession, .id = number, .value = profile.profession});
    }
    return attributes;
}
